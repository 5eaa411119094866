#pragma once

#include "engine/Routine.h"

#include <functional>
#include <string>

// Gets a short text with numbers that concern advertising. If it can't be had, the log says why and nobody is called.
Routine DownloadAdFigures(Component& asker, std::string link, std::function<void(const std::string&)> take);
