#pragma once

#include "core/GUITimer.h"
#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "engine/Event.h"
#include "platform/publisher/PublisherPages.h"

#include <optional>

enum class CharacterNameType : int32_t;
class ShopItemCharacter;

ENUM(GiftType, Chest = 1, Viveze = 2, Coins = 3, Gems = 4)

// The gift of a day.
struct GiftInfo
{
    GiftType type{};
    int32_t coinsValue = 0; // of coins or gems
    int32_t coinsType = 0;  // 1 to 4: how large it looks and sounds
    std::string spriteName;
    CharacterNameType giftCharacter{};

    int32_t CoinsValue() const; // as it is credited

    REFLECT_IN_SOURCE(GiftInfo)
};

// A chain of days.
struct GiftInfoArray
{
    std::vector<GiftInfo> giftInfos;
    std::vector<GiftInfo> defaultGiftInfos; // instead of a character who is owned, and in all later rounds

    REFLECT_IN_SOURCE(GiftInfoArray)
};

struct GiftsList
{
    std::vector<GiftInfoArray> infoList;

    REFLECT_IN_SOURCE(GiftsList)
};

// Who is given for inviting friends. Weights: how often an invitation is for this one.
struct GiftInviteCharacter
{
    CharacterNameType inviteCharacter{};
    std::string inviteCharacterSpriteName;
    int32_t invitesNeededCount = 0;
    float inviteWeight = 0;
    bool isForcedShowed = false;
    float forcedWeight = 0;

    REFLECT_IN_SOURCE(GiftInviteCharacter)
};

// Who is given for following the game's pages.
struct GiftSubscribeCharacter
{
    CharacterNameType subscribeCharacter{};
    std::vector<SubscribeLink> subscribeLinks; // one a day, in turn
    std::string subscribeCharacterSpriteName;

    REFLECT_IN_SOURCE(GiftSubscribeCharacter)
};

struct GiftInviteGems
{
    int32_t gemsCount = 0, invitesNeededCount = 0;

    REFLECT_IN_SOURCE(GiftInviteGems)
};

struct GiftSubscribeGems
{
    int32_t gemsCount = 0;
    std::string link;

    REFLECT_IN_SOURCE(GiftSubscribeGems)
};

struct LockedByTimerCharacter
{
    CharacterNameType lockedCharacter{};
    std::string dateWhenUnlocked; // "2027-01-15": from midnight on

    REFLECT_IN_SOURCE(LockedByTimerCharacter)
};

struct MisteryBoxReward
{
    bool isCoinsReward = false;
    int32_t reward = 0;

    REFLECT_IN_SOURCE(MisteryBoxReward)
};

// What is given: one gift a day, characters for deeds and dates, and what mystery boxes hold.
class GiftManager : public SingletonComponent<GiftManager>
{
public:
    static inline Event<int64_t> OnTimeForGiftChanged; // ticks left, each second
    static inline Event<> OnGiftAvailable, OnInviteCharacterOpen, OnGiftGemsOpen;
    static inline Event<ShopItemCharacter*> OnSpecialGiftCharacterOpen;

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;
    void OnApplicationPause(bool isPaused) override;

    // The gift of the day
    bool IsGiftAvailable() const;
    int64_t TimeNeed() const; // ticks until the next one
    void BeginDailyGifts(); // with the first chest of all
    int64_t DateNextGift() const;
    int64_t DateLastGift() const;
    void SetDateLastGift(int64_t date);
    int32_t NumberGift() const { return numberGift; } // so many were opened
    GiftInfoArray CurrentGiftInfoArray() const;
    int32_t CurrentDay() const;                         // in its chain, from 0
    std::optional<GiftInfo> GiftOfDay(int32_t day) const; // as the player gets it
    // Pays the present day's gift, `counter` times over, and opens the next day once this one's time had come. A chest
    // then waits in RouletteManager, a character is selected. None if there is nothing to give.
    std::optional<GiftInfo> TakeGift(int32_t counter);
    void GiftOpen(Action<> callback = nullptr); // the second half of it
    bool IsCountdownActive() const { return isCountdownActive; }
    void SetIsCountdownActive(bool value);

    // Three more a day, for a video each
    int64_t DateLastSuperGift() const;
    void SetDateLastSuperGift(int64_t date);

