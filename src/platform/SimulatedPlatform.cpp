#include "platform/SimulatedPlatform.h"

#include "core/CustomPlayerPrefs.h"
#include "core/Scheduler.h"
#include "engine/FrameLoop.h"
#include "engine/Table.h"
#include "platform/JSWrapper.h"
#include "platform/RewardVideoPanel.h"
#include "platform/plugins/NxSharingManager.h"

bool SimulatedPlatform::IsOnline() { return JSWrapper::inst()->Owner()->Get<SimulatedPlatform>()->isOnline; }

void SimulatedPlatform::OnCreate() { TableReader::ReadOwnRecord(Reflected(*this)); }

void SimulatedPlatform::ShowRewardVideo()
{
    if (videoOutcome == VideoOutcome::AtOnce)
    {
        Reply("OnRewardVideoClosed", "1");
        return;
    }
    RewardVideoPanel::Open(videoOutcome == VideoOutcome::Refused, [self = Ref(this)](bool isWatched) {
        if (!self || self->videoOutcome == VideoOutcome::Unanswered)
            return;
        if (self->videoOutcome == VideoOutcome::Refused)
            self->Reply("OnRewardVideoFailed", "");
        else
            self->Reply("OnRewardVideoClosed", isWatched ? "1" : "0");
    });
}

void SimulatedPlatform::CreateNativeAD(const std::string& unitID) { Reply("OnNativeADLoadError", unitID); }

void SimulatedPlatform::Share()
{
    Scheduler::Instance()->CallMethodWithDelay(this, {[] { NxSharingManager::ShareServiceComplete(""); }}, 0);
}

void SimulatedPlatform::ExecuteCmd(PlatformCommand command)
{
    if (command != PlatformCommand::Leave)
        return;
    CustomPlayerPrefs::SaveNow();
    FrameLoop::Quit();
}

void SimulatedPlatform::Reply(const std::string& message, const std::string& payload)
{
    const auto deliver = [=] { JSWrapper::inst()->ReceiveMessage(message, payload); };
    Scheduler::Instance()->CallMethodWithDelay(this, deliver, 0);
}
