#pragma once

// Plays whole duels, each with its own seed, and says what went wrong and how to see it again. The hash that it ends
// with stays the same as long as every match does.
bool CheckDuels(int count);
