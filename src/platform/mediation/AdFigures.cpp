/*
 * Waits in a routine until the request is done, then hands the downloaded text to the callback or
 * logs the error, never both.
 */
#include "platform/mediation/AdFigures.h"

#include "core/CustomDebug.h"
#include "engine/Component.h"
#include "engine/WebRequest.h"

Routine DownloadAdFigures(Component&, std::string link, std::function<void(const std::string&)> take)
{
    const auto request = std::make_shared<WebRequest>(link);
    co_await Until{[request] { return request->IsDone(); }};
    if (request->Error().empty())
        take(request->Body());
    else
        CustomDebug::Log("Fail to download ad priority with error " + request->Error());
}
