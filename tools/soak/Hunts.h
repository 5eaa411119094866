#pragma once

// Players of each skill shoot apples and hunt birds. Prints their median scores and hits per throw. False if a game
// crashed, hung or had another fault.
bool PlayHunts(int players); // of each skill
bool PlayRounds(int players, int series); // newcomers and learners only; each series has other seeds
