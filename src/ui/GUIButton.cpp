/*
 * Draws a button according to its colour, availability and press state, and moves its parts frame
 * by frame. The events caught from OnEnable on only redraw the frame or note the mouse, while
 * OnFrame turns that state into sinking, swelling and shaking. CentrePair runs after a change of
 * text and in each frame; pairWidth spares it from moving parts whose total width hasn't changed.
 */
#include "ui/GUIButton.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIPopup.h"

#include <algorithm>
#include <numbers>

REFLECT_FIELDS(GUIButton, frame, picture, icon, label, face, writing, size, colour, isPairCentred, isAvailable)

std::string PictureOf(std::string_view part, PartColour colour)
{
    std::string name(EnumName(colour));
    name[0] = static_cast<char>(std::tolower(name[0]));
    return "ui/" + std::string(part) + "-" + name;
}

void GUIButton::OnEnable()
{
    ListenWhileEnabled(OnDown, &GUIButton::ShowPressed);
    ListenWhileEnabled(OnUp, &GUIButton::ShowReleased);
    ListenWhileEnabled(OnHoverOver, &GUIButton::MouseCame);
    ListenWhileEnabled(OnHoverOut, &GUIButton::MouseLeft);
    isHoverEnabled = true;
    // A hover from before the button was disabled doesn't count; the pointer has to come again.
    isUnderMouse = false;
    ShowFrame();
    CentrePair();
}

bool GUIButton::Press(const Touch& newTouch, FlatUIItem* fromChild)
{
    return isAvailable && FlatUIItem::Press(newTouch, fromChild);
}

bool GUIButton::IsWithinReach() const
{
    const auto* popup = Owner()->GetInParents<GUIPopup>();
    return !popup || popup->CanBeTouched(this);
}

// ---- The frame ----

void GUIButton::SetColour(PartColour value)
{
    colour = value;
    ShowFrame();
}

void GUIButton::SetIsAvailable(bool value)
{
    isAvailable = value;
    ShowFrame();
}

// The frame's picture extends beyond the button: by the rim on all sides, and by the lip below. Its upper edge sinks
// while the button is pressed.
void GUIButton::ShowFrame()
{
    constexpr float rim = 4, lip = 3, pressedDepth = 5;
    static const Color usual = Color::White(), unavailable = Color::FromHex(0xd9d3ea),
                       shaded = Color::FromHex(0xb4aec8);
    const bool isDown = IsPressed();
    if (label)
        label->SetColor(isAvailable ? usual : unavailable);
    if (picture)
        picture->color = isDown ? shaded : usual;
    if (!frame)
        return;
    // With a size of 100 by 40, the frame is 108 by 51 at y = -1.5, so it reaches from -27 to 24.
    // Pressed, it is 46 high at y = -4: the top drops to 19 and the bottom stays at -27.
    const float top = isDown ? pressedDepth : 0;
    frame->SetSprite("interface",
                     PictureOf("button", isAvailable ? colour : PartColour::Grey) + (isDown ? "-pressed" : ""));
    frame->SetDimensions({size.x + 2 * rim, size.y + 2 * rim + lip - top});
    frame->GetTransform()->SetLocalPosition({0, -(lip + top) / 2});
}

// ---- Icon and caption ----

void GUIButton::SetText(const std::string& textOrKey)
{
    if (!label)
        return;
    label->SetText(textOrKey);
    CentrePair();
}

void GUIButton::ShowPrice(const std::string& price, bool isAffordable)
{
    SetText(price);
    SetColour(isAffordable ? PartColour::Amber : PartColour::Grey);
    soundType = isAffordable ? UISoundType::Button : UISoundType::CancelButton;
}

void GUIButton::SetIcon(std::string_view region)
{
    if (!icon)
        return;
    icon->Owner()->SetActive(!region.empty());
    if (!region.empty())
        icon->SetSprite("interface", region);
    // No pair is -1 wide, so the next CentrePair, at the latest in OnFrame, places the parts again
    // even if the total width is the same.
    pairWidth = -1;
}

void GUIButton::CentrePair()
{
    constexpr float margin = 26, gap = 10;
    if (!isPairCentred || !label)
        return;
    const bool hasIcon = icon && icon->Owner()->IsActiveSelf();
    const float iconWidth = hasIcon ? icon->LocalBounds().Size().x * icon->GetTransform()->LocalScale().x + gap : 0;
    label->SetMaxTextLength(size.x - 2 * margin - iconWidth);
    const float textWidth = label->CurrentMeshBounds().Size().x, width = iconWidth + textWidth;
    if (width == pairWidth)
        return;
    pairWidth = width;
    // For an icon 40 wide and a text 100 wide, iconWidth is 50 and width is 150. The text is
    // centred at 25 and the icon at -55, so together they reach from -75 to 75.
    label->GetTransform()->SetLocalPosition({(width - textWidth) / 2, label->GetTransform()->LocalPosition().y});
    if (hasIcon)
        icon->GetTransform()->SetLocalPosition(
            {(iconWidth - gap - width) / 2, icon->GetTransform()->LocalPosition().y});
}

// ---- Motion ----

void GUIButton::OnFrame()
{
    constexpr float pressedDepth = 5, returnTime = 0.12f; // pixels; seconds
    constexpr float shakeDuration = 0.35f, shakeWidth = 7, shakeCount = 4;
    const float seconds = Clock::UnscaledDeltaTime();
    CentrePair();

    // Sinks at once but rises over 0.12 s, so a frame of 0.03 s gives back 1.25 pixels.
    sunk = IsPressed() ? pressedDepth : std::max(0.0f, sunk - pressedDepth * seconds / returnTime);
    if (writing)
        writing->SetLocalPosition({0, -sunk});
    if (!face)
        return;
    Swell(seconds);
    if (shakeTime <= 0)
        return;
    // The frame in which shakeTime reaches 0 still sets the position, with a sine of 0, so the
    // face ends in its place.
    shakeTime = std::max(0.0f, shakeTime - seconds);
    const float swings = shakeCount * shakeTime / shakeDuration;
    face->SetLocalPosition({shakeWidth * std::sin(2 * std::numbers::pi_v<float> * swings), 0});
}

// Grows under the mouse pointer, to show that the button can be pressed.
void GUIButton::Swell(float seconds)
{
    constexpr float growth = 5, swellTime = 0.09f; // pixels at each end of the longer side; seconds
    const float wanted = isUnderMouse && isAvailable && !IsPressed() ? 1 : 0, step = seconds / swellTime;
    const float before = std::exchange(swollen, swollen + std::clamp(wanted - swollen, -step, step));
    if (before == swollen)
        return;
    // A button of 200 by 80 grows by a factor of 1.05, which is 5 pixels at its left and right
    // ends.
    const float scale = 1 + 2 * growth / std::max(size.x, size.y) * swollen;
    face->SetLocalScale({scale, scale, 1});
}

void GUIButton::Shake()
{
    // Must equal the constant in OnFrame, which divides by it to get four full swings.
    constexpr float shakeDuration = 0.35f;
    shakeTime = shakeDuration;
}
