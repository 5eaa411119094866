#pragma once

// Players of each skill play all duels of one tournament of each difficulty. Prints how many they win.
void PlayLadders(int players);
