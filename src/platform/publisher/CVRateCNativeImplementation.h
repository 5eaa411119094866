#pragma once

#include "platform/publisher/RateManager.h"

// The game's own rating popup, for a native rate module that doesn't show one itself.
namespace CVRateCNativeImplementation
{
inline void InitRatePopup() {}
// May be called on any thread. cancelCallback is never called.
void ShowRatePopupBehaviourCallback(RateManagerDeleagate::Behaviour rateCallback,
                                    RateManagerDeleagate::Behaviour cancelCallback);
} // namespace CVRateCNativeImplementation
