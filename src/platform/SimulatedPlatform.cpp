#include "platform/SimulatedPlatform.h"

#include "core/CustomDebug.h"
#include "core/CustomPlayerPrefs.h"
#include "core/GameObjectExtension.h"
#include "core/LocalisationManager.h"
#include "core/Scheduler.h"
#include "engine/FrameLoop.h"
#include "engine/Table.h"
#include "engine/Template.h"
#include "engine/WebPage.h"
#include "engine/Window.h"
#include "platform/JSWrapper.h"
#include "platform/RewardVideoPanel.h"
#include "platform/plugins/NxSharingManager.h"
#include "screens/Banner.h"
#include "ui/GUIScreenManager.h"
#include "ui/InterfaceParts.h"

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

void SimulatedPlatform::CreateNativeAD(const std::string& unitID)
{
    if (nativeADPictures.empty())
        return Reply("OnNativeADLoadError", unitID);
    Reply("OnNativeADLoadBegin", unitID);
    for (const NativeADData& ad : nativeADs)
    {
        const auto define = [this](const char* field, const std::string& payload) {
            Reply(std::string("OnDefineNativeAD") + field, payload);
        };
        define("Begin", "");
        define("ID", ad.adId);
        define("Title", LocalisationManager::GetTextByKey(ad.title));
        define("Desc", LocalisationManager::GetTextByKey(ad.desc));
        define("Icon", nativeADPictures + ad.icon);
        define("Logo", nativeADPictures + ad.logoUrl);
        for (const std::string& picture : ad.imgUrlList)
            define("ImageURL", nativeADPictures + picture);
        define("BtnText", ad.clickBtnTxt);
        define("CreativeType", std::to_string(ad.creativeType));
        define("InteractionType", std::to_string(ad.interactionType));
        define("End", "");
    }
    Reply("OnNativeADLoadEnd", unitID);
}

void SimulatedPlatform::OpenURL(const std::string& address)
{
    // The simulated store's own pages, which don't exist.
    constexpr std::string_view ownPages = "https://overarm.example/";
    if (address.starts_with(ownPages))
        Say(storePage, "ui.store.page");
    else if (Window::IsOnDesktop())
        WebPage::Open(address);
    else
        CustomDebug::Log("There is no desktop to open this on: " + address);
}

void SimulatedPlatform::Share()
{
    Scheduler::Instance()->CallMethodWithDelay(this, {[] { NxSharingManager::ShareServiceComplete(""); }}, 0);
}

void SimulatedPlatform::Say(Ref<Banner>& banner, const std::string& words)
{
    constexpr float timeToRead = 2.5f; // seconds
    constexpr float nearest = -250; // in front of every screen
    constexpr ScreenPlace place = ScreenPlace(368, 545, 400, 68).Tall(120, 1040, 400, 68).Holding(0.5f, 1);
    if (!banner)
    {
        InterfaceParts ui("WordOfTheStore");
        Banner::AddTo(ui, "Words", place);
        GameObjectExtension::SetSortingLayerRecursively(ui.Object(), SortingLayer::Overlayer);
        SceneObject* said = InstantiateOnce(ui.Object(), GUIScreenManager::Instance()->GetTransform());
        said->SetLocalPosition({0, 0, nearest});
        banner = said->GetInChildren<Banner>();
    }
    banner->Show(words, PartColour::Violet, timeToRead);
}

// A player who quickly touches the settings' back arrow twice also hits the menu's arrow, which leaves the game. So
// leaving must be confirmed.
bool SimulatedPlatform::IsLeavingMeant()
{
    if (leaveQuestion && leaveQuestion->IsShown())
        return true;
    Say(leaveQuestion, "ui.menu.leave");
    return false;
}

void SimulatedPlatform::ExecuteCmd(PlatformCommand command)
{
    if (command != PlatformCommand::Leave || !IsLeavingMeant())
        return;
    CustomPlayerPrefs::SaveNow();
    FrameLoop::Quit();
}

void SimulatedPlatform::Reply(const std::string& message, const std::string& payload)
{
    const auto deliver = [=] { JSWrapper::inst()->ReceiveMessage(message, payload); };
    Scheduler::Instance()->CallMethodWithDelay(this, deliver, 0);
}