    // Characters and gems for deeds
    void OpenSpecialGiftCharacter(ShopItemCharacter* character);
    void ShowSpecialGiftCharacter(ShopItemCharacter* character); // the second half of it: the menu celebrates
    CharacterNameType LastOpenedSpecialGiftCharacter{}; // until the menu has shown it
    void OpenGiftGems(int32_t gemsCount);
    static constexpr int32_t GiftAdsGems = 5; // for each video in the bank
    CharacterNameType VideoGiftCharacter() const { return videoGiftCharacter; }
    CharacterNameType MultiplayerGiftCharacter() const { return multiplayerGiftCharacter; }
    CharacterNameType TournamentGiftCharacter() const { return tournamentGiftCharacter; }
    int32_t VideosForGiftCharacter() const { return videosForGiftCharacter; }
    int32_t MultiplayerWinsForGiftCharacter() const { return multiplayerWinsForGiftCharacter; }
    int32_t LegendaryTournamenWinsForGiftCharacter() const { return legendaryTournamenWinsForGiftCharacter; }
    std::vector<GiftInviteCharacter> InviteGiftCharacters() const; // whose time has come
    const std::vector<GiftSubscribeCharacter>& SubscribeGiftCharacters() const { return subscribeGiftCharacters; }
    const ::GiftInviteGems& GiftInviteGems() const { return giftInviteGems; }
    const ::GiftSubscribeGems& GiftSubscribeGems() const { return giftSubscribeGems; }

    // Characters locked until a date; the menu shows one at a time
    const std::vector<LockedByTimerCharacter>& LockedByTimerCharacters() const { return lockedByTimerCharacters; }
    const LockedByTimerCharacter& CurrentLockedCharacter() const { return currentLockedCharacter; }
    void SetCurrentLockedCharacter(const LockedByTimerCharacter& character);
    std::string TimerInfo() const; // "02d : 11h : 30m"
    bool IsUnlocked() const { return IsCharacterLockTimeEnded(); }
    bool IsCharacterLockTimeEnded() const;
    bool IsLockedByTimerCharacterAvaliable() const { return IsCharacterLockTimeEnded(); }

    // A mystery box: drawn as its video ends, shown in a pause, then paid once. If nobody gets to see it, the end of
    // the match pays, or else the next start.
    struct MisteryBoxAward
    {
        bool isCoinsReward = false;
        int32_t amount = 0; // as it is credited
        bool isOriginalMisteryBox = false; // from the field; it may be followed by a second one for a video

        REFLECT(MisteryBoxAward, isCoinsReward, amount, isOriginalMisteryBox)
    };
    void GenerateMisteryBoxAward(bool isOriginalMisteryBox);
    void ShowMisteryBoxAward();
    std::optional<MisteryBoxAward> WaitingMisteryBoxAward() const;
    void ClaimMisteryBoxAward();

private:
    void Timer_OnTimerChanged(int32_t seconds);
    void CustomGUI_OnDebugGUI();
    void PayGift(const GiftInfo& gift, int32_t counter);
    MisteryBoxReward DrawMisteryBoxReward() const;
    ShopItemCharacter* LockedItem() const;
    int64_t LockTicksLeft() const;
    void UpdateLock();

    GiftsList giftsList;
    CharacterNameType videoGiftCharacter{}, multiplayerGiftCharacter{}, tournamentGiftCharacter{};
    int32_t videosForGiftCharacter = 15, multiplayerWinsForGiftCharacter = 10;
    int32_t legendaryTournamenWinsForGiftCharacter = 1;
    std::vector<GiftInviteCharacter> inviteGiftCharacters;
    std::vector<GiftSubscribeCharacter> subscribeGiftCharacters;
    std::vector<LockedByTimerCharacter> lockedByTimerCharacters;
    ::GiftInviteGems giftInviteGems;
    ::GiftSubscribeGems giftSubscribeGems;
    std::vector<MisteryBoxReward> firstRewards; // of the first boxes, in order
    float gemsRewardChanse = 0; // of later ones; else coins
    int32_t gemsReward = 0, coinsReward = 0;

    int32_t numberGift = 0, numberStruct = 0; // gifts opened, and the present chain
    bool isCountdownActive = false;
    float timeSinceTick = 0;
    GUITimer timer; // until the date of the locked character
    LockedByTimerCharacter currentLockedCharacter;

    REFLECT_IN_SOURCE(GiftManager)
};
