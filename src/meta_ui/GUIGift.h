#pragma once

#include "progression/GiftManager.h"

class FlatSlicedSprite;
class FlatSprite;
class FlatTextMesh;
class InterfaceParts;
struct ScreenPlace;

ENUM(GiftStateType, Claimed = 1, Today = 2, NextDay = 3, FutureDay = 4) // the look of a day on the gift screen

// A day of the gift screen: its gift, and whether the day is past, today or still to come.
class GUIGift : public Component
{
public:
    static GUIGift* AddTo(InterfaceParts& ui, const ScreenPlace& place, int32_t number); // 0: the first day

    void SetGiftByInfoAndStyle(const GiftInfo& info, GiftStateType style);
    int32_t NumberGift() const { return numberGift; }
    const FlatSprite* IconGift() const { return iconGift; }

    // Shows the gift's picture as large as fits into `room`, with its lower edge at the parent's origin.
    static void ShowPicture(FlatSprite& picture, const GiftInfo& info, Vector2 room);

private:
    // Template values
    int32_t numberGift = 0;
    Ref<FlatSlicedSprite> pastCard, todayCard, futureCard;
    Ref<FlatSprite> iconGift;
    Ref<FlatTextMesh> dayLabel, priceLabel, todayLabel;
    Ref<SceneObject> rootCheck, rootToday;

    REFLECT(GUIGift, numberGift, pastCard, todayCard, futureCard, iconGift, dayLabel, priceLabel, todayLabel, rootCheck,
            rootToday)
};
