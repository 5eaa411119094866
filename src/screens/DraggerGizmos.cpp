#include "screens/DraggerGizmos.h"

#include "core/LocalisationManager.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Camera.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "session/Managers.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"

SceneObject* DraggerGizmos::MakeTemplate()
{
    SceneObject* object = SceneObject::CreateTemplate("DraggerGizmos");
    object->SetActive(false);
    auto* gizmos = object->Add<DraggerGizmos>();

    constexpr Vector2 cardSize{206, 90}, cardRim{4, 4};
    gizmos->backSprite = InterfaceParts::AddPicture(object, "Card", "interface", "ui/card",
                                                    {-cardSize.x / 2 + cardRim.x, cardSize.y / 2 - cardRim.y}, 10);
    gizmos->backSprite->size = cardSize;

    // Their right ends stand still while digits come and go.
    const auto addText = [object](std::string_view name, Vector2 place, float size) {
        Text* text = InterfaceParts::AddText(object, name, place, size, TextAnchor::MiddleRight, 11);
        text->fontName = "plain";
        text->color = textColor;
        return text;
    };
    constexpr float strengthEnd = -8, angleEnd = 84, captionY = 21, valueY = -10;
    gizmos->strengthText = addText("PowerCaption", {strengthEnd, captionY}, 19);
    gizmos->angleText = addText("AngleCaption", {angleEnd, captionY}, 19);
    gizmos->strengthlabel = addText("Power", {strengthEnd, valueY}, 34);
    gizmos->anglelabel = addText("Angle", {angleEnd, valueY}, 34);
    return object;
}

void DraggerGizmos::OnEnable()
{
    strengthText->text = LocalisationManager::GetTextByKey("ui.game.power");
    angleText->text = LocalisationManager::GetTextByKey("ui.game.angle");
}

void DraggerGizmos::SetPosition(Vector3 screenPosition)
{
    const Camera* camera = Managers::Instance()->CachedGUIScreenManager()->uiCamera;
    const float width = camera->PixelWidth(), height = camera->PixelHeight();
    const Vector2 kept{std::clamp(screenPosition.x, width * 0.2f, width * 0.8f),
                       std::clamp(screenPosition.y, 0.0f, height * 0.9f)};
    Transform* place = GetTransform();
    place->SetPosition({camera->ScreenToWorld(kept).XY(), place->Position().z});
}

void DraggerGizmos::SetParametrs(int32_t ratio, int32_t angle)
{
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    const bool isSecond = level && level->ActiveCharacter() && level->ActiveCharacter() == level->CharacterSecond();
    const int32_t shownAngle = isSecond ? 180 - angle : angle > 180 ? angle - 360 : angle;
    strengthlabel->text = std::to_string(ratio) + "%";
    anglelabel->text = std::to_string(shownAngle) + "°";
}

void DraggerGizmos::SetColor(Color color)
{
    for (Text* text : {strengthlabel.Get(), anglelabel.Get(), strengthText.Get(), angleText.Get()})
        text->color = color;
}
