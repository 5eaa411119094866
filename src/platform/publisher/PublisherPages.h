#pragma once

#include "core/ScriptableSingleton.h"

ENUM(SubscribeType, None = 0, Instagram = 1, Facebook = 2, Twitter = 3, Youtube = 4, Vk = 5)

// A page on a social network.
struct SubscribeLink
{
    SubscribeType type{};
    std::string id; // its address

    std::string_view Picture() const; // name of the icon in the interface's atlas

    REFLECT(SubscribeLink, type, id)
};

// Addresses of the publisher's pages. The menu and the settings have no button for an empty address.
class PublisherPages : public ScriptableSingleton<PublisherPages>
{
public:
    std::string termsLink, moreGamesLink;
    std::string storeLink; // address of an app's page in the store, without the app's identifier at the end
    std::string facebookLink, twitterLink, instagramLink, youtubeLink;

    std::vector<SubscribeLink> SocialLinks() const; // those that have an address

    REFLECT(PublisherPages, termsLink, moreGamesLink, storeLink, facebookLink, twitterLink, instagramLink, youtubeLink)
};
