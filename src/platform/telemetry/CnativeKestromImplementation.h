#pragma once

#include "engine/Component.h"
#include "platform/publisher/CallbackEvents.h"
#include "platform/telemetry/KestromImplementation.h"

// Where the publisher's native telemetry module would be reached. There is none, so events go nowhere; but its answers
// may come from any thread, and reach the game on the main one.
class CnativeKestromImplementation : public Component, public KestromImplementation
{
public:
    void OnFrame() override { events.TryInvokeEvents(); }

    void SetOnStartCallback(Callback callback) override { onStart = std::move(callback); }
    void SetOnStopCallback(Callback callback) override { onStop = std::move(callback); }
    void SetTransmissionSuccessCallback(TransmissionSuccess callback) override { onSuccess = std::move(callback); }
    void SetTransmissionFailureCallback(TransmissionFailure callback) override { onFailure = std::move(callback); }
    std::string GetAppVersion() const override { return "1.0.0"; }

    // From the module
    static void StartCallback() { events.AddEvent(onStart); }
    static void StopCallback() { events.AddEvent(onStop); }
    static void TransmissionSuccessCallback(const char* receivedData, int32_t sizeOfReceivedData,
                                            const std::string& requestTransmitted);
    static void TransmissionFailureCallback(int32_t errorCode, const std::string& requestTransmitted);

private:
    static inline CallbackEvents events;
    static inline Callback onStart, onStop;
    static inline TransmissionSuccess onSuccess;
    static inline TransmissionFailure onFailure;

    REFLECT(CnativeKestromImplementation)
};
