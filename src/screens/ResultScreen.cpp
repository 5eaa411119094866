#include "screens/ResultScreen.h"

#include "ui/GUIScreenManager.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "fighters/Character.h"
#include "session/GameManager.h"
#include "session/Managers.h"
#include "sound/SoundObject.h"
#include "sound/SoundsManager.h"

static const ScreenTemplate added(GUIScreenType::Result, &ResultScreen::MakeTemplate);

SceneObject* ResultScreen::MakeTemplate()
{
    SceneObject* screen = SceneObject::CreateTemplate("ResultScreen");
    screen->Add<ResultScreen>();
    return screen;
}

NoticeScreen::Notice ResultScreen::GetNotice() const
{
    const Level* level = Managers::Instance()->CachedLevelsManager()->CurrentLevel();
    const bool isFirstWinner = level && level->LostCharacter() != level->CharacterFirst();
    if (level && level->GameType() == GameType::VSHuman)
        return {isFirstWinner ? "ui.result.flag.player1win" : "ui.result.flag.player2win",
                isFirstWinner ? "green" : "blue"};
    return isFirstWinner ? Notice{"ui.result.flag.epicwin", "green"} : Notice{"ui.result.flag.epiclose", "red"};
}

void ResultScreen::Show(WhenDone onFinished, bool, float, bool)
{
    whenSeen = std::move(onFinished);
    const SoundsManager* sounds = SoundsManager::Instance();
    for (SoundObject* theme : sounds->GetPlayingAudioObjects("theme_result_screen", false))
        theme->SetVolume(1);
    for (SoundObject* theme : sounds->GetPlayingAudioObjects("theme_main", false))
        theme->SetVolume(0);
}

void ResultScreen::Hide(WhenDone onFinished, bool, float, bool)
{
    whenSeen(this); // another duel may have been started meanwhile
    onFinished(this);
}

void ResultScreen::OnFrame()
{
    shownTime += Clock::UnscaledDeltaTime();
    if (shownTime >= longestShow)
        Dismiss();
    else
        NoticeScreen::OnFrame();
}

void ResultScreen::Dismiss()
{
    whenSeen(this);
    Managers::Instance()->CachedGameManager()->StartMenu();
}
