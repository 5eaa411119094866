#include "meta_ui/WheelLamps.h"

#include "engine/Clock.h"
#include "render/FlatBaseSprite.h"
#include "ui/InterfaceParts.h"

#include <cmath>
#include <numbers>

constexpr size_t lampCount = 16;
constexpr Color light = Color::FromHex(0xfff0a0);

WheelLamps* WheelLamps::AddTo(InterfaceParts& ring, Vector2 middle)
{
    constexpr float radius = 243, scale = 0.13f; // radius in units
    InterfaceParts parts = ring.Group(ScreenPlace::Point(middle.x, middle.y), "Lamps");
    auto* lamps = parts.Add<WheelLamps>();
    for (size_t i = 0; i < lampCount; i++)
    {
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / lampCount;
        const Vector2 place = middle + Vector2{std::cos(angle), std::sin(angle)} * radius;
        lamps->lamps.push_back(parts.Picture(place, "ui/halo", scale));
    }
    return lamps;
}

void WheelLamps::SetMood(LampsMood newMood)
{
    mood = newMood;
    time = 0;
}

void WheelLamps::OnFrame()
{
    time += Clock::UnscaledDeltaTime();
    for (size_t i = 0; i < lamps.size(); i++)
        lamps[i]->color = light.WithAlpha(Brightness(i));
}

float WheelLamps::Brightness(size_t lamp) const
{
    // Seconds; `brightest` is an alpha.
    constexpr float takingTurns = 0.7f, round = 0.8f, flash = 0.12f, flashing = 1.5f, brightest = 0.75f;
    const bool isOdd = lamp % 2 != 0;
    const auto isFirstHalf = [this](float period) { return std::fmod(time, 2 * period) < period; };
    switch (mood)
    {
    case LampsMood::Waiting: return isFirstHalf(takingTurns) == isOdd ? brightest : 0;
    case LampsMood::Running:
    {
        // How far the running light is past this lamp, as a share of a round.
        const float behind = std::fmod(time / round - static_cast<float>(lamp) / lampCount + 1, 1.0f);
        return brightest * std::pow(1 - behind, 4.0f);
    }
    case LampsMood::Winning: break;
    }
    if (time > flashing)
        return isFirstHalf(takingTurns / 2) == isOdd ? brightest : 0;
    return isFirstHalf(flash) ? 1 : 0;
}
