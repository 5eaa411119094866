#pragma once

#include "platform/native_ads/NativeAD.h"

class INativeADLoadedListener
{
public:
    virtual ~INativeADLoadedListener() = default;
    virtual void OnNativeADLoaded(const std::string& inGameId) = 0;
};

// The ads of one of the platform's units.
class NativeADSet : public Component
{
public:
    std::string UnitID, AdInGameID; // what the platform and what the game call them

    void Clear();
    // One of the platform's messages "OnDefineNativeAD…", which describe one ad after the other
    void Define(std::string_view message, const std::string& payload);
    void OnDefineNativeADCreativeTypeStr(const std::string& number); // as the message without "Str", like the next
    void OnDefineNativeADInteractionTypeStr(const std::string& number);
    void DownloadImages();     // once all are described
    void OnNativeADFinished(); // by each; the last one's listeners hear that they can be shown

    const std::vector<Ref<NativeAD>>& NativeADs() const { return nativeADs; }

private:
    std::vector<Ref<NativeAD>> nativeADs;
    Ref<NativeAD> mDefineNativeADTarget;
    size_t mFinishedNativeADs = 0;

    REFLECT(NativeADSet, UnitID, AdInGameID)
};
