#include "sound/SoundSubItem.h"

#include "engine/Random.h"
#include "sound/SoundUtility.h"

#include <filesystem>

REFLECT_FIELDS(SoundSubItem, clipref, length, Probability, Volume, PitchShift, Pan2D, Delay, RandomPitch, RandomVolume,
               RandomDelay, FadeIn, FadeOut)

std::string SoundSubItem::Name() const { return std::filesystem::path(clipref.assetGUID).stem(); }

SoundClipType SoundSubItem::SubItemType() const
{
    if (clip)
        return SoundClipType::Clip;
    return StreamingAssetPath().empty() ? SoundClipType::Unknown : SoundClipType::StreamingClip;
}

std::string SoundSubItem::StreamingAssetPath() const
{
    constexpr std::string_view folder = "StreamingAssets/";
    return clipref.assetGUID.starts_with(folder) ? clipref.assetGUID.substr(folder.size()) : "";
}

float SoundSubItem::GetPitch() const
{
    const float pitch = SoundUtility::TransformPitch(PitchShift);
    return RandomPitch == 0 ? pitch
                            : pitch * SoundUtility::TransformPitch(Random::Looks.Range(-RandomPitch, RandomPitch));
}
