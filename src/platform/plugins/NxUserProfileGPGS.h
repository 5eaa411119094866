#pragma once

#include "engine/Reflect.h"

#include <memory>
#include <string>

class Texture;

ENUM(UserState, Online = 0) // the service tells of no other

struct NxNativeUserProfile
{
    std::string id, name, displayName, title, iconImageUri, hiResImageUri;

    std::string ToString() const;

    REFLECT(NxNativeUserProfile, id, name, displayName, title, iconImageUri, hiResImageUri)
};

// A player of the service. Pictures aren't loaded, and nobody is known to be a friend.
struct NxUserProfileGPGS
{
    NxUserProfileGPGS() = default;
    explicit NxUserProfileGPGS(const NxNativeUserProfile& profile) { CopyFields(profile); }

    void CopyFields(const NxNativeUserProfile& profile);
    bool isFriend() const { return false; }
    UserState state() const { return UserState::Online; }
    std::shared_ptr<Texture> image() const { return nullptr; }

    std::string id, userName, avatarUrl;
};
