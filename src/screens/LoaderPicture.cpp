#include "screens/LoaderPicture.h"

#include "engine/Layers.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

constexpr Vector2 pictureSize{1308, 736};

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
    const Vector2 size = isUpright ? Vector2{pictureSize.y, pictureSize.x} : pictureSize;
    const float scale = std::max(view.x / size.x, view.y / size.y);
    const Vector2 middle = Vector2{size.x, -size.y} / 2 * scale; // from its corner

    Owner()->Get<Sprite>()->SetPicture(isUpright ? "loader-tall" : "loader", "loader");
    GetTransform()->SetLocalScale({scale, scale, 1});
    GetTransform()->SetLocalPosition(Vector3(view / 2 - middle));
}
