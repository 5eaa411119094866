#include "screens/ResultScreen.h"

#include "core/GameManager.h"
#include "core/Managers.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Clock.h"
#include "fighters/Character.h"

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
        return {isFirstWinner ? "Player 1 wins!" : "Player 2 wins!", isFirstWinner ? "green" : "blue"};
    return isFirstWinner ? Notice{"Victory!", "green"} : Notice{"Defeat", "red"};
}

void ResultScreen::Show(WhenDone onFinished) { whenSeen = std::move(onFinished); }

void ResultScreen::Hide(WhenDone onFinished)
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
