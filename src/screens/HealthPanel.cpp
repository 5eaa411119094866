#include "screens/HealthPanel.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"

constexpr float emptyBar = 12, fullBar = 293, barHeight = 26; // pixels; the portrait hides an empty bar
constexpr float leastBar = 34; // pixels while any health is left, so that the bar remains visible beside the portrait

HealthPanel* HealthPanel::AddTo(InterfaceParts& ui, bool isRight)
{
    constexpr float viewWidth = 1136;
    const auto place = [=](float x, float width) { return isRight ? viewWidth - x - width : x; }; // mirrored
    const ScreenPlace corner = isRight ? ScreenPlace(787, 10, 335, 90).Tall(325, 10, 300, 81).Holding(1, 0)
                                       : ScreenPlace(14, 10, 335, 90).Tall(14, 10, 300, 81).Holding(0, 0);
    InterfaceParts parts = ui.Group(corner, isRight ? "RightHealth" : "LeftHealth");
    auto* panel = parts.Add<HealthPanel>();

    parts.Stretched({place(82, 263), 29, 263, 32}, "ui/health-track");
    const auto addBar = [&](std::string_view name, std::string_view region) {
        FlatSlicedSprite* bar = parts.Stretched({place(87, 0), 45, 0, 0}, region);
        bar->anchor = isRight ? AnchorEnum::MiddleRight : AnchorEnum::MiddleLeft;
        bar->Owner()->SetName(name);
        return bar;
    };
    panel->lostBar = addBar("Lost", "ui/health-white");
    panel->healthBar = addBar("Health", "ui/health-green");
    const Vector2 head{place(57.3f, 0), 53.9f};
    panel->ring = parts.Picture(head, "ui/ring");
    panel->portrait = parts.Picture(head, "ui/coin");
    panel->nameText = parts.Text({place(112, 0), 90}, 22, "",
                                 {.anchor = isRight ? TextAnchor::MiddleRight : TextAnchor::MiddleLeft, .width = 225});
    return panel;
}

void HealthPanel::OnCreate()
{
    SetIsActive(false);
    ShowFills();
}

void HealthPanel::SetFighter(CharacterNameType type, const std::string& name)
{
    SetLook(std::to_string(static_cast<int32_t>(type)));
    nameText->SetPlainText(name);
}

void HealthPanel::SetLook(const std::string& newLook)
{
    look = newLook;
    portrait->SetSprite("portraits/" + look, "portrait/" + look);
}

void HealthPanel::SetFill(float value, bool immediately)
{
    constexpr float pause = 1.6f, startle = 0.3f; // seconds
    value = std::clamp(value, 0.0f, 1.0f);
    if (value < fill && !immediately)
    {
        lostDelay = pause;
        hitTime = startle;
    }
    fill = value;
    if (immediately)
        shownFill = lostFill = value;
    ShowFills();
}

void HealthPanel::SetIsActive(bool value)
{
    ring->isVisible = value;
    turnStart = Clock::Time();
}

void HealthPanel::OnFrame()
{
    constexpr float dropSpeed = 5, followSpeed = 0.7f; // whole bars per second
    constexpr float startleScale = 0.14f, startleLength = 0.3f;
    const float deltaTime = Clock::DeltaTime();

    const auto approach = [](float from, float to, float step) { return from + std::clamp(to - from, -step, step); };
    shownFill = approach(shownFill, fill, dropSpeed * deltaTime);
    lostDelay -= deltaTime;
    if (lostFill < shownFill)
        lostFill = shownFill;
    else if (lostDelay <= 0)
        lostFill = approach(lostFill, shownFill, followSpeed * deltaTime);
    ShowFills();

    hitTime = std::max(0.0f, hitTime - deltaTime);
    const float headScale = 1 + startleScale * hitTime / startleLength;
    portrait->GetTransform()->SetLocalScale({headScale, headScale, 1});

    constexpr float pulse = 0.02f, pulseRate = 5; // pulseRate: radians/s
    const float ringScale = 1.04f + pulse * std::sin(static_cast<float>(Clock::Time() - turnStart) * pulseRate);
    ring->GetTransform()->SetLocalScale({ringScale, ringScale, 1});
}

void HealthPanel::ShowFills()
{
    const char* colour = fill < 0.25f ? "ui/health-red" : fill < 0.5f ? "ui/health-amber" : "ui/health-green";
    if (healthBar->Region()->name != colour)
        healthBar->SetSprite("interface", colour);
    healthBar->SetDimensions({std::max(Lerp(emptyBar, fullBar, shownFill), fill > 0 ? leastBar : emptyBar), barHeight});
    lostBar->SetDimensions({Lerp(emptyBar, fullBar, lostFill), barHeight});
}
