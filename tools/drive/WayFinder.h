#pragma once

#include <string_view>
#include <vector>

class Component;
class FlatUIItem;
class GUIButton;

// Finds the way through screens and popups by the colours of the buttons. Buttons that a finger can't reach, because
// they are covered or outside the window, are ignored.
class WayFinder
{
public:
    static std::vector<const FlatUIItem*> Items(); // everything that can be touched now
    static const FlatUIItem* Find(std::string_view name); // one of Items() by "Name" or "Parent/Name"; null if none
    static void AwaitAndTouch(std::string_view name); // waits until it can be touched

    static std::vector<const GUIButton*> ButtonsOn(const Component* shown);
    // The button to press next: a green one, or else a blue or red one. Buttons of other colours are ignored, since
    // they may cost something. Null if there is no such button yet.
    static const GUIButton* WayOn(const Component* shown);
    static void Touch(const GUIButton* button);
    static bool AnswerPopup(); // presses the popup's WayOn, or closes a lesson; false: neither is possible now
};
