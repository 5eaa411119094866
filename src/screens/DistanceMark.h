#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;

// Points to the opponent while he is out of view, and shows the distance.
class DistanceMark : public Component
{
public:
    static DistanceMark* AddTo(InterfaceParts& ui);

    void OnCreate() override;
    void OnAfterFrame() override;
    void OnDestroy() override;

    bool IsFlipped() const { return isFlipped; } // the opponent is on the left
    void SetIsFlipped(bool value);
    bool IsVisible() const { return isVisible; }
    void SetIsVisible(bool value);
    int32_t Distance() const { return distance; }
    void SetDistance(int32_t value);
    FlatSprite* SpriteIcon() const { return spriteIcon; }

    void SetLook(const std::string& look); // the portrait's name, such as "66b"
    void SetHighestPlace(float y) { highestPlace = y; } // the health bars are above this height

private:
    void GlideTo(float y);

    // Template values
    Ref<FlatSprite> spriteBackground, spriteIcon;
    Ref<FlatTextMesh> labelDistance;
    Ref<SceneObject> content;

    bool isFlipped = false, isVisible = false;
    int32_t distance = 0;
    float highestPlace = 1e6f;
    float shownY = 0, glideSpeed = 0; // pixels, pixels/s
    bool wasVisible = false;

    REFLECT(DistanceMark, spriteBackground, spriteIcon, labelDistance, content)
};
