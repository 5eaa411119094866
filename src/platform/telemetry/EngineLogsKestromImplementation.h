/*
 * Lets the telemetry code run where no service is present. The numeric queries and the posting
 * methods ignore their arguments and return -1, so callers get an answer without anything being
 * sent. Starting and stopping still report back, so code that waits for those callbacks goes on.
 */
#pragma once

#include "engine/Component.h"
#include "platform/telemetry/KestromImplementation.h"

// Telemetry without a service: events are dropped, but the callbacks for the start and the stop are called.
class EngineLogsKestromImplementation : public Component, public KestromImplementation
{
public:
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

    // The callback runs before this method returns, so whatever it needs must be ready before the
    // start.
    void KestromStart() override { StartCallback(); }
    void KestromStop() override { StopCallback(); }
    // Hides the base function of the same name and replaces the received data with a fixed text;
    // the transmitted request is passed on unchanged.
    static void TransmissionSuccessCallback(std::string_view, const std::string& requestTransmitted)
    {
        KestromImplementation::TransmissionSuccessCallback("_receivedDataString_", requestTransmitted);
    }

private:
    REFLECT(EngineLogsKestromImplementation)
};
