#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Routine.h"
#include "progression/MicroachievementsManager.h"
#include "ui/ScreenAnchor.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;
namespace KestromIds
{
struct Placement;
}

// A card that comes from the nearer edge for each small goal that was reached, one after the other, pays its award and
// leaves again. A screen adds one in front of its other parts:
//     screen->achievements = AchievementBanner::AddTo(ui, KestromIds::Placement::END_GAME);
class AchievementBanner : public Component
{
public:
    Event<bool> OnRewardReceived; // whether in coins; an award of both tells of each

    static AchievementBanner* AddTo(InterfaceParts& ui, const KestromIds::Placement& placement,
                                    const ScreenPlace& place = {386, 552, 365, 76});

    void OnEnable() override;

    void SetPlacement(const KestromIds::Placement& value) { placement = &value; } // for reports
    float ShownShare() const; // 1 when it is wholly there, for what stands in its place
    void SetIsHeldBack(bool value); // later ones wait, while a chest is being opened, say

private:
    void OnReachedAchievement(const MicroachievementsManager::Queue&) { ShowNext(); }
    void ShowNext(); // unless it is busy
    Routine ShowAll();
    Routine Move(float from, float to); // shares of its height
    void Describe(const MicroachievementInfo& info);

    // Template values
    Ref<SceneObject> card, award;
    Ref<FlatSprite> icon;
    Ref<FlatTextMesh> name, coins;
    const KestromIds::Placement* placement = nullptr;
    bool isAbove = false; // in the view's upper half

    bool isHeldBack = false;
    Routine showing;

    REFLECT(AchievementBanner, card, award, icon, name, coins, placement, isAbove)
};
