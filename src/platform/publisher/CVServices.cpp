#include "platform/publisher/CVServices.h"

#include "platform/JSWrapper.h"
#include "platform/publisher/PublisherPages.h"

static void Open(const std::string& link)
{
    if (!link.empty())
        JSWrapper::inst()->OpenURL(link);
}

void CVServices::ShowMoreGamesWebView() { Open(PublisherPages::Instance()->moreGamesLink); }
void CVServices::ShowTermsPopupWebView() { Open(PublisherPages::Instance()->termsLink); }
