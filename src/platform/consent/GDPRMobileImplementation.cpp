#include "platform/consent/GDPRMobileImplementation.h"

#include "core/BoolText.h"
#include "core/CustomDebug.h"
#include "platform/consent/GDPR.h"
#include "platform/publisher/CorvaneManager.h"

std::string GDPR::ConsentData::ToString() const
{
    return CustomDebug::Format(
        "<ConsentData> type: {0}, state: {1}, shouldAskConsent: {2}, ConsentIsGiven: {3}, readOnly: {4}",
        {std::string(EnumName(type)), std::string(EnumName(state)), BoolText(shouldAskConsent),
         BoolText(consentIsGiven), BoolText(readOnly)});
}

void GDPRMobileImplementation::ConsentsResponseNativeCallback(GDPR::FetchConsentResult result,
                                                              const MarshaledConsentData* records, int32_t dataLength)
{
    constexpr int32_t mostRecords = 16;
    if (!records || dataLength < 0 || dataLength > mostRecords)
        dataLength = 0;
    std::vector<GDPR::ConsentData> data;
    for (const MarshaledConsentData& record : std::span(records, static_cast<size_t>(dataLength)))
    {
        const GDPR::ConsentData consent{.type = static_cast<GDPR::ConsentType>(record.type),
                                        .state = static_cast<GDPR::ConsentState>(record.state),
                                        .shouldAskConsent = record.shouldAskConsent != 0,
                                        .consentIsGiven = record.consentIsGiven != 0,
                                        .readOnly = record.readOnly != 0};
        if (!EnumName(consent.type).empty() && !EnumName(consent.state).empty())
            data.push_back(consent);
    }
    CorvaneManager::AddCallbackToQueue([result, data] { GDPR::ConsentsResponseListeners(result, data); });
}
