#pragma once

#include "core/SingletonComponent.h"

class ShopItemCharacter;

// Rewards for inviting friends. There are none yet.
class InviteManager : public SingletonComponent<InviteManager>
{
public:
    void SetInviteCharacter(ShopItemCharacter*) {}

private:
    REFLECT(InviteManager)
};
