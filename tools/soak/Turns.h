#pragma once

// Plays so many matches, of all modes in turn, and says which turns outlasted their limit and in which nothing moved.
bool CheckTurns(int matches, int series);
