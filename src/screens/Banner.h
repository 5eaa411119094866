#pragma once

#include "engine/Component.h"

class Sprite;
class Text;

// A few words on a ribbon that jump into the view, stay for a while and leave.
class Banner : public Component
{
public:
    static SceneObject* MakeTemplate();

    // The ribbon is "green", "amber", "blue", "violet" or "red". 0 seconds: it stays.
    void Show(std::string_view words, std::string_view ribbonColour, float seconds);
    void Leave(); // before its time is over
    void Hide();
    void OnFrame() override;

private:
    // Template values
    Ref<Sprite> ribbon;
    Ref<Text> text;

    float time = 0, duration = 0; // unscaled seconds: it also moves over a paused match
    float fittingScale = 1;

    REFLECT(Banner, ribbon, text)
};
