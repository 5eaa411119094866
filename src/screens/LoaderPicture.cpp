#include "screens/LoaderPicture.h"

#include "engine/Layers.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

constexpr Vector2 core{1308, 736}; // the part that should always be visible; upright: width and height swapped
constexpr Vector2 wideSize{1700, 984}, uprightSize{984, 1600};

void LoaderPicture::AddTo(SceneObject* screenTemplate)
{
    SceneObject* object = SceneObject::CreateTemplate("LoaderPicture", screenTemplate);
    object->SetLayer(Layer::UI);
    object->Add<LoaderPicture>();
    auto* picture = object->Add<Sprite>();
    picture->sortingLayer = SortingLayer::GUI_elements;
    picture->sortingOrder = -1;
}

void LoaderPicture::OnEnable()
{
    ListenWhileEnabled(Screen::OnResized, &LoaderPicture::Arrange);
    Arrange();
}

void LoaderPicture::Arrange()
{
    const Vector2 view = InterfaceParts::ScreenSize();
    const bool isUpright = ScreenAnchor::IsViewUpright();
    const Vector2 size = isUpright ? uprightSize : wideSize, shown = isUpright ? Vector2{core.y, core.x} : core;
    const float covering = std::max(view.x / size.x, view.y / size.y);
    const float scale = std::max(covering, std::min(view.x / shown.x, view.y / shown.y));
    const Vector2 middle = Vector2{shown.x, -shown.y} / 2 * scale; // of the shown part, from its upper left corner

    Owner()->Get<Sprite>()->SetPicture(isUpright ? "loader-tall" : "loader", "loader");
    GetTransform()->SetLocalScale({scale, scale, 1});
    GetTransform()->SetLocalPosition(Vector3(view / 2 - middle));
}
