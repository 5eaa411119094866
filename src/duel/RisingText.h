#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

#include <string>

class Text;
class Transform;

// A few words over what they belong to. They rise, fade and are gone.
class RisingText : public Component
{
public:
    static void Show(Transform* parent, Vector3 position, const std::string& words, const Color& colour);

    void OnFrame() override;

private:
    Ref<Text> text;
    Vector2 place; // where it belongs; a near view shows it as close to it as there is room
    float shownTime = 0; // seconds

    REFLECT(RisingText)
};
