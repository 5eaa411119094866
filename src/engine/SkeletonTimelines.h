#pragma once

#include "engine/Skeleton.h"

#include <array>
#include <optional>

// An animation's changes to bones and slots over time.
class SkeletonTimelines
{
public:
    // The values of `ease`: how a property changes from one key to the next.
    static constexpr int32_t linear = -1, step = -2, sine = -3; // 0 or more: an index of `eases`
    struct Key
    {
        float time;
        float x, y; // only x for a rotation
        int32_t ease;
    };

    enum class Property
    {
        Rotation,
        Translation,
        Scale
    };
    struct BoneTimeline
    {
        int32_t bone;
        Property property;
        std::vector<Key> keys;
    };

    struct AttachmentKey
    {
        float time;
        std::string name; // empty: nothing is shown
    };
    struct ColorKey
    {
        float time;
        Color color;
        int32_t ease;
    };
    struct SlotTimeline
    {
        int32_t slot;
        std::vector<AttachmentKey> attachments;
        std::vector<ColorKey> colors;
    };

    struct EventKey
    {
        float time;
        std::shared_ptr<const EventData> event;
    };

    std::vector<BoneTimeline> bones;
    std::vector<SlotTimeline> slots;
    std::vector<EventKey> events; // sorted by time
    std::vector<std::array<float, 4>> eases;

    // Adds whole turns to the rotations in `from`, so that blending turns each bone in the right direction.
    void ChooseWays(const Skeleton& skeleton, float time, std::vector<BonePose>& from) const;
    // `weight` 1 shows this animation alone; a smaller one blends it with the pose `from`.
    void Apply(Skeleton& skeleton, float time, float weight, const std::vector<BonePose>& from) const;

private:
    Vector2 ValueAt(const BoneTimeline& timeline, float time) const;
    float Eased(int32_t ease, float share) const;
};
