/*
 * Chooses the icon of a social link and builds the list of links that can be shown.
 */
#include "platform/publisher/PublisherPages.h"

std::string_view SubscribeLink::Picture() const
{
    switch (type)
    {
    case SubscribeType::Instagram: return "ui/symbol-camera";
    case SubscribeType::Facebook: return "ui/symbol-thumb";
    case SubscribeType::Twitter: return "ui/symbol-bird";
    case SubscribeType::Youtube: return "ui/symbol-screen";
    // None and Vk have no icon of their own and get the heart.
    default: return "ui/symbol-heart";
    }
}

std::vector<SubscribeLink> PublisherPages::SocialLinks() const
{
    std::vector<SubscribeLink> links{{SubscribeType::Facebook, facebookLink},
                                     {SubscribeType::Twitter, twitterLink},
                                     {SubscribeType::Instagram, instagramLink},
                                     {SubscribeType::Youtube, youtubeLink}};
    // Removing entries keeps the order of the rest: with only the Twitter and Youtube addresses
    // filled in, the result is those two, Twitter first. The list's size also decides how far down
    // the news button is placed.
    std::erase_if(links, [](const SubscribeLink& link) { return link.id.empty(); });
    return links;
}
