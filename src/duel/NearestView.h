#pragma once

class CameraController;
class Character;
class Location;

constexpr float reachOfWhoLies = 260; // units from a lying fighter's hip to his hat

// The smallest scale (the closest view) that shows a fighter's feet, even in a pit that is too deep for the camera. 0
// if there is no fighter.
float NearestViewOfFeet(const Character* character, const CameraController& view);

// The same, with room for lower ground beside the fighter, where a blow may throw him.
float NearestViewOf(const Character& character, Location& location, const CameraController& view);

// The same for a fighter who has been hit: the view is also wide enough to show him lying, even in an upright window.
float NearestViewOfStruck(const Character& character, Location& location, const CameraController& view);
