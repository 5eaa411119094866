#include "ui/EitherShape.h"

#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "ui/ScreenAnchor.h"

void EitherShape::OnEnable()
{
    ListenWhileEnabled(Screen::OnResized, &EitherShape::Arrange);
    Arrange();
}

void EitherShape::Arrange()
{
    wide->SetActive(!ScreenAnchor::IsViewUpright());
    upright->SetActive(ScreenAnchor::IsViewUpright());
}
