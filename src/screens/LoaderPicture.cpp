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
    picture->SetPicture("loader", "loader");
    picture->sortingLayer = SortingLayer::GUI_elements;
    picture->sortingOrder = -1;
}

void LoaderPicture::OnEnable()
{
    Screen::OnResized += {this, &LoaderPicture::Arrange};
    Arrange();
}

void LoaderPicture::OnDisable() { Screen::OnResized -= {this, &LoaderPicture::Arrange}; }

void LoaderPicture::Arrange()
{
    const Vector2 view = InterfaceParts::ScreenSize();
    const bool isTurned = view.x < view.y;
    const Vector2 covered = isTurned ? Vector2{view.y, view.x} : view;
    const float scale = std::max(covered.x / pictureSize.x, covered.y / pictureSize.y);
    const Quaternion rotation = Quaternion::AboutZ(isTurned ? 90 : 0);
    const Vector3 middle = rotation * Vector3{pictureSize.x / 2, -pictureSize.y / 2, 0} * scale; // from its corner

    GetTransform()->SetLocalScale({scale, scale, 1});
    GetTransform()->SetLocalRotation(rotation);
    GetTransform()->SetLocalPosition(Vector3(view / 2) - middle);
}
