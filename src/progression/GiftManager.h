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

// The gift of one day.
struct GiftInfo
{
    GiftType type{};
    int32_t coinsValue = 0; // coins or gems, depending on type
    int32_t coinsType = 0;  // 1 to 4: selects the effect and the sound, from small to very large
    std::string spriteName;
    CharacterNameType giftCharacter{};

    int32_t CoinsValue() const; // the amount that is credited: coins are doubled

    REFLECT_IN_SOURCE(GiftInfo)
};

// A chain of daily gifts, one for each day.
struct GiftInfoArray
{
    std::vector<GiftInfo> giftInfos;
    // These replace characters that the player already owns, and all gifts from the ninth on.
    std::vector<GiftInfo> defaultGiftInfos;

    REFLECT_IN_SOURCE(GiftInfoArray)
};

struct GiftsList
{
    std::vector<GiftInfoArray> infoList;

    REFLECT_IN_SOURCE(GiftsList)
};

// A character that the player gets for inviting friends, offered at random by inviteWeight. Those with isForcedShowed
// are offered first, once each, by forcedWeight.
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

// A character that the player gets for opening one of subscribeLinks.
struct GiftSubscribeCharacter
{
    CharacterNameType subscribeCharacter{};
    std::vector<SubscribeLink> subscribeLinks; // which one is used depends on the date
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
    std::string dateWhenUnlocked; // "2027-01-15": the start of this day

    REFLECT_IN_SOURCE(LockedByTimerCharacter)
};

struct MisteryBoxReward
{
    bool isCoinsReward = false;
    int32_t reward = 0;

    REFLECT_IN_SOURCE(MisteryBoxReward)
};

// Gives daily gifts, earned characters and gems, and mystery box rewards. Also unlocks characters on certain dates.
class GiftManager : public SingletonComponent<GiftManager>
{
public:
    static inline Event<int64_t> OnTimeForGiftChanged; // the ticks until the next gift
    static inline Event<> OnGiftAvailable, OnInviteCharacterOpen, OnGiftGemsOpen;
    static inline Event<ShopItemCharacter*> OnSpecialGiftCharacterOpen;

    void OnCreate() override;
    void OnEnable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;

    // The gift of the day
    bool IsGiftAvailable() const;
    int64_t TimeNeed() const; // ticks until the next gift
    void BeginDailyGifts(); // called when the player opens the first chest
    int64_t DateNextGift() const;
    int64_t DateLastGift() const;
    void SetDateLastGift(int64_t date);
    int32_t NumberGift() const { return numberGift; } // daily gifts taken so far, without those taken early
    GiftInfoArray CurrentGiftInfoArray() const;
    int32_t CurrentDay() const; // position in the current chain, from 0
    std::optional<GiftInfo> GiftOfDay(int32_t day) const; // none if the chain has no such day
    // Pays the current day's gift; coins and gems are paid `counter` times. If the gift was due, goes on to the next
    // day. Returns none if the day has no gift.
    std::optional<GiftInfo> TakeGift(int32_t counter);
    void GiftOpen(Action<> callback = nullptr); // goes on to the next day if the gift was due; pays nothing
    bool IsCountdownActive() const { return isCountdownActive; }
    void SetIsCountdownActive(bool value);

    // The super gift: three rewards a day, each for a video
    int64_t DateLastSuperGift() const;
    void SetDateLastSuperGift(int64_t date);

    // Characters and gems that the player earns
    void OpenSpecialGiftCharacter(ShopItemCharacter* character);
    void ShowSpecialGiftCharacter(ShopItemCharacter* character); // lets the menu announce the character
    CharacterNameType LastOpenedSpecialGiftCharacter{}; // None once the menu has shown it
    void OpenGiftGems(int32_t gemsCount);
    static constexpr int32_t GiftAdsGems = 5; // for each video watched in the bank
    CharacterNameType VideoGiftCharacter() const { return videoGiftCharacter; }
    CharacterNameType MultiplayerGiftCharacter() const { return multiplayerGiftCharacter; }
    CharacterNameType TournamentGiftCharacter() const { return tournamentGiftCharacter; }
    int32_t VideosForGiftCharacter() const { return videosForGiftCharacter; }
    int32_t MultiplayerWinsForGiftCharacter() const { return multiplayerWinsForGiftCharacter; }
    int32_t LegendaryTournamenWinsForGiftCharacter() const { return legendaryTournamenWinsForGiftCharacter; }
    std::vector<GiftInviteCharacter> InviteGiftCharacters() const; // without those still locked until a date
    const std::vector<GiftSubscribeCharacter>& SubscribeGiftCharacters() const { return subscribeGiftCharacters; }
    const ::GiftInviteGems& GiftInviteGems() const { return giftInviteGems; }
    const ::GiftSubscribeGems& GiftSubscribeGems() const { return giftSubscribeGems; }

    // Characters locked until a date. CurrentLockedCharacter is the one last selected in the menu.
    const std::vector<LockedByTimerCharacter>& LockedByTimerCharacters() const { return lockedByTimerCharacters; }
    const LockedByTimerCharacter& CurrentLockedCharacter() const { return currentLockedCharacter; }
    void SetCurrentLockedCharacter(const LockedByTimerCharacter& character);
    std::string TimerInfo() const; // "02d : 11h : 30m"
    bool IsUnlocked() const { return IsCharacterLockTimeEnded(); }
    bool IsCharacterLockTimeEnded() const;
    bool IsLockedByTimerCharacterAvaliable() const { return IsCharacterLockTimeEnded(); }

    // The reward in a mystery box. It is chosen when the box's video ends, and paid when its popup closes, or at the
    // latest at the next launch.
    struct MisteryBoxAward
    {
        bool isCoinsReward = false;
        int32_t amount = 0; // the amount that is credited
        bool isOriginalMisteryBox = false; // found in the match; a second box is then offered for a video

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
    std::vector<MisteryBoxReward> firstRewards; // of the first mystery boxes, in order
    float gemsRewardChanse = 0; // probability of gems in later boxes, otherwise coins
    int32_t gemsReward = 0, coinsReward = 0;

    // Daily gifts taken so far, without those taken early; index of the current chain.
    int32_t numberGift = 0, numberStruct = 0;
    bool isCountdownActive = false;
    float timeSinceTick = 0;
    GUITimer timer; // runs until currentLockedCharacter is unlocked
    LockedByTimerCharacter currentLockedCharacter;

    REFLECT_IN_SOURCE(GiftManager)
};
