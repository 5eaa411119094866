/*
 * Declares the single object for the player, whose sign-in state and age flag are asked of the
 * platform at each call, while the profile fields are a stored copy.
 */
#pragma once

#include "engine/Action.h"
#include "platform/native/NativeClass.h"
#include "platform/plugins/NxUserProfileGPGS.h"

// The player on this device.
class NxLocalUserGPGS : public NxUserProfileGPGS
{
public:
    static NxLocalUserGPGS& Instance();

    bool authenticated() const { return classLocalUser.CallStatic<bool>("NxLocalUserGPGSIsAuthenticated"); }
    bool underage() const { return classLocalUser.CallStatic<bool>("NxLocalUserGPGSIsUnderage"); }
    void Authenticate(Action<bool> callback);

private:
    void TakeProfile();

    const NativeClass classLocalUser{"com.sorrelkit.NxSocialGPGS.NxLocalUserGPGS"};
};
