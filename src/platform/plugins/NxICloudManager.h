#pragma once

// The device's own store of the player's progress.
class NxICloudManager
{
public:
    static void OpenGameCenter() {}
    static void OpenICloud() {}
};
