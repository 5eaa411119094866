#pragma once

// Players of each skill shoot apples and hunt birds; says what they reach. False if a game hung or crashed.
bool PlayHunts(int players);
