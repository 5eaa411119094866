#pragma once

// Simulates `walks` players who touch things at random, 1,000 times each. Prints each fault, such as a crash, and a
// walk that had it. False if there was a fault.
bool CheckWalks(int walks);
bool RepeatWalk(int number); // repeats the walk that has this number in the report
