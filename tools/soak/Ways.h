#pragma once

#include "ui/GUIPopup.h"

// Goes to every screen and popup by touches alone, as often as asked, each time with other seeds. False if one can't be
// reached, or if something goes wrong on the way or doesn't come out as it should.
bool CheckWays(int rounds);

const char* ReasonWhyClosed(PopupType type); // to all players; none if a way leads there
