#pragma once

// Plays so many matches of each mode in one game, and says what each left behind that the one before did not:
// templates, objects and pictures. False if there is any.
bool CheckLeftovers(int matches);
