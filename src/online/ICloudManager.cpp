#include "online/ICloudManager.h"

#include "online/ICloudLoaderPopup.h"
#include "online/StoreWarningPopup.h"
#include "platform/publisher/CorvaneUtils.h"
#include "progression/StatisticsManager.h"
#include "ui/GUIPopupManager.h"

void ICloudManager::OnEnable()
{
    ListenWhileEnabled(StoreWarningPopup::OnStoreProgressResumed,
                       &ICloudManager::StoreWarningPopup_OnStoreProgressResumed);
    ListenWhileEnabled(ICloudLoaderPopup::OnRestoreProgressAgreed,
                       &ICloudManager::ICloudLoaderPopup_OnRestoreProgressAgreed);
}

void ICloudManager::StoreWarningPopup_OnStoreProgressResumed()
{
    isSavingDataAvailable = true;
    if (StatisticsManager::Instance()->ICloudStore() == ICLoudSaveType::Needed)
        StatisticsManager::Instance()->SetICloudStore(ICLoudSaveType::NeededAndRestored);
}

void ICloudManager::ICloudLoaderPopup_OnRestoreProgressAgreed() { ReadProgressFromICloud(true); }

void ICloudManager::ReadProgressFromICloud(bool)
{
    if (isSavingDataAvailable)
        OpenLoginCenter(PopupType::GameCenterLogin);
}

void ICloudManager::OpenLoginCenter(PopupType question)
{
    GUIPopupManager::Instance()->ShowPopup(CorvaneUtils::isNetworkAvailable() ? question : PopupType::NoInternet, true,
                                           nullptr, true);
}
