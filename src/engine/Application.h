#pragma once

// The program, as the system sees it.
class Application
{
public:
    // Its window is minimised; one that has only lost the focus plays on. Frames go on meanwhile, so whatever would
    // begin by itself has to ask.
    static bool IsInBackground() { return isInBackground; }

private:
    friend class Scene; // which tells everybody of a change

    static inline bool isInBackground = false;
};
