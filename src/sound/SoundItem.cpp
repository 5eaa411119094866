#include "sound/SoundItem.h"

#include "engine/Random.h"

REFLECT_FIELDS(SoundItem, Name, Loop, Volume, SubItemPickMode, MaxInstanceCount, SkipWhenExeeded, Delay, OverlapTime,
               MinTimeBetweenPlays, overrideAudioSourceSettings, audioSource_MinDistance, audioSource_MaxDistance,
               SoundSettingsOverride, subItems)

void SoundItem::Initialize(SoundsCategory* newCategory)
{
    category = newCategory;
    for (SoundSubItem& subItem : subItems)
        subItem.Initialize(this);
    ComputeNormalizedProbability();
}

void SoundItem::ComputeNormalizedProbability()
{
    float whole = 0, sum = 0;
    for (const SoundSubItem& subItem : subItems)
        whole += subItem.Probability;
    for (SoundSubItem& subItem : subItems)
        subItem.SetSummedProbability(sum += whole > 0 ? subItem.Probability / whole : 0);
}

SoundSubItem* SoundItem::ChooseSubItem(SoundPickSubItemMode pickMode)
{
    if (subItems.empty() || (subItems.size() > 1 && pickMode == SoundPickSubItemMode::Disabled))
        return nullptr;
    const bool isRandom =
        pickMode == SoundPickSubItemMode::Random || pickMode == SoundPickSubItemMode::RandomNotSameTwice;
    lastChosen = subItems.size() > 1 && isRandom ? ChooseRandomSubitem(pickMode == SoundPickSubItemMode::Random) : 0;
    return &subItems[static_cast<size_t>(lastChosen)];
}

int32_t SoundItem::ChooseRandomSubitem(bool allowSameElementTwiceInRow) const
{
    const auto sumTo = [this](int32_t index) {
        return index < 0 ? 0 : subItems[static_cast<size_t>(index)].SummedProbability();
    };
    const bool isLastLeftOut = !allowSameElementTwiceInRow && lastChosen >= 0;
    const float leftOut = isLastLeftOut ? sumTo(lastChosen) - sumTo(lastChosen - 1) : 0;
    const float drawn = Random::Looks.Range(0, 1 - leftOut);

    const auto last = static_cast<int32_t>(subItems.size()) - 1;
    for (int32_t i = 0; i < last; i++)
    {
        if (isLastLeftOut && i == lastChosen && sumTo(i) != 1)
            continue;
        if (sumTo(i) - (isLastLeftOut && i > lastChosen ? leftOut : 0) > drawn)
            return i;
    }
    return last;
}
