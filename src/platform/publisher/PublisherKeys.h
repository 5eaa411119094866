#pragma once

#include "core/ScriptableSingleton.h"

// Keys by which services recognise this game. A service without a key isn't used.
struct PublisherKeys : ScriptableSingleton<PublisherKeys>
{
    std::string attributionAppToken;
    std::string consentTokenKey, consentEndpointUrl;

    REFLECT(PublisherKeys, attributionAppToken, consentTokenKey, consentEndpointUrl)
};
