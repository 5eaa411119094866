#include "ui/InterfaceParts.h"

#include "engine/Layers.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "ui/GUIScreenManager.h"

Vector2 InterfaceParts::ScreenSize()
{
    return Vector2(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())) *
           GUIScreenManager::GuiScale();
}

template <class T>
static T* AddPart(Transform* parent, std::string_view name, Vector2 position, int32_t order)
{
    SceneObject* object =
        parent->Object()->IsTemplate() ? SceneObject::CreateTemplate(name, parent) : SceneObject::Create(name, parent);
    object->SetLayer(Layer::UI);
    object->SetLocalPosition(position);
    T* part = object->Add<T>();
    part->sortingLayer = SortingLayer::GUI_elements;
    part->sortingOrder = order;
    return part;
}

Sprite* InterfaceParts::AddPicture(Transform* parent, std::string_view name, std::string_view atlas,
                                   std::string_view region, Vector2 position, int32_t order)
{
    auto* picture = AddPart<Sprite>(parent, name, position, order);
    picture->SetPicture(atlas, region);
    return picture;
}

Text* InterfaceParts::AddText(Transform* parent, std::string_view name, Vector2 position, float size, TextAnchor anchor,
                              int32_t order)
{
    auto* text = AddPart<Text>(parent, name, position, order);
    text->size = size;
    text->anchor = anchor;
    return text;
}
