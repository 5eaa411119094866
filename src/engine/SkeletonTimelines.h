#pragma once

#include "engine/Skeleton.h"

#include <array>
#include <optional>

// What an animation does to bones and slots over time.
class SkeletonTimelines
{
public:
    // How a key's value goes over into the next.
    static constexpr int32_t linear = -1, step = -2, sine = -3; // or an index of `eases`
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
    std::vector<EventKey> events; // by time
    std::vector<std::array<float, 4>> eases;

    // Turns the pose `from` by whole circles, so that every bone goes straight from there to the animation's pose.
    void ChooseWays(const Skeleton& skeleton, float time, std::vector<BonePose>& from) const;
    // `weight` 1 shows this animation alone, less blends it with the pose `from`.
    void Apply(Skeleton& skeleton, float time, float weight, const std::vector<BonePose>& from) const;

private:
    Vector2 ValueAt(const BoneTimeline& timeline, float time) const;
    float Eased(int32_t ease, float share) const;
};
