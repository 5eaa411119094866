/*
 * Samples keyframe tracks at a given time and writes the result into a skeleton's bones and slots.
 * Apply does the work: KeyAt finds the key in force, ShareOfWay tells how far the time has come
 * towards the next one, and Eased bends that share before the values are mixed. To blend from an
 * earlier pose, pass it through ChooseWays first, then to Apply with a weight below 1.
 */
#include "engine/SkeletonTimelines.h"

// The last key at or before `time`; the first one if all are later.
template <class Key>
static const Key* KeyAt(const std::vector<Key>& keys, float time)
{
    // Starting at the second key keeps `later - 1` in range even if all keys are later. The keys
    // must be sorted, and there must be at least one.
    const auto later =
        std::upper_bound(keys.begin() + 1, keys.end(), time, [](float t, const Key& key) { return t < key.time; });
    return &*(later - 1);
}

template <class Key>
static float ShareOfWay(const Key& from, const Key& to, float time)
{
    return std::clamp((time - from.time) / (to.time - from.time), 0.0f, 1.0f);
}

static float Bezier(float t, float first, float second)
{
    return ((1 - t) * (1 - t) * 3 * first + (1 - t) * t * 3 * second + t * t) * t;
}

float SkeletonTimelines::Eased(int32_t ease, float share) const
{
    if (ease == linear)
        return share;
    // Holds the key's own value until KeyAt moves on to the next key.
    if (ease == step)
        return 0;
    if (ease == sine)
        return (1 - std::cos(share * std::numbers::pi_v<float>)) / 2;

    // Any other ease must be a valid index. The halving seeks the curve parameter whose x is
    // `share`, and the result is the y there. This needs an x that rises with the parameter, as it
    // does if x1 and x2 are from 0 to 1.
    const auto [x1, y1, x2, y2] = eases[static_cast<size_t>(ease)];
    float low = 0, high = 1;
    for (int halving = 0; halving < 12; halving++)
    {
        const float middle = (low + high) / 2;
        (Bezier(middle, x1, x2) < share ? low : high) = middle;
    }
    return Bezier((low + high) / 2, y1, y2);
}

// Gives -180 to 180: 270 becomes 270 - 360 = -90.
static float ShorterWay(float degrees) { return degrees - 360 * std::round(degrees / 360); }

// The shorter way round. If `from` and `to` are nearly opposite, the way past the bone's unanimated angle `setup`, so
// that no fighter turns upside down.
static float WayToTurn(float from, float to, float setup)
{
    constexpr float nearlyOpposite = 140; // degrees
    const float way = ShorterWay(to - from);
    const bool isOverSetup = way * ShorterWay(setup - from) >= 0;
    // From 0 to 170 with `setup` at -90, the way of 170 becomes -190, which passes -90.
    return std::abs(way) < nearlyOpposite || isOverSetup ? way : way - std::copysign(360.0f, way);
}

Vector2 SkeletonTimelines::ValueAt(const BoneTimeline& timeline, float time) const
{
    const Key* key = KeyAt(timeline.keys, time);
    // The last key has no key[1] to move towards, so its value holds from then on.
    if (key == &timeline.keys.back())
        return {key->x, key->y};
    const float share = Eased(key->ease, ShareOfWay(key[0], key[1], time));
    return {Lerp(key[0].x, key[1].x, share), Lerp(key[0].y, key[1].y, share)};
}

// Called only once per blend, since a bone would jump if its turning direction changed later.
void SkeletonTimelines::ChooseWays(const Skeleton& skeleton, float time, std::vector<BonePose>& from) const
{
    for (const BoneTimeline& timeline : bones)
        if (timeline.property == Property::Rotation)
        {
            const size_t index = static_cast<size_t>(timeline.bone);
            const float setup = skeleton.Bones()[index].data->rotation, to = setup + ValueAt(timeline, time).x;
            // Makes a plain Lerp turn the chosen way: from 350 to 10 with `setup` at 0 the way is
            // 20, so 350 becomes -10.
            from[index].rotation = to - WayToTurn(from[index].rotation, to, setup);
        }
}

void SkeletonTimelines::Apply(Skeleton& skeleton, float time, float weight, const std::vector<BonePose>& from) const
{
    for (const BoneTimeline& timeline : bones)
    {
        const auto [x, y] = ValueAt(timeline, time);
        const size_t index = static_cast<size_t>(timeline.bone);
        Bone& bone = skeleton.Bones()[index];
        // At weight 1 `from` isn't read, so it may be empty.
        const BonePose& before = weight < 1 ? from[index] : static_cast<BonePose&>(bone);
        switch (timeline.property)
        {
        case Property::Rotation: bone.rotation = Lerp(before.rotation, bone.data->rotation + x, weight); break;
        case Property::Translation:
            bone.x = Lerp(before.x, bone.data->x + x, weight);
            bone.y = Lerp(before.y, bone.data->y + y, weight);
            break;
        // Scale keys are factors of the setup scale, while the other keys are added to the setup
        // values.
        case Property::Scale:
            bone.scaleX = Lerp(before.scaleX, bone.data->scaleX * x, weight);
            bone.scaleY = Lerp(before.scaleY, bone.data->scaleY * y, weight);
            break;
        }
    }

    // Slots ignore `weight`: attachments and colours follow this animation at once, even during a
    // blend.
    for (const SlotTimeline& timeline : slots)
    {
        Slot& slot = skeleton.Slots()[static_cast<size_t>(timeline.slot)];
        if (!timeline.attachments.empty())
            skeleton.SetAttachment(slot, KeyAt(timeline.attachments, time)->name);
        if (!timeline.colors.empty())
        {
            const ColorKey* key = KeyAt(timeline.colors, time);
            slot.color = key->color;
            if (key != &timeline.colors.back())
                slot.color = Lerp(key[0].color, key[1].color, Eased(key->ease, ShareOfWay(key[0], key[1], time)));
        }
    }
}
