#include "EngineTest.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "render/AmbientLight.h"
#include "render/ColorQuad.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatProgressBar.h"
#include "ui/ProgressBar.h"
#include "ui/SizeHelper.h"
#include "ui/TweenAmbientLight.h"
#include "ui/TweenCameraHeight.h"
#include "ui/TweenCameraSize.h"
#include "ui/TweenFOV.h"
#include "ui/TweenFlatSpriteScale.h"
#include "ui/TweenMaterialTransparency.h"
#include "ui/TweenParticleSystemStartSize.h"
#include "ui/TweenPosition.h"
#include "ui/TweenRotation.h"
#include "ui/TweenScale.h"
#include "ui/TweenTextureOffset.h"
#include "ui/TweenTransform.h"

class TweenKindsTest : public EngineTest
{
};

TEST_F(TweenKindsTest, StartersLeadFromThePresentValueToTheNewOne)
{
    SceneObject* object = SceneObject::Create("Tweened");
    auto* quad = object->Add<ColorQuad>();
    quad->SetSize({10, 10});
    quad->OwnMaterial().Set("_Transparency", 1.0f);
    auto* particles = SceneObject::Create("Particles")->Add<ParticleSystem>();
    particles->size = {5, 10};

    auto* transparency = TweenMaterialTransparency::SetTransparency(object, 2, 0.4f);
    auto* size = TweenParticleSystemStartSize::SetSize(particles->Owner(), 20, 0.4f);
    TweenScale::SetScale(object, {2, 2, 2}, 0.4f);
    TweenRotation::SetRatation(object, {0, 0, 90}, 0.4f);
    auto* offset = TweenTextureOffset::SetOffset(object, {1, 0}, 0.4f);

    Advance(10); // half of the duration
    EXPECT_NEAR(transparency->CurrentTransparency(), 1.5f, 0.001f);
    EXPECT_NEAR(size->CurrentSize(), 15, 0.01f);
    EXPECT_NEAR(particles->size.min, 7.5f, 0.01f) << "keeps its share";
    EXPECT_NEAR(object->LocalScale().x, 1.5f, 0.001f);
    EXPECT_NEAR(object->LocalEuler().z, 45, 0.01f);
    EXPECT_FALSE(offset->IsRun()) << "waits to be started";

    offset->SetEndState();
    Run(1);
    EXPECT_EQ(quad->Offset(), Vector2(1, 0));
    EXPECT_EQ(quad->mesh->uvs.front(), Vector2(1, 0));
}

TEST_F(TweenKindsTest, AnObjectMovesBetweenTwoOthers)
{
    SceneObject *begin = SceneObject::Create("Begin"), *end = SceneObject::Create("End");
    begin->SetRotation(Quaternion::AboutZ(20));
    end->SetPosition({100, 40, 8});
    end->SetRotation(Quaternion::AboutZ(80));
    for (const bool isIgnoring : {false, true})
    {
        SceneObject* object = SceneObject::Create("Tweened");
        object->SetPosition({0, 0, -3});
        auto* tween = TweenTransform::SetTransform(object, end, 0.4f);
        tween->beginTransform = begin;
        tween->ignoreZ = tween->ignoreRotation = isIgnoring;
        Advance(10); // half of the duration
        EXPECT_NEAR((object->Position() - Vector3(50, 20, isIgnoring ? -3 : 4)).Length(), 0, 0.01f);
        EXPECT_NEAR(object->LocalEuler().z, isIgnoring ? 20 : 50, 0.01f);
    }

    TweenTransform::SetTransform(begin, end, 0.4f); // now `begin` itself moves
    Run(0.5f);
    EXPECT_NEAR((begin->Position() - end->Position()).Length(), 0, 0.01f);
}

TEST_F(TweenKindsTest, TheScenesLightFadesFromWhatItWas)
{
    SceneObject* object = SceneObject::Create("Light");
    TweenAmbientLight::SetGlobalAmbientColor(object, Color::Black(), 0.4f);
    Advance(10); // half of the duration
    EXPECT_NEAR(AmbientLight::Current().r, 0.5f, 0.001f);
    TweenAmbientLight::SetGlobalAmbientColor(object, Color::White(), 0.4f);
    Advance(10); // half of the duration
    EXPECT_NEAR(AmbientLight::Current().r, 0.75f, 0.001f);
}

