#pragma once

#include <string_view>
#include <vector>

class Component;
class FlatUIItem;
class GUIButton;

// Finds one's way through screens and popups by their looks. It counts only what a finger would meet, so a button that
// is covered or out of sight is none.
class WayFinder
{
public:
    static std::vector<const FlatUIItem*> Items(); // whatever can be touched now
    static const FlatUIItem* Find(std::string_view name); // one of them: Close, or Gift/Close
    static void AwaitAndTouch(std::string_view name); // as soon as it can be

    static std::vector<const GUIButton*> ButtonsOn(const Component* shown);
    // Green leads on, blue and red lead back. What costs something is left alone. None if there is no such button yet.
    static const GUIButton* WayOn(const Component* shown);
    static void Touch(const GUIButton* button);
    static bool AnswerPopup(); // closes a lesson too; false: there is nothing that can be answered now
};
