#pragma once

#include "sound/SoundItem.h"

class SoundsManager;

// A group of sounds with a common volume.
class SoundsCategory
{
public:
    std::string Name;
    std::string parentCategoryName; // empty: none
    Ref<SoundSettings> SoundSettingsOverride;
    std::vector<SoundItem> AudioItems;

    void Initialize(SoundsManager* newSoundsManager);

    SoundsCategory* ParentCategory(); // looked up in the first call; may be none
    float Volume() const { return volume; }
    void SetVolume(float value) { volume = value; }
    float VolumeTotal() const; // includes the parent's volume only after a call of ParentCategory()

private:
    float volume = 1;
    SoundsManager* soundsManager = nullptr;
    SoundsCategory* parentCategory = nullptr;

    REFLECT_IN_SOURCE(SoundsCategory)
};
