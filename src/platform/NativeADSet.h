#pragma once

#include "engine/Component.h"

#include <string>
#include <vector>

// What the store platform says of one of its ads.
struct NativeADData
{
    std::string adId, title, desc;
    std::string icon; // address of a picture, like the next two
    std::vector<std::string> imgUrlList;
    std::string logoUrl, clickBtnTxt;
    int32_t creativeType = 0;
    int32_t interactionType = 0; // 0: there is nothing to do but look

    REFLECT(NativeADData, adId, title, desc, icon, imgUrlList, logoUrl, clickBtnTxt, creativeType, interactionType)
};

class NativeAD : public Component
{
public:
    NativeADData Data;
    bool IsFinished = false; // all that it shows has arrived

private:
    REFLECT(NativeAD, Data)
};

// The ads of one of the platform's units.
class NativeADSet : public Component
{
public:
    std::string UnitID, AdInGameID; // what the platform and what the game call them

    void Clear();
    // One of the platform's messages "OnDefineNativeAD…", which describe one ad after the other
    void Define(std::string_view message, const std::string& payload);
    void FinishADs(); // once all are described

    const std::vector<Ref<NativeAD>>& NativeADs() const { return nativeADs; }

private:
    std::vector<Ref<NativeAD>> nativeADs;
    Ref<NativeAD> mDefineNativeADTarget;

    REFLECT(NativeADSet, UnitID, AdInGameID)
};
