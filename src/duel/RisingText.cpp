#include "duel/RisingText.h"

#include "engine/Clock.h"
#include "engine/Scene.h"
#include "engine/Text.h"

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
    GetTransform()->SetPosition(GetTransform()->Position() + Vector3(0, riseSpeed * Clock::DeltaTime(), 0));
    text->color = text->color.WithAlpha(std::min((duration - shownTime) / fadeTime, 1.0f));
}
