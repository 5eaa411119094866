#pragma once

// Players of each skill shoot apples and hunt birds; says what they reach. False if a game hung or crashed.
bool PlayHunts(int players); // of each skill
bool PlayRounds(int players, int series); // of the usual ones: many more in the same time
