#pragma once

// Plays up to `duels` matches with each weapon against random others, and prints the share that it wins. Both sides
// have the same fighter and skill. Each series plays different matches, so that a long measurement can be split up.
// Series 1 also plays some without taps. Returns false if a weapon wins too much or too little.
bool CheckBalance(int duels, int series);
