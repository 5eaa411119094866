#pragma once

// What finishing scenes may show.
class GlobalSettings
{
public:
    static constexpr bool AllowBreakPart = false; // bodies torn apart
    static constexpr bool AllowBodyCut = false;
};
