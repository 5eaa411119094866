#pragma once

#include "core/GameType.h"
#include "engine/Event.h"
#include "ui/GUIScreen.h"

#include <functional>

enum class TournamentDifficultType : int32_t;

// The menu's pages
ENUM(MenuPhase, Mode = 0,    // which game?
     First = 1, Second = 2,  // which fighter, for each player who chooses one
     Tournament = 3)         // how hard?

// The main menu. Until there is something to choose, it goes straight on to the next duel.
class MenuScreen : public GUIScreen
{
public:
    // By these it drives the carousel of fighters, which is its child.
    static inline Event<> OnInitializeCharacters, OnUpdateBuyButtons, OnCheckBoughtCharacters, OnContentPositionChange,
        OnDeleteMultiplayerChosenSprites;
    static inline Event<bool> OnCharacterFirstSelection, OnPlayButtonEnable, OnMultiplayerInvitationReceived,
        OnSecondPlayerMustChoose, OnShouldBuyCharacterOnCoinsTutorialLoad, OnShouldBuyCharacterOnGemsTutorialLoad;
    static inline Event<bool, bool> OnStartSpecialIdleAnimations;
    static inline Event<TournamentDifficultType> OnCurrentTournamentDifficult;
    static inline Event<MenuPhase> OnChangeCurrentPhase;
    static inline Event<std::function<void()>> OnCharacterChoosenCallback; // to be called once a fighter is chosen

    static SceneObject* MakeTemplate();

    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

private:
    REFLECT(MenuScreen)
};
