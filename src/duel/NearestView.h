#pragma once

class CameraController;
class Character;
class Location;

constexpr float reachOfWhoLies = 260; // units from the hip to the hat

// The least scale at which the view shows a fighter's feet: the camera can't follow him into a pit.
float NearestViewOfFeet(const Character& character, const CameraController& view);

// The same, and with room for where a blow may throw him.
float NearestViewOf(const Character& character, Location& location, const CameraController& view);

// The same for one who has been struck: an upright window must also be wide enough for somebody who lies.
float NearestViewOfStruck(const Character& character, Location& location, const CameraController& view);
