#pragma once

#include "engine/Routine.h"

#include <functional>
#include <string>

// Downloads a short text with figures about ads and passes it to `take`. If the download fails, the error is logged and
// `take` isn't called.
Routine DownloadAdFigures(Component& asker, std::string link, std::function<void(const std::string&)> take);
