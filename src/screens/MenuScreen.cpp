#include "screens/MenuScreen.h"

#include "core/StartGame.h"
#include "engine/Scene.h"
#include "sound/AudioManager.h"

SceneObject* MenuScreen::MakeTemplate()
{
    SceneObject* screen = SceneObject::CreateTemplate("MenuScreen");
    screen->Add<MenuScreen>();
    return screen;
}

void MenuScreen::Show(WhenDone onFinished)
{
    AudioManager::StopAudioWithKey("crowd_loop", 1);
    onFinished(this);
    StartNextDuel();
}
