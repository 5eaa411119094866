#pragma once

#include "engine/Reflect.h"

#include <memory>
#include <string>

class Texture;

ENUM(UserState, Online = 0) // the game service doesn't report a player's real state

struct NxNativeUserProfile
{
    std::string id, name, displayName, title, iconImageUri, hiResImageUri;

    std::string ToString() const;

    REFLECT(NxNativeUserProfile, id, name, displayName, title, iconImageUri, hiResImageUri)
};

// A user of the game service. Pictures and friends aren't loaded.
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
