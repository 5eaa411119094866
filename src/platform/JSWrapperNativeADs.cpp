/*
 * Requests the ads that the game draws and keeps one NativeADSet for each unit. Names wait in
 * mPendingNativeADs until a single routine takes them out between matches. For each load, the
 * platform's begin message empties the set and makes it the target of the describing messages, and
 * the end message calls DownloadImages on it. An error puts the name back in the queue.
 */
#include "platform/JSWrapper.h"

#include "core/CustomDebug.h"
#include "duel/LevelsManager.h"
#include "platform/SimulatedPlatform.h"
#include "platform/native_ads/NativeADSet.h"

void JSWrapper::CreateNativeADs()
{
    if (!Game2Native("native").empty())
        AskForNativeAD("native");
}

// A name that is already waiting isn't added again. A running routine will reach the new name by
// itself, and starting a second one would break the interval between requests.
void JSWrapper::AskForNativeAD(const std::string& inGameID)
{
    if (std::find(mPendingNativeADs.begin(), mPendingNativeADs.end(), inGameID) == mPendingNativeADs.end())
        mPendingNativeADs.push_back(inGameID);
    if (!nativeADRequests.IsRunning())
        nativeADRequests = RequestNativeADs();
}

static bool IsInMatch()
{
    const LevelsManager* levels = LevelsManager::InstanceIfExist();
    return levels && levels->CurrentLevel();
}

Routine JSWrapper::RequestNativeADs()
{
    constexpr float interval = 3; // seconds
    // A match ends the routine, but the remaining names stay queued until the next AskForNativeAD
    // outside a match starts it again.
    while (!mPendingNativeADs.empty() && !IsInMatch())
    {
        const std::string inGameID = mPendingNativeADs.front();
        mPendingNativeADs.pop_front();
        CreateNativeAD(inGameID);
        // Waits after the last request too: a name added one second later is requested two seconds
        // after that, not at once.
        co_await Seconds(interval);
    }
}

void JSWrapper::CreateNativeAD(const std::string& inGameID)
{
    const std::string unitID = Game2Native(inGameID);
    if (unitID.empty())
    {
        CustomDebug::Log("Native unit is not configured!");
        return;
    }
    // A set is reused for further requests. Two names with the same unit share it, and it keeps
    // the name that came first.
    if (!NativeADSetFromUnitID(unitID))
    {
        auto* set = SceneObject::Create("NativeADSet", GetTransform())->Add<NativeADSet>();
        set->UnitID = unitID;
        set->AdInGameID = inGameID;
        mNativeADSets.push_back(set);
    }
    Sdk().CreateNativeAD(unitID);
}

static NativeADSet* FindSet(const std::vector<Ref<NativeADSet>>& sets, std::string NativeADSet::* id,
                            const std::string& value)
{
    for (NativeADSet* set : sets)
        if (set->*id == value)
            return set;
    return nullptr;
}

NativeADSet* JSWrapper::NativeADSetFromInGameID(const std::string& inGameID) const
{
    return FindSet(mNativeADSets, &NativeADSet::AdInGameID, inGameID);
}

NativeADSet* JSWrapper::NativeADSetFromUnitID(const std::string& unitID) const
{
    return FindSet(mNativeADSets, &NativeADSet::UnitID, unitID);
}

void JSWrapper::RemoveNativeADSetByInGameID(const std::string& inGameID)
{
    NativeADSet* set = NativeADSetFromInGameID(inGameID);
    if (!set)
        return;
    // Removed from the list first, so that no lookup can return a set that is being destroyed.
    std::erase(mNativeADSets, set);
    set->Owner()->Destroy(); // and its ads, which are its children
}

void JSWrapper::OnNativeADFinished(const std::string& inGameId)
{
    // A copy, since a listener may add or remove listeners during the call.
    for (INativeADLoadedListener* listener : std::vector(mNativeADListeners))
        if (listener)
            listener->OnNativeADLoaded(inGameId);
}

// The ad must be below a NativeADSet, which supplies the unit's id.
void JSWrapper::ReportNativeADShowCall(const NativeAD* ad)
{
    Sdk().ReportNativeADShow(ad->Owner()->GetInParents<NativeADSet>()->UnitID, ad->Data.adId);
}

void JSWrapper::ReportNativeADClickCall(const NativeAD* ad)
{
    const auto* set = ad->Owner()->GetInParents<NativeADSet>();
    Sdk().ReportNativeADClick(set->UnitID, ad->Data.adId);
    AskForNativeAD(set->AdInGameID); // so that the platform can send another ad
}

void JSWrapper::OnNativeADLoadBegin(const std::string& unitID)
{
    CustomDebug::Log("OnNativeADLoadBegin");
    // For an unknown unit the target becomes null, so the descriptions that follow are dropped
    // rather than added to the previous set.
    mDefineNativeADSetTarget = NativeADSetFromUnitID(unitID);
    if (mDefineNativeADSetTarget)
        mDefineNativeADSetTarget->Clear();
}

void JSWrapper::OnNativeADLoadEnd(const std::string& unitID)
{
    CustomDebug::Log("OnNativeADLoadEnd");
    if (NativeADSet* set = NativeADSetFromUnitID(unitID))
        set->DownloadImages();
}

void JSWrapper::OnNativeADLoadError(const std::string& unitID)
{
    const NativeADSet* set = NativeADSetFromUnitID(unitID);
    if (!set)
        CustomDebug::Log("OnNativeADLoadError, no set for: " + unitID + " is found!");
    else
        AskForNativeAD(set->AdInGameID);
}
