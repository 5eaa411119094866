#include "platform/publisher/CVRateCNativeImplementation.h"

#include "meta_ui/RatePopup.h"
#include "platform/publisher/CorvaneManager.h"
#include "ui/GUIPopupManager.h"

void CVRateCNativeImplementation::ShowRatePopupBehaviourCallback(RateManagerDeleagate::Behaviour rateCallback,
                                                                 RateManagerDeleagate::Behaviour)
{
    CorvaneManager::AddCallbackToQueue([rateCallback = std::move(rateCallback)] {
        GUIPopupManager::Instance()->Show<RatePopup>(PopupType::Rate, true)->setRateDelegate(rateCallback);
    });
}
