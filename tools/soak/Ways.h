#pragma once

#include "ui/GUIPopup.h"

// Goes to every screen and popup, except those with a ReasonWhyClosed, `rounds` times with different seeds. False if
// one isn't reached, or if something goes wrong on the way.
bool CheckWays(int rounds);

const char* ReasonWhyClosed(PopupType type); // why no player can reach the popup; null: a way leads there
