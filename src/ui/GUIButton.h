#pragma once

#include "render/FlatUIItem.h"

class FlatSlicedSprite;
class FlatSprite;
class FlatTextMesh;
class Transform;

// The usual meanings on buttons: green continues, amber costs coins, gems or a video, blue leaves or declines, violet
// opens or switches something, red closes, grey is unavailable.
ENUM(PartColour, Green, Amber, Blue, Violet, Red, Grey)
std::string PictureOf(std::string_view part, PartColour colour); // such as "ui/button-green"

// A button with a frame, an icon and a caption, any of which may be missing.
class GUIButton : public FlatUIItem
{
public:
    void OnEnable() override;
    void OnFrame() override;
    bool Press(const Touch& newTouch, FlatUIItem* fromChild = nullptr) override;
    bool IsWithinReach() const override;

    void SetColour(PartColour value);
    void SetIcon(std::string_view region); // in the interface's atlas, such as "ui/symbol-music-off"; empty: no icon
    void SetText(const std::string& textOrKey);
    void ShowPrice(const std::string& price, bool isAffordable); // if unaffordable: grey, but still usable
    bool IsAvailable() const { return isAvailable; }
    void SetIsAvailable(bool value); // false: the button is grey and can't be pressed
    void Shake();                    // shows the player that it is locked

    FlatTextMesh* Label() const { return label; }
    FlatSprite* Icon() const { return icon; }

    // Template values
    Ref<FlatSlicedSprite> frame;
    Ref<FlatSprite> picture; // covers the frame's middle; darker while pressed
    Ref<FlatSprite> icon;
    Ref<FlatTextMesh> label;
    Ref<Transform> face;    // contains all these parts
    Ref<Transform> writing; // contains picture, icon and caption; lower while pressed
    Vector2 size;
    PartColour colour = PartColour::Blue;
    bool isPairCentred = true; // true: icon and caption are kept centred as a pair, and within the frame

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
    float sunk = 0; // pixels by which `writing` has sunk
    float shakeTime = 0; // seconds left
    float pairWidth = -1; // width of icon and caption when last centred; -1: centre again

    REFLECT_IN_SOURCE(GUIButton)
};
