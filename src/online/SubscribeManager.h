#pragma once

#include "core/SingletonComponent.h"
#include "progression/GiftManager.h"

class ShopItemCharacter;

// Rewards for following the game's pages: gems at once, or a fighter when the player comes back from the page.
class SubscribeManager : public SingletonComponent<SubscribeManager>
{
public:
    static inline Event<> OnSubscribeForGems;

    void OnFirstFrame() override { OnApplicationFocus(true); } // the window got its focus before this manager existed
    void OnApplicationFocus(bool hasFocus) override;

    void SetSubscribeCharacter(ShopItemCharacter* character); // offers this fighter, or a random one if he has no page
    const GiftSubscribeCharacter& CurrentSubscribeCharacter() const { return currentSubscribeCharacter; }
    SubscribeLink LinkOfToday() const; // today's page for the offered fighter; empty: he has none
    void GetSubscribe(); // opens that page
    void SubscribeForGem();

private:
    GiftSubscribeCharacter currentSubscribeCharacter;

    REFLECT_IN_SOURCE(SubscribeManager)
};