TEST_F(TweenKindsTest, CamerasShowMoreOrLess)
{
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    auto* size = camera->Owner()->Add<TweenCameraSize>();
    size->beginSize = 100;
    size->endSize = 200;
    size->Sample(0.5f, false);
    EXPECT_EQ(camera->halfHeight, 150);

    auto* height = camera->Owner()->Add<TweenCameraHeight>();
    height->endHeight = 1;
    height->Sample(0.5f, false);
    EXPECT_EQ(camera->viewport.y, 0.25f);
    EXPECT_EQ(camera->viewport.height, 0.5f);

    auto* angle = camera->Owner()->Add<TweenFOV>();
    angle->endFOV = 60;
    angle->SetEndStateImmediately();
    EXPECT_NEAR(camera->halfHeight, 368, 0.1f);
}

TEST_F(TweenKindsTest, ASpriteGrowsWithoutWhatHangsOnIt)
{
    auto* sprite = SceneObject::Create("Sprite")->Add<FlatSprite>();
    sprite->SetSprite("interface", "ui/ring");
    const float width = sprite->LocalBounds().Size().x;
    auto* tween = sprite->Owner()->Add<TweenFlatSpriteScale>();
    tween->endScale = {2, 2};
    for (const float share : {1.0f, 0.5f, 0.0f})
    {
        tween->Sample(share, false);
        EXPECT_NEAR(sprite->LocalBounds().Size().x, 2 * share * width, 0.01f) << share;
    }
    EXPECT_EQ(sprite->Owner()->LocalScale().x, 1);
}

TEST_F(TweenKindsTest, PositionsGrowWithTheInterfaceUnlessTheyAreAbsolute)
{
    Screen::Resize(1308, 736);
    SizeHelperSettings::Instance()->Turn(false);
    struct
    {
        bool isAbsolute, isRecalculated;
        Vector3 end;
    } cases[] = {{false, false, {1136, 640, 5}}, {false, true, {1308, 736, 5}}, {true, true, {1136, 640, 5}}};
    for (const auto& [isAbsolute, isRecalculated, end] : cases)
    {
        SceneObject* object = SceneObject::CreateTemplate("Moved");
        auto* tween = object->Add<TweenPosition>();
        tween->endPosition = {1136, 640, 5};
        tween->useAbsolutePosValues = isAbsolute;
        tween->needRecalculatePositions = isRecalculated;
        const Vector3 got = Instantiate(object)->Get<TweenPosition>()->endPosition;
        EXPECT_NEAR((got - end).Length(), 0, 0.01f) << isAbsolute << isRecalculated;
    }
}

class ProgressBarTest : public TweenKindsTest
{
protected:
    void SetUp() override
    {
        TweenKindsTest::SetUp();
        bar = SceneObject::Create("Bar")->Add<ProgressBar>();
        bar->progressBar = bar->Owner()->Add<FlatProgressBar>();
        bar->fillTime = 0.8f; // SpeedFill() becomes 1: a whole bar each second
        bar->UpdateFill(1, false);
    }
    Ref<ProgressBar> bar;
    int ends = 0;
    Action<> CountEnd()
    {
        return [this] { ends++; };
    }
};

TEST_F(ProgressBarTest, MovesEvenlyAndThenSaysSo)
{
    bar->SetFillAmount(0.5f, false, CountEnd());
    Advance(10);
    EXPECT_NEAR(bar->ActualFill(), 0.8f, 0.001f);
    EXPECT_EQ(ends, 0);
    Run(0.35f);
    EXPECT_NEAR(bar->progressBar->FillAmount(), 0.5f, 0.001f);
    EXPECT_EQ(ends, 1);
}

TEST_F(ProgressBarTest, GoesThereAtOnceWhenNobodyWouldSeeItMove)
{
    bar->SetFillAmount(3, false, CountEnd()); // it is full already
    EXPECT_EQ(ends, 1);
    bar->SetFillAmount(0.2f, true, CountEnd());
    EXPECT_NEAR(bar->ActualFill(), 0.2f, 0.001f);
    bar->Owner()->SetActive(false);
    bar->SetFillAmount(0.7f, false, CountEnd());
    EXPECT_NEAR(bar->ActualFill(), 0.7f, 0.001f);
    EXPECT_EQ(ends, 3);
}

TEST_F(ProgressBarTest, APauseStopsOnlyGameTime)
{
    Clock::SetTimeScale(0);
    for (const bool ignoresPause : {true, false})
    {
        bar->UpdateFill(1, false);
        bar->SetIsIgnoreTimeScale(ignoresPause);
        bar->SetFillAmount(0, false);
        Run(2);
        EXPECT_NEAR(bar->ActualFill(), ignoresPause ? 0 : 1, 0.001f);
    }
}
