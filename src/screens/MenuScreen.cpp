#include "screens/MenuScreen.h"

#include "core/CustomGUI.h"
#include "core/CustomPlayerPrefs.h"
#include "core/GUI.h"
#include "core/LocalisationManager.h"
#include "duel/Mode.h"
#include "engine/Clock.h"
#include "engine/Template.h"
#include "meta_ui/GUIBalance.h"
#include "meta_ui/GUIProposalMenu.h"
#include "meta_ui/ResumeTournamentPopup.h"
#include "online/CloudSaveManager.h"
#include "online/ICloudManager.h"
#include "online/MultiplayerManager.h"
#include "platform/JSWrapper.h"
#include "platform/SimulatedPlatform.h"
#include "platform/consent/GDPRManager.h"
#include "platform/mediation/CVMoPubManager.h"
#include "platform/publisher/CorvaneUtils.h"
#include "platform/publisher/TanglewickNewsfeed.h"
#include "platform/telemetry/KestromIds.h"
#include "progression/ProposalManager.h"
#include "progression/StatisticsManager.h"
#include "render/ColorQuad.h"
#include "render/EffectsManager.h"
#include "render/FadeGroup.h"
#include "render/FlatTextMesh.h"
#include "render/ResourceManager.h"
#include "screens/AchievementBanner.h"
#include "screens/MenuScreenScrollView.h"
#include "screens/TapToStartScreen.h"
#include "screens/TutorialManager.h"
#include "session/GameManager.h"
#include "session/ObjectsSpawner.h"
#include "sound/AudioManager.h"
#include "sound/SoundsManager.h"
#include "sound/Themes.h"
#include "ui/GUIButton.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIScreenManager.h"
#include "ui/TweenScale.h"

#include <algorithm>
#include <set>

// ---- Lifecycle ----

void MenuScreen::PlayTheme(bool isCovered)
{
    if (isCovered)
        Themes::Switch("theme_menu_screen_radio", "theme_menu_screen");
    else
        Themes::Switch("theme_menu_screen", "theme_menu_screen_radio");
}

void MenuScreen::OnCreate()
{
    for (const ModeButton& mode : modeButtons)
    {
        mode.button->OnClickUIItem += {this, &MenuScreen::ModeButton_OnClick};
        if (mode.lockedButton)
            mode.lockedButton->OnClickUIItem += {this, &MenuScreen::LockedButton_OnClick};
    }
    for (const DifficultyButton& difficulty : difficultyButtons)
    {
        difficulty.button->OnClickUIItem += {this, &MenuScreen::DifficultyButton_OnClick};
        if (difficulty.lockedButton)
            difficulty.lockedButton->OnClickUIItem += {this, &MenuScreen::LockedButton_OnClick};
    }
    backButton->OnClick += {this, &MenuScreen::BackButtonPressed};
    settingsButton->OnClick += {this, &MenuScreen::Settings_OnClick};
    achievementsButton->OnClick += {this, &MenuScreen::Achievements_OnClick};
    balance->coinsButton->OnClick += {this, &MenuScreen::Bank_OnClick};
    balance->gemsButton->OnClick += {this, &MenuScreen::Bank_OnClick};

    smallOffer->OnClick += {this, &MenuScreen::SmallOffer_OnClick};
    for (GUIProposalMenu* cell : proposalsMenu)
        cell->AddEffect();
}

