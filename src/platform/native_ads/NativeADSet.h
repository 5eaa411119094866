#pragma once

#include "platform/native_ads/NativeAD.h"

class INativeADLoadedListener
{
public:
    virtual ~INativeADLoadedListener() = default;
    virtual void OnNativeADLoaded(const std::string& inGameId) = 0;
};

// The ads of one of the platform's ad units.
class NativeADSet : public Component
{
public:
    std::string UnitID, AdInGameID; // the platform's and the game's name for the ad unit

    void Clear();
    // Handles one of the platform's messages "OnDefineNativeAD…", which describe one ad after the other
    void Define(std::string_view message, const std::string& payload);
    // These two call Define() with the message of the same name, but without "Str".
    void OnDefineNativeADCreativeTypeStr(const std::string& number);
    void OnDefineNativeADInteractionTypeStr(const std::string& number);
    void DownloadImages();     // called after all ads are described
    void OnNativeADFinished(); // called once per ad; the last call reports the set as ready

    const std::vector<Ref<NativeAD>>& NativeADs() const { return nativeADs; }

private:
    std::vector<Ref<NativeAD>> nativeADs;
    Ref<NativeAD> mDefineNativeADTarget;
    size_t mFinishedNativeADs = 0;

    REFLECT(NativeADSet, UnitID, AdInGameID)
};
