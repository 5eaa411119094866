#pragma once

// Plays every finishing scene against every fighter once, or only the first `limit` of these runs, and prints what went
// wrong. Place, slope and whether bodies may come apart are drawn by the run's number.
bool CheckScenes(int limit);