void MenuScreen::OnEnable()
{
    ListenWhileEnabled(StatisticsManager::OnCoinsChanged, &MenuScreen::StatisticsManager_OnCoinsChanged);
    ListenWhileEnabled(StatisticsManager::OnGemsChanged, &MenuScreen::StatisticsManager_OnGemsChanged);
    ListenWhileEnabled(ICloudManager::OnProgressDownloaded, &MenuScreen::ShowRestoredProgress);
    ListenWhileEnabled(CloudSaveManager::OnSaveLoaded, &MenuScreen::ShowRestoredProgress);
    ListenWhileEnabled(MenuScreenScrollView::OnSetPhase, &MenuScreen::SetPhase);
    ListenToOffers();
    ListenToOpponents();
    ListenWhileEnabled(LocalisationManager::OnLanguageChanged, &MenuScreen::CheckAvailableLevels); // sets the labels
    ListenWhileEnabled(CustomGUI::OnDebugGUI, &MenuScreen::CustomGUI_OnDebugGUI);

    JSWrapper::inst()->TrackEvent("enter_game_lobby");
    fade->Owner()->SetActive(false); // FadeToRoulette() leaves it active
    ShowPage();
    PlayTheme(false);
    CheckAvailableLevels();
    ShowUnlockedModes();
    firstWinBadge->SetActive(StatisticsManager::Instance()->DaysSinceLastFirstWin() > 0);
    ProposalManager::Instance()->GenerateProposalMenu(true);
    ResourceManager::Instance()->UnloadGeneralSpriteCollections(0.1f);
}

void MenuScreen::OnDisable()
{
    if (JSWrapper* store = JSWrapper::InstanceIfExist())
        store->HideBannerCall();
    if (MultiplayerManager* online = MultiplayerManager::InstanceIfExist())
        online->MenuWasLeft();
    if (SoundsManager::InstanceIfExist())
        PlayTheme(true);
}

void MenuScreen::OnDestroy()
{
    if (!SoundsManager::InstanceIfExist())
        return;
    AudioManager::StopAudioWithKey("theme_menu_screen");
    AudioManager::StopAudioWithKey("theme_menu_screen_radio");
}

static void ShowUrgentNews()
{
    TanglewickNewsfeed* news = TanglewickNewsfeed::Instance();
    if (news->AreThereShowableUrgents() && !GUIPopupManager::Instance()->ActivePopup())
        news->ShowUrgentBoard();
}

void MenuScreen::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    StatisticsManager::Instance()->MenuScreensCount++;
    AudioManager::StopAudioWithKey("crowd_loop", 1);
    AudioManager::StopAudioWithKey("theme_main");
    AudioManager::StopAudioWithKey("theme_result_screen");
    SetPhase(MenuPhase::Mode);
    SetMode(GameType::VSComputer);
    ProposalManager::Instance()->ResetBuyCharacter();
    OnInitializeCharacters();
    GiveCharacter();
    if (!GameManager::Instance()->IsTapToStartScreenExist())
        OfferOtherGames();
    OnCharacterFirstSelection(true);
    OfferPromotedPost();
    ShowUrgentNews();
    GUIScreen::Show(std::move(onFinished), immediately, delay, callInvokes);
    CustomPlayerPrefs::Save();
}

void MenuScreen::OnFrame()
{
    UpdateSmallOffer();
    ShowPostponedInvitation();
    titleFade->SetTweenedColor(Color::White().WithAlpha(1 - achievementBanner->ShownShare()));
    if (isBannerShowed || !TapToStartScreen::Tapped())
        return;
    isBannerShowed = true;
    JSWrapper::inst()->ShowBannerCall("banner");
}

// ---- Modes ----

void MenuScreen::SetMode(GameType mode)
{
    currentSelectedMode = mode;
    GameManager::Instance()->SetCurrentGameType(mode);
    if (const auto isNew = Mode::Of(mode).isNew)
        GUIScreenManager::Instance()->*isNew = false;
}

void MenuScreen::ModeButton_OnClick(FlatUIItem* sender)
{
    if (!CorvaneUtils::IsOnlineOrSaysSo())
        return;
    const auto pressed = std::find_if(modeButtons.begin(), modeButtons.end(),
                                      [sender](const ModeButton& mode) { return mode.button == sender; });
    const GameType mode = pressed->mode;
    SetMode(mode);
    if (Mode::Of(mode).isLadder)
    {
        EnterTournament();
        return;
    }
    OnPlayButtonEnable(true);
    if (StatisticsManager::Instance()->IsUnlockedMode(mode))
        SetPhase(MenuPhase::First);
}

