#pragma once

#include "core/SingletonComponent.h"
#include "progression/GiftManager.h"

class ShopItemCharacter;

// Rewards for following the game's pages: gems at once, a fighter when the player comes back from the page.
class SubscribeManager : public SingletonComponent<SubscribeManager>
{
public:
    static inline Event<> OnSubscribeForGems;

    void OnFirstFrame() override { OnApplicationFocus(true); } // the first focus came before this manager
    void OnApplicationFocus(bool hasFocus) override;

    void SetSubscribeCharacter(ShopItemCharacter* character); // the one to offer; any if there is no page for it
    const GiftSubscribeCharacter& CurrentSubscribeCharacter() const { return currentSubscribeCharacter; }
    SubscribeLink LinkOfToday() const; // of its pages; an empty one if it has none
    void GetSubscribe();               // opens that page
    void SubscribeForGem();

private:
    GiftSubscribeCharacter currentSubscribeCharacter;

    REFLECT_IN_SOURCE(SubscribeManager)
};
