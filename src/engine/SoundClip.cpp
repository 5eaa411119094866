/*
 * Decodes an Ogg Vorbis file into an OpenAL buffer of 16-bit samples, or reads just its length.
 * Read needs a current OpenAL context, since it creates the buffer that the destructor deletes.
 */
#include "engine/SoundClip.h"

#include <AL/al.h>
#include <algorithm>
#include <vector>
#include <vorbis/vorbisfile.h>

SoundClip::~SoundClip()
{
    if (buffer)
        alDeleteBuffers(1, &buffer);
}

float SoundClip::Length()
{
    if (OggVorbis_File file; length <= 0 && ov_fopen(path.c_str(), &file) == 0)
    {
        // ov_time_total reports an error as a negative number, which becomes 0, so the next call
        // tries again.
        length = static_cast<float>(std::max(ov_time_total(&file, -1), 0.0));
        ov_clear(&file);
    }
    return length;
}

static std::vector<char> Decode(OggVorbis_File& file, size_t size)
{
    constexpr int largestPiece = 1 << 16, littleEndian = 0, bytesPerSample = 2, isSigned = 1;
    std::vector<char> samples(size);
    size_t done = 0;
    // ov_read usually returns less than was asked for, so it is called until the samples are full.
    while (done < size)
    {
        int section = 0;
        const auto wanted = static_cast<int>(std::min<size_t>(size - done, largestPiece));
        const long count =
            ov_read(&file, samples.data() + done, wanted, littleEndian, bytesPerSample, isSigned, &section);
        // 0 is the end of the file, less is an error; what was decoded before is kept.
        if (count <= 0)
            break;
        done += static_cast<size_t>(count);
    }
    samples.resize(done);
    return samples;
}

bool SoundClip::Read()
{
    OggVorbis_File file;
    if (ov_fopen(path.c_str(), &file) != 0)
        return false;
    const vorbis_info* info = ov_info(&file, -1);
    const auto frames = static_cast<size_t>(std::max<ogg_int64_t>(ov_pcm_total(&file, -1), 0));
    const int channels = info->channels;
    const auto rate = static_cast<ALsizei>(info->rate);
    // One second of stereo at 44100 Hz takes 44100 * 2 * 2 = 176400 bytes. More than two channels
    // give no samples, so Read fails.
    const std::vector<char> samples =
        channels <= 2 ? Decode(file, frames * static_cast<size_t>(channels) * sizeof(int16_t)) : std::vector<char>();
    ov_clear(&file);
    if (samples.empty())
        return false;

    isStereo = channels == 2;
    alGenBuffers(1, &buffer);
    alBufferData(buffer, isStereo ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size()), rate);
    return true;
}