void MenuScreen::EnterTournament()
{
    GUIPopup* popup = nullptr;
    if (TournamentManager::Instance()->LoadTournament())
        popup = GUIPopupManager::Instance()->ShowPopup(PopupType::ResumeTournament);
    if (popup)
        popup->OnPopupHide += {this, &MenuScreen::ResumePopup_OnPopupHide};
    else
        SetPhase(MenuPhase::Tournament);
}

void MenuScreen::ResumePopup_OnPopupHide(GUIPopup* popup)
{
    TournamentManager* tournament = TournamentManager::Instance();
    switch (popup->As<ResumeTournamentPopup>()->ResumeType())
    {
    case TournamentResumeType::New:
        tournament->ResetTournament();
        SetPhase(MenuPhase::Tournament);
        break;
    case TournamentResumeType::Resume:
        StatisticsManager::Instance()->ResetStatistics();
        ObjectsSpawner::Instance()->SetFirstSelectedCharacter(tournament->PlayerCharacter());
        ObjectsSpawner::Instance()->SetSecondSelectedCharacter(tournament->EnemyCharacter());
        GUIScreenManager::Instance()->ShowScreen(GUIScreenType::Versus);
        break;
    case TournamentResumeType::None: break;
    }
}

void MenuScreen::LockedButton_OnClick(FlatUIItem* sender) { sender->As<GUIButton>()->Shake(); }

void MenuScreen::DifficultyButton_OnClick(FlatUIItem* sender)
{
    const auto pressed =
        std::find_if(difficultyButtons.begin(), difficultyButtons.end(),
                     [sender](const DifficultyButton& difficulty) { return difficulty.button == sender; });
    OnCurrentTournamentDifficult(pressed->difficulty);
    SetPhase(MenuPhase::First);
}

void MenuScreen::CheckAvailableLevels()
{
    for (const ModeButton& mode : modeButtons)
    {
        if (!mode.lockedButton)
            continue;
        const bool isUnlocked = StatisticsManager::Instance()->IsUnlockedMode(mode.mode);
        mode.button->Owner()->SetActive(isUnlocked);
        mode.lockedButton->Owner()->SetActive(!isUnlocked);
        mode.lockedCountLabel->SetText(std::to_string(StatisticsManager::Instance()->ProgressTowards(mode.mode)) + " " +
                                       LocalisationManager::GetTextByKey("ui.main.lockedlabel") + " " +
                                       std::to_string(StatisticsManager::UnlockBorder(mode.mode)));
    }
    for (const DifficultyButton& difficulty : difficultyButtons)
        CheckDifficulty(difficulty);
}

static std::set<GameType> openedModes; // modes whose unlocking was shown since the game was started

// A newly unlocked mode still looks locked when the menu appears. After a moment the lock shakes and disappears, and
// the button shines.
Routine MenuScreen::ShowUnlockedModes()
{
    constexpr float arrival = 0.8f, rattling = 0.3f; // seconds
    const auto isNew = [](const ModeButton& mode) {
        const auto flag = Mode::Of(mode.mode).isNew;
        return flag && GUIScreenManager::Instance()->*flag && mode.lockedButton;
    };
    const auto showLocked = [](const ModeButton& mode, bool isLocked) {
        mode.button->Owner()->SetActive(!isLocked);
        mode.lockedButton->Owner()->SetActive(isLocked);
    };
    const auto isFirstTime = [](const ModeButton& mode) { return !openedModes.contains(mode.mode); };
    for (const ModeButton& mode : modeButtons)
        if (isNew(mode) && isFirstTime(mode))
            showLocked(mode, true);
    co_await Seconds(arrival);

    for (const ModeButton& mode : modeButtons)
    {
        if (!isNew(mode))
            continue;
        if (isFirstTime(mode))
        {
            mode.lockedButton->Shake();
            co_await Seconds(rattling);
            co_await Until{[] { return !GUIScreenManager::Instance()->IsSwitching(); }}; // not while the menu closes
            showLocked(mode, false);
            TweenScale::Pop(mode.button->Owner());
            AudioManager::PlayAudioWithKey("mode_unlocked");
            openedModes.insert(mode.mode);
        }
        EffectsManager::Instance()->Play(EffectType::GUIMenuUnlockModeButton, mode.button->GetTransform());
    }
}

