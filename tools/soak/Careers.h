#pragma once

// Plays the first matches of so many players of each skill, and says how many they win.
void PlayCareers(int players);

// So many lives of each kind of player, on the clock. False if somebody waits too long for something new, or can't get
// every fighter.
bool CheckCareers(int players);
