#pragma once

#include "engine/Component.h"
#include "platform/telemetry/KestromImplementation.h"

// The publisher's native telemetry module. It takes an event as JSON.
class CnativeKestromImplementation : public Component, public KestromImplementation
{
public:
    std::string GetAppVersion() const override { return "1.0.0"; }
    int32_t PostEvent(const std::string& eventType, const Parameters& eventParameters) override;
    void SetGlobalParameters(const Parameters& parameters) override;

private:
    REFLECT(CnativeKestromImplementation)
};
