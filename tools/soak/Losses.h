#pragma once

// Matches in which one of the two devices is lost, in any way and at any moment: does the other learn of it, and does
// nobody get stuck?
bool CheckLosses(int matches);
