#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "progression/GiftManager.h"

#include <map>

class ShopItemCharacter;

// The player earns characters and gems by sharing the game with friends. One character is offered at a time.
class InviteManager : public SingletonComponent<InviteManager>
{
public:
    void OnEnable() override;
    void OnApplicationPause(bool isPaused) override;

    void SetInviteCharacter(ShopItemCharacter* character); // null: chooses one at random
    const GiftInviteCharacter& CurrentInviteCharacter() const { return currentInviteCharacter; }
    std::map<CharacterNameType, int32_t> DifferentInvitesCounters() const; // number of shares for each character

    // Let the player share the game, count the share, and give the reward once there are enough shares. The callback
    // gets whether the player has shared.
    void InviteForCharacter(Action<bool> callback);
    void InviteForGems(Action<bool> callback);
    int32_t GemsInvitesCount() const;

private:
    void Share(Action<bool> whenShared);
    void FinishShare(bool isDone);
    void GameManager_OnGameDownload();
    void NxSharingManager_OnShareComplete(int32_t) { FinishShare(true); }
    void NxSharingManager_OnShareDismiss(int32_t) { FinishShare(false); }
    void CountForCharacter(bool isDone);
    void CountForGems(bool isDone);

    GiftInviteCharacter currentInviteCharacter; // no sprite name: no character is offered
    Action<bool> callbackSharing; // set while the player is sharing

    REFLECT_IN_SOURCE(InviteManager)
};
