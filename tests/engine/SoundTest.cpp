#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/SoundListener.h"
#include "engine/SoundOutput.h"
#include "engine/SoundSource.h"

#include <cmath>
#include <gtest/gtest.h>

constexpr std::string_view steady = "sounds/location_Space_1.ogg", knock = "sounds/hit_wood_1.ogg";

class SoundTest : public testing::Test
{
protected:
    void SetUp() override
    {
        Log::SetQuiet(true);
        FrameLoop::Start({.hasWindow = false});
        SceneObject::Create("Ear")->Add<SoundListener>();
    }
    void TearDown() override
    {
        FrameLoop::Stop();
        SoundOutput::Close();
    }

    static SoundSource* Play(std::string_view file, float pan = 0)
    {
        auto* source = SceneObject::Create("Source")->Add<SoundSource>();
        source->clip = std::make_shared<SoundClip>(Files::AssetPath(file));
        source->pan = pan;
        source->Play();
        return source;
    }

    static void Run(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Clock::fixedStep)
            FrameLoop::Advance(Clock::fixedStep);
    }
};

// The loudest sample of one channel; 0 is the left, 1 the right.
static int Peak(const std::vector<int16_t>& recording, size_t ear)
{
    int peak = 0;
    for (size_t i = ear; i < recording.size(); i += 2)
        peak = std::max(peak, std::abs(int{recording[i]}));
    return peak;
}

TEST_F(SoundTest, LastsAsLongInSilenceAsInARecording)
{
    for (const bool isRecorded : {false, true})
    {
        if (isRecorded)
            ASSERT_TRUE(SoundOutput::StartRecording());
        SoundSource* source = Play(knock);
        const float length = source->clip->Length();
        EXPECT_GT(length, 0.1f);
        Run(length - 0.06f);
        EXPECT_TRUE(source->IsPlaying()) << isRecorded;
        Run(0.14f);
        EXPECT_FALSE(source->IsPlaying()) << isRecorded;
    }
}

TEST_F(SoundTest, ARecordingHearsWhatHasBegunBefore)
{
    const SoundSource* source = Play(steady, -1);
    Run(1);
    ASSERT_TRUE(SoundOutput::StartRecording());
    Run(0.5f);
    const std::vector<int16_t> recording = SoundOutput::TakeRecording();
    EXPECT_NEAR(static_cast<double>(recording.size() / 2), SoundOutput::rate / 2.0, 2);
    EXPECT_GT(Peak(recording, 0), 10 * Peak(recording, 1) + 100); // all on the left
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(SoundTest, StoppingDoesNotClick)
{
    ASSERT_TRUE(SoundOutput::StartRecording());
    SoundSource* source = Play(steady);
    Run(2);
    const auto sharpestBend = [](const std::vector<int16_t>& recording) {
        int sharpest = 0;
        for (size_t i = 4; i < recording.size(); i += 2)
            sharpest = std::max(sharpest, std::abs(recording[i] - 2 * recording[i - 2] + recording[i - 4]));
        return sharpest;
    };
    SoundOutput::TakeRecording();
    Run(0.5f);
    const int usual = sharpestBend(SoundOutput::TakeRecording());
    source->Stop();
    Run(0.2f);
    const std::vector<int16_t> end = SoundOutput::TakeRecording();
    EXPECT_LE(sharpestBend(end), 2 * usual + 2);
    EXPECT_LE(std::abs(int{end.back()}), 1); // silence, apart from the mixer's rounding
}

TEST_F(SoundTest, AFileThatCantBeReadEndsItsSource)
{
    for (const bool isRecorded : {false, true})
    {
        if (isRecorded)
            ASSERT_TRUE(SoundOutput::StartRecording());
        SoundSource* source = Play("sounds/nothing.ogg");
        Run(0.04f);
        EXPECT_FALSE(source->IsPlaying()) << isRecorded;
    }
}
