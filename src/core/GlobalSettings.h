#pragma once

// Violence that is off for players. Tests and tools can switch it on.
class GlobalSettings
{
public:
    static inline bool AllowBreakPart = false; // bodies torn apart
    static inline bool AllowBodyCut = false;
};
