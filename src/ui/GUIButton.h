#pragma once

#include "render/FlatUIItem.h"

class FlatSlicedSprite;
class FlatSprite;
class FlatTextMesh;
class Transform;

// Green leads on, amber costs something, blue leads away, violet switches, grey can't be had now.
ENUM(PartColour, Green, Amber, Blue, Violet, Red, Grey)
std::string PictureOf(std::string_view part, PartColour colour); // "ui/button-green"

// A touch item with a look: a frame that is pressed in, and on it an icon and a caption, which stay centred as a pair
// and within the frame, whatever the language. Any of the three may be missing.
class GUIButton : public FlatUIItem
{
public:
    void OnEnable() override;
    void OnFrame() override;
    bool Press(const Touch& newTouch, FlatUIItem* fromChild = nullptr) override;

    void SetColour(PartColour value);
    void SetIcon(std::string_view region); // of the interface's atlas, "ui/symbol-music-off"; empty: none
    void SetText(const std::string& textOrKey);
    void ShowPrice(const std::string& price, bool isAffordable); // who can't pay it may still touch it
    bool IsAvailable() const { return isAvailable; }
    void SetIsAvailable(bool value); // otherwise it is grey, and a touch does nothing
    void Shake();                    // it is locked

    FlatTextMesh* Label() const { return label; }
    FlatSprite* Icon() const { return icon; }

    // Template values
    Ref<FlatSlicedSprite> frame;
    Ref<FlatSprite> picture; // over the whole frame; darker while it is pressed
    Ref<FlatSprite> icon;
    Ref<FlatTextMesh> label;
    Ref<Transform> face;    // all of them
    Ref<Transform> writing; // what lies on the frame and sinks with it
    Vector2 size;
    PartColour colour = PartColour::Blue;
    bool isPairCentred = true; // otherwise icon and caption stay where they are

private:
    void ShowFrame();
    void ShowPressed() { ShowFrame(); }
    void ShowReleased() { ShowFrame(); }
    void CentrePair();
    void MouseCame() { isUnderMouse = true; }
    void MouseLeft() { isUnderMouse = false; }
    void Swell(float seconds);

    bool isAvailable = true;
    bool isUnderMouse = false;
    float swollen = 0; // 1: as large as it gets under the mouse
    float sunk = 0; // how far the writing has gone down
    float shakeTime = 0; // seconds left
    float pairWidth = -1; // as it was last centred

    REFLECT_IN_SOURCE(GUIButton)
};
