/*
 * Signs the player in on the platform side and keeps a copy of the profile. After a successful
 * sign-in, TakeProfile() fetches the profile as JSON and CopyFields() takes three of its fields.
 * The caller's callback runs last, so it can already read the new name.
 */
#include "platform/plugins/NxLocalUserGPGS.h"

#include "core/Json.h"

#include <memory>

std::string NxNativeUserProfile::ToString() const
{
    return CustomDebug::Format("[NxNativeUserProfile] id = {0}, name = {1}, displayName = {2}, title = {3}, "
                               "iconImageUrl = {4}, hiResImageUrl = {5}",
                               {id, name, displayName, title, iconImageUri, hiResImageUri});
}

void NxUserProfileGPGS::CopyFields(const NxNativeUserProfile& profile)
{
    id = profile.id;
    userName = profile.displayName;
    avatarUrl = profile.iconImageUri;
}

NxLocalUserGPGS& NxLocalUserGPGS::Instance()
{
    static NxLocalUserGPGS instance;
    return instance;
}

void NxLocalUserGPGS::Authenticate(Action<bool> callback)
{
    // std::function needs a target that can be copied. The shared pointer can be, whatever Action
    // itself allows.
    const auto finish = std::make_shared<Action<bool>>(std::move(callback));
    classLocalUser.CallStatic("NxLocalUserGPGSAuthenticate", std::function<void(bool)>([this, finish](bool isSuccess) {
                                  if (isSuccess)
                                      TakeProfile();
                                  (*finish)(isSuccess);
                              }));
}

void NxLocalUserGPGS::TakeProfile()
{
    const auto text = classLocalUser.CallStatic<std::string>("NxLocalUserGPGSGetCurrentPlayerJSON");
    // Text that can't be parsed leaves the old fields in place, and the sign-in still counts as
    // successful.
    if (const auto profile = JsonConvert::DeserializeObject<NxNativeUserProfile>(text))
        CopyFields(*profile);
}
