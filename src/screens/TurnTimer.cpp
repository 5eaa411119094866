#include "screens/TurnTimer.h"

#include "duel/LevelsManager.h"
#include "engine/Skeleton.h"
#include "fighters/Character.h"
#include "online/LevelMultiplayer.h"
#include "online/MultiplayerManager.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"
#include "ui/ProgressBar.h"

// Parts added to the returned container follow a bone of the frame.
static InterfaceParts OnBone(SkeletonAnimation* frame, std::string_view bone)
{
    SceneObject* carried = SceneObject::CreateTemplate(bone, frame->Owner());
    carried->SetLayer(frame->Owner()->Layer());
    carried->Add<BoneFollower>()->Follow(frame, bone);
    return InterfaceParts(carried);
}

SceneObject* TurnTimer::MakeTemplate()
{
    InterfaceParts ui("TurnTimer");
    auto* timer = ui.Add<TurnTimer>();
    InterfaceParts place =
        ui.Group(ScreenPlace(420, 94, 295, 50).Tall(172, 176, 295, 50).Holding(0.5f, 0), "TurnTimer");
    SkeletonAnimation* frame = place.Actor({568, 119}, "actors/turn_timer");
    timer->timerAnimation = frame;

    InterfaceParts onFrame = OnBone(frame, "frame");
    timer->turnTimerProgressBar = onFrame.Bar({-126, -16, 252, 32}, "amber");
    timer->turnTimerLabel = onFrame.Text({150, 10}, 31, "", {.anchor = TextAnchor::MiddleLeft});
    InterfaceParts onClock = OnBone(frame, "clock");
    timer->clockAnimation = onClock.Actor({0, 0}, "actors/turn_clock");
    timer->clockAnimation->defaultAnimation = "tick";
    int32_t order = frame->sortingOrder;
    for (auto* part : frame->Owner()->GetAllInChildren<Renderer>(true))
        part->sortingOrder = order++;
    return ui.Object();
}

void TurnTimer::OnCreate()
{
    timerAnimation->Owner()->SetActive(false); // until the player's turn begins
    clockAnimation->isSelfAdvancing = false;
}

void TurnTimer::OnEnable() { ListenWhileEnabled(Level::OnPlayerChanged, &TurnTimer::Level_OnPlayerChanged); }

void TurnTimer::SetFill(float value, bool immediately) { turnTimerProgressBar->SetFillAmount(value, immediately); }

void TurnTimer::ShowTimeLeft(float seconds, bool isShort)
{
    turnTimerLabel->SetText(std::to_string(static_cast<int32_t>(std::ceil(std::max(0.0f, seconds)))));
    clockAnimation->isSelfAdvancing = isShort;
}

void TurnTimer::Level_OnPlayerChanged(int32_t)
{
    Level* level = LevelsManager::Instance()->CurrentLevel();
    const auto* duel = level ? level->As<LevelMultiplayer>() : nullptr;
    if (!duel || level->IsLevelFinished())
    {
        Disappear();
        return;
    }
    const Character* own = duel->LocalPlayerCharacter();
    const bool isOver = !level->IsMainBattleFinished() && duel->EnemyCharacter()->Health() <= 0;
    const MultiplayerManager* online = MultiplayerManager::Instance();
    if (level->ActiveCharacter() == own && own->Health() > 0 && !isOver)
        Appear(level->IsMainBattleFinished() ? online->FinishHimTimerDuration() : online->TurnTimerDuration());
    else
        Disappear();
}

void TurnTimer::Appear(float seconds)
{
    ShowTimeLeft(seconds, false);
    timerAnimation->Owner()->SetActive(true);
    SetFill(1, true);
    timerAnimation->State().SetAnimation(0, "appear", false);
    timerAnimation->State().AddAnimation(0, "idle", true);
}

void TurnTimer::Disappear()
{
    const Animation* shown =
        timerAnimation->Owner()->IsActiveSelf() ? timerAnimation->State().CurrentAnimation(0) : nullptr;
    if (shown && shown->name != "disappear")
        timerAnimation->State().SetAnimation(0, "disappear", false);
}
