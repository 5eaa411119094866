#pragma once

#include "platform/publisher/RateManager.h"

// The game's own popup, for a native rate module that leaves the question to it.
namespace CVRateCNativeImplementation
{
inline void InitRatePopup() {}
// From the module, on any of its threads. Whoever doesn't want to rate the game only closes the popup.
void ShowRatePopupBehaviourCallback(RateManagerDeleagate::Behaviour rateCallback,
                                    RateManagerDeleagate::Behaviour cancelCallback);
} // namespace CVRateCNativeImplementation
