#include "screens/PauseScreen.h"

#include "core/GameManager.h"
#include "core/Managers.h"
#include "ui/GUIScreenManager.h"

SceneObject* PauseScreen::MakeTemplate()
{
    SceneObject* screen = SceneObject::CreateTemplate("PauseScreen");
    screen->Add<PauseScreen>();
    return screen;
}

void PauseScreen::Dismiss()
{
    Managers::Instance()->CachedGUIScreenManager()->ShowPreviousScreen();
    Managers::Instance()->CachedGameManager()->SetIsGamePaused(false);
}
