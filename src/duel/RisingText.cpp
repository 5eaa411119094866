#include "duel/RisingText.h"

#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Scene.h"
#include "engine/Text.h"

#include <algorithm>

void RisingText::Show(Transform* parent, Vector3 position, const std::string& words, const Color& colour)
{
    constexpr float size = 58; // units: to be read from as far as both hunts are seen
    SceneObject* object = SceneObject::Create("RisingText", parent);
    object->SetPosition(position);
    auto* rising = object->Add<RisingText>();
    rising->text = object->Add<Text>();
    rising->text->text = words;
    rising->text->size = size;
    rising->text->color = colour;
    rising->text->sortingLayer = SortingLayer::FX_Weapon_Front;
    rising->text->sortingOrder = 10;
}

// A narrow view leaves its place behind before it has been read.
static float WithinView(float x, float halfWidth)
{
    constexpr float margin = 20; // units
    const Camera* camera = Camera::Main();
    if (!camera)
        return x;
    const float reach = camera->halfHeight * camera->PixelWidth() / camera->PixelHeight() - halfWidth - margin;
    const float middle = camera->GetTransform()->Position().x;
    return reach > 0 ? std::clamp(x, middle - reach, middle + reach) : middle;
}

void RisingText::OnFrame()
{
    constexpr float duration = 0.9f, popTime = 0.12f, fadeTime = 0.3f; // seconds
    constexpr float riseSpeed = 90;                                    // units/s
    shownTime += Clock::DeltaTime();
    if (shownTime >= duration)
    {
        Owner()->Destroy();
        return;
    }
    const float scale = 0.5f + 0.5f * std::min(shownTime / popTime, 1.0f);
    GetTransform()->SetLocalScale({scale, scale, 1});
    const Vector3 position = GetTransform()->Position();
    GetTransform()->SetPosition({WithinView(position.x, text->LocalBounds().Size().x / 2),
                                 position.y + riseSpeed * Clock::DeltaTime(), position.z});
    text->color = text->color.WithAlpha(std::min((duration - shownTime) / fadeTime, 1.0f));
}
