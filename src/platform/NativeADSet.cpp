/*
 * Builds the ads of one unit from messages that each carry a single value. A begin message creates
 * a child object and makes it the target, the next ones fill in its data, and an end message lets
 * go of it. FinishADs then marks the ads and has JSWrapper tell the listeners.
 */
#include "platform/NativeADSet.h"

#include "core/CustomDebug.h"
#include "engine/SceneObject.h"
#include "platform/JSWrapper.h"
#include "platform/PlatformTexts.h"

#include <map>

void NativeADSet::Clear()
{
    // An ad may already be gone. The target is reset below as well, so that a late value isn't
    // written to a destroyed ad.
    for (const Ref<NativeAD>& ad : nativeADs)
        if (ad)
            ad->Owner()->Destroy();
    nativeADs.clear();
    mDefineNativeADTarget = nullptr;
}

void NativeADSet::Define(std::string_view message, const std::string& payload)
{
    // These tables lead from a message's name to the field it fills. Texts are stored as they
    // come, while addresses are unescaped first.
    static const std::map<std::string_view, std::string NativeADData::*> texts{
        {"OnDefineNativeADID", &NativeADData::adId},
        {"OnDefineNativeADTitle", &NativeADData::title},
        {"OnDefineNativeADDesc", &NativeADData::desc},
        {"OnDefineNativeADBtnText", &NativeADData::clickBtnTxt}};
    static const std::map<std::string_view, std::string NativeADData::*> addresses{
        {"OnDefineNativeADIcon", &NativeADData::icon}, {"OnDefineNativeADLogo", &NativeADData::logoUrl}};
    static const std::map<std::string_view, int32_t NativeADData::*> numbers{
        {"OnDefineNativeADCreativeType", &NativeADData::creativeType},
        {"OnDefineNativeADInteractionType", &NativeADData::interactionType}};

    CustomDebug::Log(std::string(message) + ": " + AdInGameID + ", " + payload);
    if (message == "OnDefineNativeADBegin")
    {
        mDefineNativeADTarget = SceneObject::Create("NativeAD", GetTransform())->Add<NativeAD>();
        nativeADs.push_back(mDefineNativeADTarget);
        return;
    }
    // Values that come before a begin message or after an end message belong to no ad and are
    // dropped.
    if (!mDefineNativeADTarget)
        return;

    // A number that can't be read leaves the field as it was, and an unknown name changes nothing.
    NativeADData& data = mDefineNativeADTarget->Data;
    if (message == "OnDefineNativeADEnd")
        mDefineNativeADTarget = nullptr;
    else if (message == "OnDefineNativeADImageURL")
        data.imgUrlList.push_back(PlatformTexts::Unescaped(payload));
    else if (const auto text = texts.find(message); text != texts.end())
        data.*text->second = payload;
    else if (const auto address = addresses.find(message); address != addresses.end())
        data.*address->second = PlatformTexts::Unescaped(payload);
    else if (const auto number = numbers.find(message); number != numbers.end())
        data.*number->second = PlatformTexts::Number(payload).value_or(data.*number->second);

    // Gives the button a label when the platform sends an empty one.
    if (message == "OnDefineNativeADBtnText" && payload.empty())
        data.clickBtnTxt = "查看详情";
}

// Listeners hear nothing of an empty set. Otherwise every ad is marked before they are told, so
// they never find one half done.
void NativeADSet::FinishADs()
{
    if (nativeADs.empty())
        return;
    for (const Ref<NativeAD>& ad : nativeADs)
        ad->IsFinished = true;
    JSWrapper::inst()->OnNativeADFinished(AdInGameID);
}
