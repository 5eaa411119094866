#include "engine/Log.h"
#include "engine/SkeletonTimelines.h"

#include <utility>

float TrackEntry::MixWeight() const
{
    const float duration = isLooped ? mixDuration : std::min(mixDuration, mixTime + endTime - time);
    return mixTime < duration ? mixTime / duration : 1;
}

const Animation* AnimationState::Find(std::string_view name) const
{
    const Animation* animation = data->FindAnimation(name);
    if (!animation)
        Log::Warning("A skeleton has no animation \"" + std::string(name) + "\"");
    return animation;
}

TrackEntry* AnimationState::SetAnimation(int32_t track, std::string_view name, bool isLooped)
{
    return SetAnimation(track, Find(name), isLooped);
}

TrackEntry* AnimationState::AddAnimation(int32_t track, std::string_view name, bool isLooped, float delay)
{
    return AddAnimation(track, Find(name), isLooped, delay);
}

TrackEntry* AnimationState::SetAnimation(int32_t track, const Animation* animation, bool isLooped)
{
    if (!animation)
        return &(unplayed = {});
    TrackEntry* entry = NewEntry(animation, isLooped);
    Play(track, entry);
    return entry;
}

TrackEntry* AnimationState::AddAnimation(int32_t track, const Animation* animation, bool isLooped, float delay)
{
    TrackEntry* last = Current(track);
    if (!animation || !last)
        return SetAnimation(track, animation, isLooped);
    while (last->next)
        last = last->next;
    last->next = NewEntry(animation, isLooped);
    last->next->delay = std::max(delay, 0.0f);
    return last->next;
}

void AnimationState::ClearTrack(int32_t track)
{
    if (Current(track))
        Play(track, nullptr);
}

void AnimationState::ClearTracks()
{
    for (size_t track = tracks.size(); track-- > 0;)
        ClearTrack(static_cast<int32_t>(track));
}

TrackEntry* AnimationState::Current(int32_t track) const
{
    const size_t index = static_cast<size_t>(track);
    return index < tracks.size() ? tracks[index] : nullptr;
}

const Animation* AnimationState::CurrentAnimation(int32_t track) const
{
    const TrackEntry* entry = Current(track);
    return entry ? entry->animation : nullptr;
}

bool AnimationState::IsPlaying(int32_t track, uint64_t number) const
{
    const TrackEntry* entry = Current(track);
    return entry && entry->number == number;
}

void AnimationState::Play(int32_t track, TrackEntry* entry)
{
    const size_t index = static_cast<size_t>(track);
    if (index >= tracks.size())
        tracks.resize(index + 1);
    Release(tracks[index]);
    tracks[index] = entry;

    if (entry)
    {
        OnStart(track);
        return;
    }
    // The lower tracks become visible again, and blend in anew.
    for (size_t below = 0; below < index; below++)
        if (tracks[below])
        {
            tracks[below]->mixTime = 0;
            tracks[below]->mixFrom.clear();
        }
}

void AnimationState::Advance(float seconds)
{
    for (size_t track = 0; track < tracks.size(); track++) // handlers may add tracks
        if (tracks[track])
            AdvanceTrack(static_cast<int32_t>(track), seconds * timeScale);
}

void AnimationState::AdvanceTrack(int32_t track, float seconds)
{
    // An animation that has ended stays until time advances again, so that its last pose is shown.
    const TrackEntry* shown = Current(track);
    const bool isDue =
        shown->next && shown->next->delay > 0 ? shown->playedTime >= shown->next->delay : shown->isFinished;
    if (isDue && seconds > 0)
        MoveOn(track);

    TrackEntry* entry = Current(track);
    if (!entry)
        return;
    const uint64_t number = entry->number;
    const float passed = seconds * entry->timeScale;
    entry->playedTime += seconds;
    entry->mixTime += seconds;
    entry->time += passed;

    // All fields are written before an event is raised, because handlers may call Advance(0) to read a pose.
    const auto goesRound = [&] { return entry->isLooped && !(entry->next && entry->next->delay == 0); };
    while (goesRound() && entry->endTime > 0 && entry->time >= entry->endTime)
    {
        const float after = entry->lastTime;
        entry->time -= entry->endTime;
        entry->lastTime = -1;
        if (!RaiseEvents(track, after, entry->endTime))
            return;
        OnComplete(track);
        if (!IsPlaying(track, number))
            return;
    }

    const bool wasFinished = entry->isFinished;
    entry->isFinished = !goesRound() && entry->time >= entry->endTime;
    if (entry->isFinished)
    {
        entry->overshoot += entry->time - entry->endTime;
        entry->time = entry->endTime;
    }
    const bool completes = entry->isFinished && !wasFinished;
    const float after = entry->lastTime;
    entry->lastTime = entry->time;
    if (RaiseEvents(track, after, entry->time) && completes)
        OnComplete(track);
}

bool AnimationState::RaiseEvents(int32_t track, float after, float until)
{
    const uint64_t number = Current(track)->number;
    for (const auto& [time, event] : Current(track)->animation->timelines->events)
    {
        if (time <= after || time > until)
            continue;
        OnEvent(track, event.get());
        if (!IsPlaying(track, number))
            return false;
    }
    return true;
}

void AnimationState::MoveOn(int32_t track)
{
    const uint64_t number = Current(track)->number;
    OnEnd(track);
    if (!IsPlaying(track, number))
        return;

    TrackEntry* entry = Current(track);
    TrackEntry* next = std::exchange(entry->next, nullptr);
    if (next)
        next->time += next->delay > 0 ? entry->playedTime - next->delay : entry->overshoot;
    Play(track, next);
}

void AnimationState::Apply(Skeleton& skeleton)
{
    for (TrackEntry* entry : tracks)
        if (entry && entry->mixFrom.empty())
        {
            entry->mixFrom.assign(skeleton.Bones().begin(), skeleton.Bones().end());
            entry->animation->timelines->ChooseWays(skeleton, entry->time, entry->mixFrom);
            if (!hasPosed)
                entry->mixDuration = 0;
        }

    for (const TrackEntry* entry : tracks)
        if (entry)
        {
            entry->animation->timelines->Apply(skeleton, entry->time, entry->MixWeight(), entry->mixFrom);
            hasPosed = true;
        }
}

TrackEntry* AnimationState::NewEntry(const Animation* animation, bool isLooped)
{
    if (freeEntries.empty())
        freeEntries.push_back(entries.emplace_back(std::make_unique<TrackEntry>()).get());
    TrackEntry* entry = freeEntries.back();
    freeEntries.pop_back();

    std::vector<BonePose> room = std::move(entry->mixFrom);
    room.clear();
    *entry = {};
    entry->mixFrom = std::move(room);
    entry->number = ++lastNumber;
    entry->animation = animation;
    entry->isLooped = isLooped;
    entry->endTime = animation->duration;
    entry->mixDuration = defaultMix;
    return entry;
}

void AnimationState::Release(TrackEntry* entry)
{
    for (; entry; entry = std::exchange(entry->next, nullptr))
        freeEntries.push_back(entry);
}
