#pragma once

// Plays online matches in which one of the two devices drops out, in different ways and at different moments. False if
// a device reacts wrongly or gets stuck. Series 2 plays through the online service.
bool CheckLosses(int matches, int series);
