#pragma once

#include "core/ScriptableSingleton.h"

ENUM(SubscribeType, None = 0, Instagram = 1, Facebook = 2, Twitter = 3, Youtube = 4, Vk = 5)

// A page on a social network.
struct SubscribeLink
{
    SubscribeType type{};
    std::string id; // its address

    std::string_view Picture() const; // a region of the interface's atlas

    REFLECT(SubscribeLink, type, id)
};

// Addresses of the publisher's pages. Whatever leads to an empty one isn't shown.
class PublisherPages : public ScriptableSingleton<PublisherPages>
{
public:
    std::string termsLink, moreGamesLink;
    std::string storeLink; // to the page of an app in its store; the app's identifier follows
    std::string facebookLink, twitterLink, instagramLink, youtubeLink;

    std::vector<SubscribeLink> SocialLinks() const; // those that have an address

    REFLECT(PublisherPages, termsLink, moreGamesLink, storeLink, facebookLink, twitterLink, instagramLink, youtubeLink)
};
