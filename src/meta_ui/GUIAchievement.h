#pragma once

#include "progression/MicroachievementsManager.h"

class FlatSlicedSprite;
class FlatSprite;
class FlatTextMesh;
class InterfaceParts;

// A row of the achievements screen: one level of an achievement, in bright colours once it has been reached.
class GUIAchievement : public Component
{
public:
    static constexpr float height = 104; // units

    // `top` is the row's upper edge, in units from the screen's top.
    static GUIAchievement* AddTo(InterfaceParts& list, float top);

    void Init();  // sets the texts
    void Check(); // shows whether the level has been reached
    bool IsReached() const;

    // Template values
    MicroachievementType typeAchievement{};
    int32_t reachedLevelAchievemnt = 0; // the target value of this row's level

private:
    Ref<FlatSlicedSprite> card, dimCard;
    Ref<FlatSprite> iconSprite, lockSprite;
    Ref<FlatTextMesh> nameAchievement, descriptionAchievemen, countReached;
    Ref<SceneObject> countBadge;

    MicroachievementInfo cachedInfo;

    REFLECT(GUIAchievement, typeAchievement, reachedLevelAchievemnt, card, dimCard, iconSprite, lockSprite,
            nameAchievement, descriptionAchievemen, countReached, countBadge)
};
