#include "screens/HealthPanel.h"

#include "engine/Clock.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "ui/InterfaceParts.h"

constexpr Vector2 headPlace{66, -62};
constexpr float barHeight = 26, emptyBar = 12, fullBar = 293; // units; an empty one hides behind the head

SceneObject* HealthPanel::MakeTemplate(bool isRight)
{
    SceneObject* object = SceneObject::CreateTemplate(isRight ? "RightHealth" : "LeftHealth");
    auto* panel = object->Add<HealthPanel>();

    const auto add = [&](std::string_view name, std::string_view region, Vector2 place, int32_t order) {
        Sprite* picture = InterfaceParts::AddPicture(object, name, "interface", region,
                                                     {isRight ? -place.x : place.x, place.y}, order);
        picture->flipX = isRight;
        return picture;
    };
    add("Track", "ui/health-track", {98, -34}, 0)->size = {308, 45};
    panel->lostBar = add("Lost", "ui/health-white", {100, -39}, 1);
    panel->healthBar = add("Health", "ui/health-green", {100, -39}, 2);
    panel->ring = add("Turn", "ui/ring", headPlace, 3);
    panel->portrait = add("Head", "ui/coin", headPlace, 4);
    panel->nameText = InterfaceParts::AddText(object, "Name", {isRight ? -129.0f : 129.0f, -95}, 25,
                                              isRight ? TextAnchor::MiddleRight : TextAnchor::MiddleLeft, 5);
    return object;
}

void HealthPanel::OnCreate()
{
    SetIsActive(false);
    ShowFills();
}

void HealthPanel::SetFighter(CharacterNameType type, const std::string& name)
{
    const std::string number = std::to_string(static_cast<int32_t>(type));
    portrait->SetPicture("portraits/" + number, "portrait/" + number);
    portrait->flipX = false;
    nameText->text = name;
}

void HealthPanel::SetFill(float value, bool immediately)
{
    constexpr float pause = 1.6f, startle = 0.3f; // seconds; until then the eye is on the fall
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
    constexpr float dropSpeed = 5, followSpeed = 0.7f; // whole bars a second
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

    constexpr float pulse = 0.02f, pulseRate = 5; // radians/s
    const float ringScale = 1.04f + pulse * std::sin(static_cast<float>(Clock::Time() - turnStart) * pulseRate);
    ring->GetTransform()->SetLocalScale({ringScale, ringScale, 1});
}

void HealthPanel::ShowFills()
{
    const char* colour = fill < 0.25f ? "ui/health-red" : fill < 0.5f ? "ui/health-amber" : "ui/health-green";
    if (healthBar->Region()->name != colour)
        healthBar->SetPicture("interface", colour);
    healthBar->size = {Lerp(emptyBar, fullBar, shownFill), barHeight};
    lostBar->size = {Lerp(emptyBar, fullBar, lostFill), barHeight};
}
