#pragma once

#include "core/ScriptableSingleton.h"

// What services gave this game, so that they know it. In the sources all of it is empty, and then they aren't asked.
struct PublisherKeys : ScriptableSingleton<PublisherKeys>
{
    std::string attributionAppToken;
    std::string consentTokenKey, consentEndpointUrl;

    REFLECT(PublisherKeys, attributionAppToken, consentTokenKey, consentEndpointUrl)
};
