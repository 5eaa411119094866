#pragma once

// So many players who touch whatever is there, 1,000 times each, on all screens and popups and in matches. False, after
// lines that say what and how to see it, if one of them got stuck, crashed the game or made it complain.
bool CheckWalks(int walks);
bool RepeatWalk(int number); // as the report numbers them, in this process
