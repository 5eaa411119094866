#include "screens/MenuScreen.h"

#include "core/StartGame.h"
#include "engine/Scene.h"

SceneObject* MenuScreen::MakeTemplate()
{
    SceneObject* screen = SceneObject::CreateTemplate("MenuScreen");
    screen->Add<MenuScreen>();
    return screen;
}

void MenuScreen::Show(WhenDone onFinished)
{
    onFinished(this);
    StartNextDuel();
}