void MenuScreen::CheckDifficulty(const DifficultyButton& difficulty)
{
    const TournamentManager* tournaments = TournamentManager::Instance();
    const bool isHard = difficulty.difficulty == TournamentDifficultType::Hard;
    const std::string name = isHard                                                     ? "legendary"
                             : difficulty.difficulty == TournamentDifficultType::Medium ? "normal"
                                                                                        : "easy";
    const std::string key = "ui.main.tournament_mode." + name + ".description";
    const std::string coins = tournaments->TournamentCoinsAward(difficulty.difficulty).substr(1); // without the "+"
    difficulty.label->SetText(LocalisationManager::GetTextWith(
        !difficulty.lockedButton ? key : key + (isHard ? ".unlocked.android" : ".unlocked"), "%", coins));
    if (!difficulty.lockedButton)
        return;

    const bool isUnlocked =
        isHard ? tournaments->IsHardTournamentUnlocked() : tournaments->IsMediumTournamentUnlocked();
    difficulty.button->Owner()->SetActive(isUnlocked);
    difficulty.lockedButton->Owner()->SetActive(!isUnlocked);
    difficulty.lockedLabel->SetText(key + ".locked");
}

// ---- Pages ----

void MenuScreen::SetPhase(MenuPhase newPhase)
{
    const bool isFading =
        newPhase != currentPhase && newPhase != MenuPhase::Second && currentPhase != MenuPhase::Second;
    if (Mode::Of(currentSelectedMode).IsOnline() && currentPhase == MenuPhase::First && newPhase == MenuPhase::Mode)
        OnStartSpecialIdleAnimations(true, false);
    currentPhase = newPhase;
    OnChangeCurrentPhase(newPhase);

    if (isFading && IsActiveAndEnabled())
        fading = FadeToPage();
    else
        ShowPage();

    const bool isFirst = newPhase == MenuPhase::First;
    if (!isFirst && newPhase != MenuPhase::Second)
        return;
    AudioManager::StopAudioWithKey(isFirst ? SoundKey("player_two_choose") : "player_one_choose");
    AudioManager::PlayAudioWithKey(isFirst ? SoundKey("player_one_choose") : "player_two_choose");
}

void MenuScreen::ShowPage()
{
    const bool choosesFighter = currentPhase == MenuPhase::First || currentPhase == MenuPhase::Second;
    navigation->SetActive(!choosesFighter);
    offersPage->SetActive(!choosesFighter);
    modePage->SetActive(currentPhase == MenuPhase::Mode);
    tournamentPage->SetActive(currentPhase == MenuPhase::Tournament);
    title->Owner()->SetActive(choosesFighter);
    achievementBanner->SetPlacement(choosesFighter ? KestromIds::Placement::CHARACTER_SELECTION
                                                   : KestromIds::Placement::MAIN_MENU);
    for (SceneObject* root : characterSelectionRoots)
        root->SetActive(choosesFighter);
    if (!choosesFighter)
        return;
    if (Mode::Of(currentSelectedMode).opponent != Opponent::SecondPlayer)
        title->SetText("ui.main.choose.header");
    else
    {
        title->SetText(currentPhase == MenuPhase::First ? "ui.main.choose.player1" : "ui.main.choose.player2");
        TweenScale::Pop(title->Owner()); // points out which player chooses now
    }
    OnUpdateBuyButtons();
    OnContentPositionChange();
}

