#pragma once

#include "core/SingletonComponent.h"
#include "engine/Action.h"
#include "progression/GiftManager.h"

#include <map>

class ShopItemCharacter;

// Friends who are told of the game bring characters and gems. One character is offered at a time; each share counts for
// the one that was offered.
class InviteManager : public SingletonComponent<InviteManager>
{
public:
    void OnEnable() override;
    void OnApplicationPause(bool isPaused) override;

    void SetInviteCharacter(ShopItemCharacter* character); // the one to offer; none: by chance and weights
    const GiftInviteCharacter& CurrentInviteCharacter() const { return currentInviteCharacter; }
    std::map<CharacterNameType, int32_t> DifferentInvitesCounters() const; // shares for each of them

    // Ask to share, count it, and give what is then earned. They answer whether it was shared.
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

    GiftInviteCharacter currentInviteCharacter; // without a sprite while nobody is offered
    Action<bool> callbackSharing; // of the share that is going on

    REFLECT_IN_SOURCE(InviteManager)
};
