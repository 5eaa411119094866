#pragma once

// Players of each skill meet every opponent of every tournament; says how many of those duels they win.
void PlayLadders(int players);
