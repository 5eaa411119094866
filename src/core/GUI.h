#pragma once

#include "core/SingletonComponent.h"
#include "engine/Text.h"

class BoxCollider;
class Sprite;

struct LabelStyle
{
    float fontSize = 30; // pixels
    Color color = Color::FromHex(0xff00ff);
};

// Buttons and labels for developers. To keep one on the screen, call its function in each frame, from an after-frame
// callback. Places are in pixels from the top left, with y down.
class GUI : public SingletonComponent<GUI>
{
public:
    static bool Button(const Rect& place, const std::string& text); // true in the frame in which a touch on it ends
    static void Label(const Rect& place, const std::string& text, const LabelStyle& style = {});

    void OnFrame() override;

private:
    struct Control
    {
        Ref<Sprite> back;
        Ref<Text> text;
        Ref<BoxCollider> collider;
        int64_t frameNumber; // the last frame in which it was used
    };
    Control& NextControl();
    static void Show(const Rect& place, const std::string& text, const LabelStyle& style, bool isButton);

    std::vector<Control> controls; // reused in each frame, starting with the first
    size_t shownCount = 0;

    REFLECT_IN_SOURCE(GUI)
};
