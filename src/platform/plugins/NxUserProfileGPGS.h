#pragma once

#include "engine/Reflect.h"

#include <string>

struct NxNativeUserProfile
{
    std::string id, name, displayName, title, iconImageUri, hiResImageUri;

    std::string ToString() const;

    REFLECT(NxNativeUserProfile, id, name, displayName, title, iconImageUri, hiResImageUri)
};

// A player of the service. Pictures aren't loaded, and nobody is known to be a friend.
struct NxUserProfileGPGS
{
    std::string id, userName, avatarUrl;

    void CopyFields(const NxNativeUserProfile& profile);
};
