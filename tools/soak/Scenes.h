#pragma once

// Plays the finishing scene of each weapon with each fighter as the victim, or only the first `limit` of these runs,
// and prints what went wrong.
bool CheckScenes(int limit);
