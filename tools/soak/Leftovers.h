#pragma once

class Transform;

// Plays so many matches of each mode, one after the other in one game, and says what the later ones left behind that
// the earlier ones had not: templates, objects and pictures. Series 2 also draws the matches and mixes their sounds.
// False if anything was left.
bool CheckLeftovers(int matches, int series);

int TreeSize(const Transform* top); // with all below it
