#pragma once

// Plays matches of all offline modes. Prints the turns that took too long or in which nothing moved for too long, and a
// hash that is equal for equal matches. False if there was such a turn or a match without an end.
bool CheckTurns(int matches, int series);
