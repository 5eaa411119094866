#include "sound/StreamingAudioBuffer.h"

#include "core/PathUtils.h"
#include "engine/Clock.h"
#include "engine/SoundOutput.h"
#include "sound/SoundsManager.h"

#include <algorithm>
#include <filesystem>
#include <limits>

constexpr std::string_view STREAMING_ASSETS_FOLDER = "StreamingAssets";
constexpr float MAX_BUFFER_SIZE = 10, CLIPS_SIZE_TO_UNLOAD = 5; // megabytes
constexpr float MB_MULTIPLIER = 9.7e-7f;                         // megabytes per byte of the file
constexpr float DELAY_TO_UNLOAD_CLIP = 0.5f;                     // seconds between unloading two clips

void StreamingAudioBuffer::LoadClip(const std::string& clipName, const std::string& clipPath, WhenLoaded onFinish)
{
    if (const auto cached = cachedClips.find(clipName); cached != cachedClips.end())
    {
        cached->second.LastLoadTime = Clock::UnscaledTime();
        onFinish(cached->second.Clip);
        return;
    }
    std::vector<WhenLoaded>& waiters = loadingClips[clipName];
    waiters.push_back(std::move(onFinish));
    if (waiters.size() == 1)
        Load(clipName, clipPath);
}

// The path of a streaming asset on this device.
static std::string AddressOf(const std::string& clipPath)
{
    const size_t folder = clipPath.find(STREAMING_ASSETS_FOLDER);
    const size_t start = folder == clipPath.npos ? 0 : folder + STREAMING_ASSETS_FOLDER.size() + 1;
    return PathUtils::GetStreamingAssetsFile(std::string_view(clipPath).substr(std::min(start, clipPath.size())));
}

Routine StreamingAudioBuffer::Load(std::string clipName, std::string clipPath)
{
    const std::string address = AddressOf(clipPath);
    std::error_code failure;
    const auto size = std::filesystem::file_size(address, failure);
    auto clip = std::make_shared<SoundClip>(address);
    co_await Until{[clip, failure] { return failure || SoundOutput::Load(clip); }};

    if (failure || !SoundOutput::CanRead(*clip))
    {
        AnswerWaiters(clipName, nullptr);
        co_return;
    }
    const float megabytes = static_cast<float>(size) * MB_MULTIPLIER;
    cachedClips[clipName] = {clip, megabytes, std::numeric_limits<double>::infinity()};
    AnswerWaiters(clipName, clip);
    IncreaseBufferSize(megabytes);
}

void StreamingAudioBuffer::IncreaseBufferSize(float newAudioClipSize)
{
    currentBufferSize += newAudioClipSize;
    if (currentBufferSize > MAX_BUFFER_SIZE)
        UnloadAssets();
}

void StreamingAudioBuffer::AnswerWaiters(const std::string& clipName, const std::shared_ptr<SoundClip>& clip)
{
    std::vector<WhenLoaded> waiters = std::move(loadingClips[clipName]);
    loadingClips.erase(clipName);
    for (WhenLoaded& waiter : waiters)
        waiter(clip);
}

void StreamingAudioBuffer::SetIsBufferUnloadingAssets(bool value)
{
    if (std::exchange(isBufferUnloadingAssets, value) != value && value)
        UnloadAssetsFromBuffer();
}

void StreamingAudioBuffer::UnloadAssetsFromBuffer()
{
    const std::vector<std::string> used = SoundsManager::Instance()->GetUsedAudioClipNames();
    std::vector<std::pair<double, std::string>> clips; // LastLoadTime and name
    for (const auto& [name, item] : cachedClips)
        clips.emplace_back(item.LastLoadTime, name);
    std::sort(clips.begin(), clips.end());

    float freed = 0, delay = 0;
    for (const auto& [time, name] : clips)
    {
        if (freed > CLIPS_SIZE_TO_UNLOAD)
            break;
        if (std::find(used.begin(), used.end(), name) != used.end())
            continue;
        freed += cachedClips[name].MemorySize;
        UnloadClip(name, delay);
        delay += DELAY_TO_UNLOAD_CLIP;
    }
    isBufferUnloadingAssets = false;
}

static Routine FreeLater(StreamingAudioBuffer&, std::shared_ptr<SoundClip>, float time)
{
    co_await UnscaledSeconds{time};
}

void StreamingAudioBuffer::UnloadClip(const std::string& clipName, float time)
{
    const auto cached = cachedClips.find(clipName);
    if (cached == cachedClips.end())
        return;
    currentBufferSize -= cached->second.MemorySize;
    FreeLater(*this, std::move(cached->second.Clip), time);
    cachedClips.erase(cached);
}
