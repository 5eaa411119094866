#pragma once

#include "sound/SoundItem.h"

class SoundsManager;

// Sounds that are turned up and down together.
class SoundsCategory
{
public:
    std::string Name;
    std::string parentCategoryName; // empty: none
    Ref<SoundSettings> SoundSettingsOverride;
    std::vector<SoundItem> AudioItems;

    void Initialize(SoundsManager* newSoundsManager);

    SoundsCategory* ParentCategory(); // looked up once
    float Volume() const { return volume; }
    void SetVolume(float value) { volume = value; }
    float VolumeTotal() const; // with the parent's, once that has been looked up

private:
    float volume = 1;
    SoundsManager* soundsManager = nullptr;
    SoundsCategory* parentCategory = nullptr;

    REFLECT_IN_SOURCE(SoundsCategory)
};
