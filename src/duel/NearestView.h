#pragma once

class CameraController;
class Character;
class Location;

// The least scale at which the view shows a fighter's feet, and where a blow may throw him: the camera can't follow him
// into a pit.
float NearestViewOf(const Character& character, Location& location, const CameraController& view);
