#include "platform/native_ads/NativeADSet.h"

#include "core/CustomDebug.h"
#include "engine/SceneObject.h"
#include "platform/JSWrapper.h"
#include "platform/PlatformTexts.h"

#include <map>

void NativeADSet::Clear()
{
    for (const Ref<NativeAD>& ad : nativeADs)
        if (ad)
            ad->Cleanup();
    nativeADs.clear();
    mFinishedNativeADs = 0;
    mDefineNativeADTarget = nullptr;
}

void NativeADSet::Define(std::string_view message, const std::string& payload)
{
    static const std::map<std::string_view, std::string NativeADData::*> texts{
        {"OnDefineNativeADID", &NativeADData::adId},
        {"OnDefineNativeADTitle", &NativeADData::title},
        {"OnDefineNativeADDesc", &NativeADData::desc},
        {"OnDefineNativeADBtnText", &NativeADData::clickBtnTxt}};
    constexpr std::string_view imageMessage = "OnDefineNativeADImageURL"; // sent once for each picture
    static const std::map<std::string_view, std::string NativeADData::*> addresses{
        {"OnDefineNativeADIcon", &NativeADData::icon}, {"OnDefineNativeADLogo", &NativeADData::logoUrl}};
    static const std::map<std::string_view, int32_t NativeADData::*> numbers{
        {"OnDefineNativeADCreativeType", &NativeADData::creativeType},
        {"OnDefineNativeADInteractionType", &NativeADData::interactionType}};

    const bool isAddress = message == imageMessage || addresses.contains(message); // addresses aren't logged
    CustomDebug::Log(std::string(message) + ": " + AdInGameID + (isAddress ? "" : ", " + payload));
    if (message == "OnDefineNativeADBegin")
    {
        mDefineNativeADTarget = SceneObject::Create("NativeAD", GetTransform())->Add<NativeAD>();
        nativeADs.push_back(mDefineNativeADTarget);
        return;
    }
    if (!mDefineNativeADTarget)
        return;

    NativeADData& data = mDefineNativeADTarget->Data;
    if (message == "OnDefineNativeADEnd")
        mDefineNativeADTarget = nullptr;
    else if (message == imageMessage)
        data.imgUrlList.push_back(PlatformTexts::Unescaped(payload));
    else if (const auto text = texts.find(message); text != texts.end())
        data.*text->second = payload;
    else if (const auto address = addresses.find(message); address != addresses.end())
        data.*address->second = PlatformTexts::Unescaped(payload);
    else if (const auto number = numbers.find(message); number != numbers.end())
        data.*number->second = PlatformTexts::Number(payload).value_or(data.*number->second);

    if (message == "OnDefineNativeADBtnText" && payload.empty())
        data.clickBtnTxt = "查看详情";
}

void NativeADSet::OnDefineNativeADCreativeTypeStr(const std::string& number)
{
    CustomDebug::Log("OnDefineNativeADCreativeType string");
    Define("OnDefineNativeADCreativeType", number);
}

void NativeADSet::OnDefineNativeADInteractionTypeStr(const std::string& number)
{
    CustomDebug::Log("OnDefineNativeADInteractionType string");
    Define("OnDefineNativeADInteractionType", number);
}

void NativeADSet::DownloadImages()
{
    for (const Ref<NativeAD>& ad : std::vector(nativeADs))
        ad->DownloadImages();
}

void NativeADSet::OnNativeADFinished()
{
    CustomDebug::LogFormat("OnNativeADFinished: {0}, {1}, {2}",
                           {AdInGameID, std::to_string(mFinishedNativeADs), std::to_string(nativeADs.size())});
    if (++mFinishedNativeADs == nativeADs.size())
        JSWrapper::inst()->OnNativeADFinished(AdInGameID);
}