// The page changes while `fade` covers the screen.
Routine MenuScreen::FadeToPage()
{
    fade->Owner()->SetActive(true);
    co_await Cover(0, 1);
    ShowPage();
    co_await Cover(1, 0);
    fade->Owner()->SetActive(false);
}

Routine MenuScreen::Cover(float from, float to, Color colour)
{
    constexpr float duration = 0.2f;
    for (float time = 0; time < duration; time += Clock::UnscaledDeltaTime())
    {
        fade->SetTintColor(colour.WithAlpha(Lerp(from, to, time / duration)));
        co_await NextFrame();
    }
    fade->SetTintColor(colour.WithAlpha(to));
}

void MenuScreen::BackButtonPressed()
{
    if (fading.IsRunning())
        return; // like a finger, the back key waits while the page changes
    switch (currentPhase)
    {
    case MenuPhase::Mode: JSWrapper::inst()->ExecuteCommand(static_cast<int32_t>(PlatformCommand::Leave)); break;
    case MenuPhase::First:
        if (Mode::Of(currentSelectedMode).IsOnline())
            OnDeleteMultiplayerChosenSprites();
        SetPhase(MenuPhase::Mode);
        break;
    case MenuPhase::Second:
        SetPhase(MenuPhase::First);
        OnDeleteMultiplayerChosenSprites();
        break;
    case MenuPhase::Tournament: SetPhase(MenuPhase::Mode); break;
    }
}

// ---- Money and restored progress ----

void MenuScreen::StatisticsManager_OnCoinsChanged(int32_t coins)
{
    if (coins > 0)
        OnShouldBuyCharacterOnCoinsTutorialLoad(true);
}

void MenuScreen::StatisticsManager_OnGemsChanged(int32_t gems)
{
    if (gems > 0)
        OnShouldBuyCharacterOnGemsTutorialLoad(true);
}

void MenuScreen::UpdateMainMenuScreen(bool isForced)
{
    OnCheckBoughtCharacters();
    CheckAvailableLevels();
    ProposalManager::Instance()->GenerateProposalMenu(true);
    if (isForced)
        Owner()->GetInChildren<MenuScreenScrollView>(true)->InitializeCharacters(true);
}

void MenuScreen::ShowRestoredProgress()
{
    UpdateMainMenuScreen(true);
    TutorialManager::Instance()->LoadBuyCharacterOnCoinsTutorial(Owner()->GetInChildren<MenuScreenScrollView>(true));
}

// ---- Ways to other screens ----

static void GoTo(GUIScreenType screen) { GUIScreenManager::Instance()->HideCurrentAndShow(screen); }

void MenuScreen::Settings_OnClick() { GoTo(GUIScreenType::Settings); }
void MenuScreen::Achievements_OnClick() { GoTo(GUIScreenType::Achievements); }
void MenuScreen::Bank_OnClick()
{
    GUIScreenManager::Instance()->BeforeShopScreenType = GUIScreenType::Main;
    GoTo(GUIScreenType::Shop);
}

// ---- For developers ----

void MenuScreen::CustomGUI_OnDebugGUI()
{
    const auto isPressed = [](float y, const std::string& name) { return GUI::Button({600, y, 150, 100}, name); };
    GDPRManager* consent = GDPRManager::Instance();
    if (GUI::Button({500, 200, 100, 100}, "Initialize"))
        UpdateMainMenuScreen(true);
    consent->ShowDebugButtons();
    if (isPressed(700, "Remove Consents"))
        consent->ForgetUser();
    if (isPressed(800, "TA: Relevant"))
        consent->SetIsRelevant(!consent->IsRelevant());
    if (isPressed(1100, "Request Video"))
    {
        CustomDebug::Log("VideoAds::pressButton");
        CVMoPubManager::Instance()->RequestRewardedVideoAd(nullptr);
    }
    if (isPressed(1200, "Show Video"))
        CVMoPubManager::Instance()->ShowRewardedVideoAd(nullptr);
    if (isPressed(1300, "Play online"))
        NxMultiplayerManager::PlayerAcceptedInvitation("");
}
