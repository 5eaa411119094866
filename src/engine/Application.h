#pragma once

// The program's state in the operating system.
class Application
{
public:
    // True while the window is minimised. Frames continue meanwhile.
    static bool IsInBackground() { return isInBackground; }

private:
    friend class Scene; // it sets the value and calls OnApplicationPause

    static inline bool isInBackground = false;
};
