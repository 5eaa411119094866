#pragma once

// Wall-clock seconds, which go on while the game is paused.
class SystemTime
{
public:
    static double time();
    static double timeSinceLaunch(); // since the first call of this function
};
