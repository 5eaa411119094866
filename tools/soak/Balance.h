#pragma once

// Plays `duels` matches of every weapon against others, chosen by chance, and prints its share of won ones. Both sides
// are the same fighter in the same player's hands. Every series is drawn anew, so that a long measurement can be made
// in portions; the first is also played without taps. False if a weapon wins too much or too little.
bool CheckBalance(int duels, int series);
