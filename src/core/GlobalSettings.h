#pragma once

// What finishing scenes may show. Both are off for players; tests and tools switch them.
class GlobalSettings
{
public:
    static inline bool AllowBreakPart = false; // bodies torn apart
    static inline bool AllowBodyCut = false;
};
