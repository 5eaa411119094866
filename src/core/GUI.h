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

// Buttons and labels for developers, which stand where they are called for and only in frames in which they are. Places
// are device pixels, y down from the top left. Call them from an after-frame callback.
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
        int64_t frameNumber; // when it was last called for
    };
    Control& NextControl();
    static void Show(const Rect& place, const std::string& text, const LabelStyle& style, bool isButton);

    std::vector<Control> controls; // used anew in each frame, from the first on
    size_t shownCount = 0;

    REFLECT_IN_SOURCE(GUI)
};
