#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"
#include "engine/Texture.h"

// The store platform's description of one of its ads.
struct NativeADData
{
    std::string adId, title, desc;
    std::string icon; // address of a picture, like imgUrlList and logoUrl
    std::vector<std::string> imgUrlList;
    std::string logoUrl, clickBtnTxt;
    int32_t creativeType = 0;
    int32_t interactionType = 0; // 0: the button with clickBtnTxt is hidden

    REFLECT(NativeADData, adId, title, desc, icon, imgUrlList, logoUrl, clickBtnTxt, creativeType, interactionType)
};

// An ad that the game draws itself. Its object is a child of the NativeADSet's object.
class NativeAD : public Component
{
public:
    NativeADData Data;
    bool IsFinished = false;                            // every picture is downloaded or has failed
    std::shared_ptr<Texture> IconTexture, LogoTexture; // null: not downloaded
    std::vector<std::shared_ptr<Texture>> ImageTextures;

    Routine DownloadImages(); // then calls the set's OnNativeADFinished()
    void PostCreate() { DownloadImages(); }
    void ReportShow() const;
    void ReportClick() const;
    void Cleanup();

private:
    Routine Download(std::string address);

    std::shared_ptr<Texture> downloaded; // the result of Download(); null if it failed

    REFLECT(NativeAD, Data)
};
