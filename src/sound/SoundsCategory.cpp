#include "sound/SoundsCategory.h"

#include "sound/SoundsManager.h"

REFLECT_FIELDS(SoundsCategory, Name, volume, parentCategoryName, SoundSettingsOverride, AudioItems)

void SoundsCategory::Initialize(SoundsManager* newSoundsManager)
{
    soundsManager = newSoundsManager;
    for (SoundItem& item : AudioItems)
        item.Initialize(this);
}

SoundsCategory* SoundsCategory::ParentCategory()
{
    if (!parentCategory && !parentCategoryName.empty())
        parentCategory = soundsManager->GetCategory(parentCategoryName);
    return parentCategory;
}

float SoundsCategory::VolumeTotal() const { return volume * (parentCategory ? parentCategory->VolumeTotal() : 1); }
