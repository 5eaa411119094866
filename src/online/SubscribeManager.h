#pragma once

#include "core/SingletonComponent.h"

class ShopItemCharacter;

// Rewards for following the game's pages. There are none yet.
class SubscribeManager : public SingletonComponent<SubscribeManager>
{
public:
    void SetSubscribeCharacter(ShopItemCharacter*) {}
    void GetSubscribe() {}
    void SubscribeForGem() {}

private:
    REFLECT(SubscribeManager)
};
