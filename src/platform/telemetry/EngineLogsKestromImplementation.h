#pragma once

#include "engine/Component.h"
#include "platform/publisher/CallbackEvents.h"
#include "platform/telemetry/KestromImplementation.h"

// Telemetry without a service: it takes no event, but starts and stops as a service does.
class EngineLogsKestromImplementation : public Component, public KestromImplementation
{
public:
    void OnFrame() override { events.TryInvokeEvents(); }

    void SetOnStartCallback(Callback callback) override { onStart = std::move(callback); }
    void SetOnStopCallback(Callback callback) override { onStop = std::move(callback); }
    void SetSendSuccessCallback(Callback callback) override { onSent = std::move(callback); }
    void SetSendErrorCallback(Callback callback) override { onSendError = std::move(callback); }
    void SetTransmissionSuccessCallback(TransmissionSuccess callback) override { onSuccess = std::move(callback); }
    void SetTransmissionFailureCallback(TransmissionFailure callback) override { onFailure = std::move(callback); }

    int32_t GetMaxNumberOfEventsPerPackage() const override { return -1; }
    int32_t GetTransmissionInterval() const override { return -1; }
    int32_t GetSerializationInterval() const override { return -1; }
    int32_t PostEvent(const std::string&, const Parameters&) override { return -1; }
    int32_t PostClientInitEvent(bool, const std::string&, const std::string&, const std::string&, const std::string&,
                                const std::string&, const std::string&, const std::string&, const std::string&,
                                const std::string&, const std::string&) override
    {
        return -1;
    }
    int32_t PostConfigurationUpdateEvent(const std::string&, const std::string&) override { return -1; }

    void KestromStart() override { events.AddEvent(onStart); }
    void KestromStop() override { events.AddEvent(onStop); }
    void TransmissionSuccessCallback(const std::string& requestTransmitted)
    {
        if (onSuccess)
            events.AddEvent([=, callback = onSuccess] { callback("_receivedDataString_", requestTransmitted); });
    }
    void TransmissionFailureCallback(int32_t errorCode, const std::string& requestTransmitted)
    {
        if (onFailure)
            events.AddEvent([=, callback = onFailure] { callback(errorCode, requestTransmitted); });
    }

private:
    CallbackEvents events;
    static inline Callback onStart, onStop, onSent, onSendError;
    static inline TransmissionSuccess onSuccess;
    static inline TransmissionFailure onFailure;

    REFLECT(EngineLogsKestromImplementation)
};
