#include "platform/telemetry/CnativeKestromImplementation.h"

void CnativeKestromImplementation::TransmissionSuccessCallback(const char* receivedData, int32_t sizeOfReceivedData,
                                                               const std::string& requestTransmitted)
{
    const std::string received(sizeOfReceivedData > 0 && receivedData ? receivedData : "",
                               static_cast<size_t>(receivedData ? std::max(sizeOfReceivedData, 0) : 0));
    if (onSuccess)
        events.AddEvent([=, callback = onSuccess] { callback(received, requestTransmitted); });
}

void CnativeKestromImplementation::TransmissionFailureCallback(int32_t errorCode, const std::string& requestTransmitted)
{
    if (onFailure)
        events.AddEvent([=, callback = onFailure] { callback(errorCode, requestTransmitted); });
}
