#pragma once

// Plays so many matches, of all modes in turn: which turns outlasted their limit, in which did nothing move? The hash
// is equal for equal matches.
bool CheckTurns(int matches, int series);
