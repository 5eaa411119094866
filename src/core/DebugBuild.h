#pragma once

// Buttons that give things away exist in this kind of build alone.
#ifdef DEBUG_BUILD
constexpr bool isDebugBuild = true;
#else
constexpr bool isDebugBuild = false;
#endif
