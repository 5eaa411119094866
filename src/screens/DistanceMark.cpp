#include "screens/DistanceMark.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/StepBlend.h"
#include "ui/InterfaceParts.h"

SceneObject* DistanceMark::MakeTemplate()
{
    constexpr float headScale = 0.72f;
    SceneObject* object = SceneObject::CreateTemplate("DistanceMark");
    object->SetActive(false);
    auto* mark = object->Add<DistanceMark>();
    SceneObject* content = SceneObject::CreateTemplate("Content", object);
    mark->content = content;
    mark->spriteBackground = InterfaceParts::AddPicture(content, "Arrow", "interface", "ui/symbol-next", {54, 0}, 6);
    mark->spriteIcon = InterfaceParts::AddPicture(content, "Head", "interface", "ui/coin", {}, 7);
    mark->spriteIcon->GetTransform()->SetLocalScale({headScale, headScale, 1});
    mark->labelDistance = InterfaceParts::AddText(content, "Distance", {0, -52}, 28, TextAnchor::MiddleCenter, 8);
    mark->labelDistance->text = "0";
    return object;
}

void DistanceMark::OnCreate() { StepBlend::Add(GetTransform()); }
void DistanceMark::OnDestroy() { StepBlend::Remove(GetTransform()); }

// The level shows the mark by distance; a wide view may show the opponent nevertheless.
void DistanceMark::OnAfterFrame()
{
    Level* level = LevelsManager::Instance()->CurrentLevel();
    Character* opponent = level ? level->InactiveViveze() : nullptr;
    content->Object()->SetActive(!opponent || !level->IsCharacterOnScreen(opponent));

    const float tooHigh = std::max(0.0f, GetTransform()->LocalPosition().y - highestPlace);
    content->SetLocalPosition({0, -tooHigh / GetTransform()->LocalScale().y});
}

void DistanceMark::SetIsFlipped(bool value)
{
    if (isFlipped == value)
        return;
    isFlipped = value;
    Transform* background = spriteBackground->GetTransform();
    background->SetLocalScale({-background->LocalScale().x, background->LocalScale().y, 1});
    background->SetLocalPosition(-background->LocalPosition());
}

void DistanceMark::SetIsVisible(bool value)
{
    if (isVisible == value)
        return;
    isVisible = value;
    Owner()->SetActive(value);
}

void DistanceMark::SetDistance(int32_t value)
{
    if (distance == value)
        return;
    distance = value;
    labelDistance->text = std::to_string(value);
}

void DistanceMark::SetFighter(CharacterNameType type)
{
    const std::string number = std::to_string(static_cast<int32_t>(type));
    spriteIcon->SetPicture("portraits/" + number, "portrait/" + number);
}
