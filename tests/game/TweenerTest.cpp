#include "EngineTest.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/SceneObject.h"
#include "engine/Sprite.h"
#include "ui/TweenColor.h"
#include "ui/TweenPosition.h"

#include <cmath>

class EndListener : public Component
{
public:
    void Tween_OnFinished(ITweener*) { calls++; }
    int calls = 0;

private:
    REFLECT(EndListener)
};

class TweenerTest : public EngineTest
{
protected:
    void SetUp() override
    {
        EngineTest::SetUp();
        tween = SceneObject::Create("Moved")->Add<TweenPosition>();
        tween->endPosition = {100, 0, 0};
        listener = SceneObject::Create("Listener")->Add<EndListener>();
    }

    TweenCallback Callback() const { return {listener.Get(), &EndListener::Tween_OnFinished}; }
    float X() const { return tween->GetTransform()->LocalPosition().x; }

    Ref<TweenPosition> tween;
    Ref<EndListener> listener;
};

TEST_F(TweenerTest, RunsToItsEndAndBackThenRests)
{
    EXPECT_FALSE(tween->IsRun()) << "rests until it is started";
    tween->duration = 0.8f;
    tween->scaleDuration = 0.5f;
    tween->SetEndState(0.1f, Callback());
    Run(0.3f);
    EXPECT_GT(X(), 20);
    EXPECT_LT(X(), 80);
    Run(0.4f);
    EXPECT_EQ(X(), 100);
    EXPECT_TRUE(tween->IsEndStateSet());

    tween->SetBeginState(0, Callback());
    Run(0.6f);
    EXPECT_EQ(X(), 0);
    EXPECT_TRUE(tween->IsBeginStateSet());
    EXPECT_EQ(listener->calls, 2);

    tween->Owner()->SetActive(false);
    tween->SetEndState(5, Callback());
    EXPECT_EQ(X(), 100);
    EXPECT_EQ(listener->calls, 3);
}

TEST_F(TweenerTest, GoesOnPastAnEndByItsStyle)
{
    struct
    {
        Style style;
        bool isReversed;
        float from, factor, next; // factor: after one frame of 0.1 s; next: after another
    } cases[] = {
        {Style::Loop, false, 0.95f, 0.05f, 0.15f},
        {Style::Loop, true, 0.05f, 0.95f, 0.85f},
        {Style::PingPong, false, 0.95f, 0.95f, 0.85f},
        {Style::PingPong, true, 0.05f, 0.05f, 0.15f},
    };
    for (const auto& [style, isReversed, from, factor, next] : cases)
    {
        auto* fresh = SceneObject::Create("Moved")->Add<TweenPosition>();
        fresh->style = style;
        fresh->Play(true);
        FrameLoop::Advance(0); // the frame in which it begins
        for (int i = 0; i < std::lround(from / 0.05f); i++)
            FrameLoop::Advance(0.05f);
        fresh->SetIsReversed(isReversed);
        FrameLoop::Advance(0.1f);
        EXPECT_NEAR(fresh->Factor(), factor, 0.001f) << EnumName(style) << isReversed;
        FrameLoop::Advance(0.1f);
        EXPECT_NEAR(fresh->Factor(), next, 0.001f) << EnumName(style) << isReversed;
    }
}

TEST_F(TweenerTest, TimedCallbacksHearForwardRunsOnly)
{
    tween->AddTimedCallback("half", 0.5f, Callback());
    tween->AddTimedCallback("half", 0.6f, Callback()); // ignored: the key is already used
    tween->AddTimedCallback("start", 0, Callback());
    tween->duration = 0.5f;
    tween->SetEndState();
    Run(1);
    EXPECT_EQ(listener->calls, 1);
    tween->SetBeginState();
    Run(1);
    EXPECT_EQ(listener->calls, 1);
}

TEST_F(TweenerTest, OnlyGameTimeStopsInAPause)
{
    Clock::SetTimeScale(0);
    for (const bool ignoresPause : {true, false})
    {
        tween->SetBeginStateImmediately();
        tween->ignoreTimeScale = ignoresPause;
        tween->SetEndState();
        Run(2);
        EXPECT_EQ(tween->IsEndStateSet(), ignoresPause);
    }
}

TEST_F(TweenerTest, ItsEndMayStartTheNext)
{
    auto* second = SceneObject::Create("Second")->Add<TweenColor>();
    auto* first = SceneObject::Create("First")->Add<TweenColor>();
    first->duration = second->duration = 0.2f;
    first->invokeWhenFinished.script = second;
    first->invokeWhenFinished.method = "SetEndStateDefault";
    first->SetEndState();
    Run(0.1f);
    EXPECT_FALSE(second->IsRun());
    Run(0.5f);
    EXPECT_TRUE(second->IsEndStateSet());
}

TEST_F(TweenerTest, AMaskSparesTheOtherChannels)
{
    auto* sprite = SceneObject::Create("Red")->Add<Sprite>();
    sprite->color = {1, 0, 0, 1};
    auto* colour = sprite->Owner()->Add<TweenColor>();
    colour->useChanelMask = {false, false, false, true};
    colour->SetBeginStateImmediately();
    EXPECT_EQ(sprite->color, Color(1, 0, 0, 0));
    EXPECT_FALSE(sprite->isVisible) << "what can't be seen isn't drawn";
    colour->SetEndStateImmediately();
    EXPECT_TRUE(sprite->isVisible);
}
