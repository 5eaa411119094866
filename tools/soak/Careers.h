#pragma once

// Plays the first matches of so many players of each skill, and says how many they win.
void PlayCareers(int players);
