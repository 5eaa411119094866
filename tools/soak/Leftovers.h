#pragma once

class Transform;

// For each mode, plays `matches` matches one after the other in the same process. Prints what the second half of them
// adds to the memory, such as objects or pictures. Series 2 also draws the matches and mixes their sounds. False if
// anything was added.
bool CheckLeftovers(int matches, int series);

int TreeSize(const Transform* top); // number of objects: `top` and all below it
