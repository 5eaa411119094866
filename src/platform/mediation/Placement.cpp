#include "platform/mediation/Placement.h"

#include "platform/mediation/Configurator.h"
#include "platform/mediation/Reflection.h"

#include <set>

namespace Cv::Ads
{
// The state that follows each event. Events that aren't listed don't change the state.
static const std::map<PlacementEvent, PlacementState> nextStates{
    {PlacementEvent::Loaded, PlacementState::Ready}, {PlacementEvent::Failed, PlacementState::None},
    {PlacementEvent::Expired, PlacementState::None}, {PlacementEvent::Shown, PlacementState::Showing},
    {PlacementEvent::Closed, PlacementState::None},  {PlacementEvent::FailedToPlay, PlacementState::None}};

static std::string EventName(const std::string& kind, PlacementEvent event)
{
    return "On" + kind + std::string(EnumName(event));
}

Placement::Placement(std::string kind, std::string adUnitId, const std::vector<PlacementEvent>& events)
    : adUnitId(std::move(adUnitId)), kind(std::move(kind)), events(events)
{
    static std::set<std::string> loadedPlugins; // each ad unit's plug-ins are loaded once
    if (loadedPlugins.insert(this->kind + this->adUnitId).second)
        Reflection::Invoke(Configurator::mediation, "Load" + this->kind + "Plugins", this->adUnitId);

    for (const PlacementEvent event : events)
    {
        const std::function<void(std::string, int32_t)> hear = [self = Ref(this), event](const std::string& currency,
                                                                                         int32_t amount) {
            if (self)
                self->Hear(event, currency, amount);
        };
        Reflection::AddEventHandler(Configurator::mediation, EventName(this->kind, event), this->adUnitId,
                                    NxAndroidJavaCallback::ProxyCallback(hear));
    }
}

Placement::~Placement()
{
    for (const PlacementEvent event : events)
        Reflection::RemoveEventHandler(Configurator::mediation, EventName(kind, event), adUnitId);
}

void Placement::Hear(PlacementEvent event, const std::string& currency, int32_t amount)
{
    if (const auto next = nextStates.find(event); next != nextStates.end())
        state = next->second;
    if (PlacementListener* listener = Listener())
        listener->OnPlacementEvent(*this, event, currency, amount);
}

bool Placement::Preload()
{
    if (IsLoading() || IsReady() || IsShowing())
        return Refuse("Preload", !IsShowing());
    if (TryStep(PlacementState::Loading, &Placement::PreloadImpl))
        return true;
    Debug::Log("Failed to Preload placement");
    return false;
}

bool Placement::Show()
{
    if (IsRequestingShow() || IsShowing())
        return true;
    return IsReady() ? TryStep(PlacementState::RequestingShow, &Placement::ShowImpl) : Refuse("Show", false);
}

bool Placement::TryStep(PlacementState meanwhile, bool (Placement::*step)())
{
    const PlacementState before = std::exchange(state, meanwhile);
    const bool isDone = (this->*step)();
    if (!isDone)
        state = before;
    return isDone;
}

bool Placement::Refuse(std::string_view what, bool answer) const
{
    Debug::Log("Trying to " + std::string(what) + " in a placement in state " + std::string(EnumName(state)));
    return answer;
}
} // namespace Cv::Ads
