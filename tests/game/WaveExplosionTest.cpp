#include "render/WaveExplosion.h"
#include "EngineTest.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/FrameLoop.h"
#include "engine/Graphics.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"

namespace
{
class ShockWave : public EngineTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(Start({.hasWindow = false, .width = 200, .height = 100}));
        auto* camera = SceneObject::Create("Camera")->Add<Camera>();
        camera->halfHeight = 284; // 1136 units across
        wave = WaveExplosion::CreateWaveExplosion(camera);
    }

    Ref<WaveExplosion> wave;
};
} // namespace

TEST_F(ShockWave, EndsOnceAndIgnoresASecondStart)
{
    std::string ended;
    wave->StartWaveExplosion({0, 0}, [&](WaveExplosion*) { ended += "first"; });
    wave->StartWaveExplosion({9, 9}, [&](WaveExplosion*) { ended += "second"; });
    Clock::SetTimeScale(0);
    Run(1);
    EXPECT_TRUE(wave->IsActive()) << "the game is paused";
    Clock::SetTimeScale(1);
    Run(0.6f);
    EXPECT_FALSE(wave->IsActive());
    EXPECT_EQ(ended, "first");

    wave->SetIsIgnoreFrameUpdate(true);
    wave->SetIsAutoDestroy(true);
    wave->SetTimeWave(-1);
    wave->StartWaveExplosion({0, 0});
    Run(1);
    EXPECT_TRUE(wave->IsActive()) << "nobody moves it on";
    wave->UpdateWaveExplosion(0.02f);
    EXPECT_FALSE(wave);
}

TEST_F(ShockWave, BendsThePictureWhereItIs)
{
    auto* edge = SceneObject::Create("Edge")->Add<MeshRenderer>();
    edge->mesh = std::make_shared<Mesh>();
    edge->mesh->vertices = {{-2000, -2000}, {-2000, 0}, {2000, 0}, {2000, -2000}};
    edge->mesh->triangles = {0, 1, 2, 0, 2, 3};
    edge->mesh->RecalculateBounds();
    const auto columns = [](const Image& before, const Image& after) { // the first and the last column that differ
        int32_t left = before.width, right = -1;
        for (int32_t i = 0; i < before.width * before.height; i++)
            if (std::abs(before.pixels[static_cast<size_t>(i) * 4] - after.pixels[static_cast<size_t>(i) * 4]) > 8)
            {
                left = std::min(left, i % before.width);
                right = std::max(right, i % before.width);
            }
        return std::pair(left, right);
    };

    const Image still = Graphics::ReadPicture();
    wave->SetConvexWave(1);
    wave->StartWaveExplosion({0, 0});
    Run(0.24f);
    const auto [left, right] = columns(still, Graphics::ReadPicture());
    EXPECT_NEAR(left, 70, 6) << "a tenth of the width to each side, and half the ring";
    EXPECT_NEAR(right, 129, 6);
    Run(0.5f);
    EXPECT_EQ(columns(still, Graphics::ReadPicture()), (std::pair{still.width, -1}));
}
