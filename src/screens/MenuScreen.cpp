#include "screens/MenuScreen.h"

#include "ui/GUIScreenManager.h"

#include "engine/Scene.h"
#include "session/StartGame.h"
#include "sound/AudioManager.h"

static const ScreenTemplate added(GUIScreenType::Main, &MenuScreen::MakeTemplate);

SceneObject* MenuScreen::MakeTemplate()
{
    SceneObject* screen = SceneObject::CreateTemplate("MenuScreen");
    screen->Add<MenuScreen>();
    return screen;
}

void MenuScreen::Show(WhenDone onFinished, bool, float, bool)
{
    AudioManager::StopAudioWithKey("crowd_loop", 1);
    onFinished(this);
    StartNextDuel();
}
