#pragma once

// Matches in which one of the two devices is lost, in any way and at any moment: does the other learn of it, and does
// nobody get stuck? Series 2 plays them through the online service, on the clock on the wall.
bool CheckLosses(int matches, int series);
