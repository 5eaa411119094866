#pragma once

// Only debug builds have buttons that give the player gifts, achievements and the like.
#ifdef DEBUG_BUILD
constexpr bool isDebugBuild = true;
#else
constexpr bool isDebugBuild = false;
#endif
