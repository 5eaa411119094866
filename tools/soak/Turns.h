#pragma once

// Plays matches of all offline modes. Prints the turns that took too long or in which nothing moved for too long, the
// breaches of RuleWatch's rules, and a hash that is equal for equal matches. False if there was any of these, or a
// match without an end.
bool CheckTurns(int matches, int series);
