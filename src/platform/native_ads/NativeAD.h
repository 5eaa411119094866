#pragma once

#include "engine/Component.h"
#include "engine/Routine.h"
#include "engine/Texture.h"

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

// An ad that the game draws itself, with the pictures that belong to it. It lies below its NativeADSet.
class NativeAD : public Component
{
public:
    NativeADData Data;
    bool IsFinished = false;                            // all pictures have come, or won't
    std::shared_ptr<Texture> IconTexture, LogoTexture; // none if they couldn't be had
    std::vector<std::shared_ptr<Texture>> ImageTextures;

    Routine DownloadImages(); // then tells the set
    void PostCreate() { DownloadImages(); }
    void ReportShow() const;
    void ReportClick() const;
    void Cleanup();

private:
    Routine Download(std::string address);

    std::shared_ptr<Texture> downloaded; // the last one

    REFLECT(NativeAD, Data)
};
