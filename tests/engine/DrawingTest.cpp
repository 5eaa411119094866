#include "engine/Camera.h"
#include "engine/FrameDrawList.h"
#include "engine/FrameLoop.h"
#include "engine/Graphics.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "engine/Sprite.h"
#include "engine/Text.h"

#include <GLES3/gl3.h>
#include <gtest/gtest.h>

class Drawing : public testing::Test
{
protected:
    void SetUp() override { ASSERT_TRUE(FrameLoop::Start({.hasWindow = false, .width = 200, .height = 100})); }
    void TearDown() override { FrameLoop::Stop(); }

    // Shows 200 x 100 units from the origin up and to the right.
    static Camera* AddCamera()
    {
        SceneObject* object = SceneObject::Create("Camera");
        object->SetPosition({100, 50});
        auto* camera = object->Add<Camera>();
        camera->halfHeight = 50;
        return camera;
    }

    static Sprite* AddSprite(const std::shared_ptr<const Atlas>& atlas, Vector2 position)
    {
        SceneObject* object = SceneObject::Create("Sprite");
        object->SetPosition(position);
        auto* sprite = object->Add<Sprite>();
        sprite->SetPicture(atlas, "square");
        return sprite;
    }

    // A white square of 30 units with borders of 10, its pivot in the middle.
    static std::shared_ptr<const Atlas> WhiteSquare()
    {
        return Atlas::Create(
            {30, 30, std::vector<uint8_t>(30 * 30 * 4, 255)},
            {{.name = "square", .uv = {0, 0, 1, 1}, .size = {30, 30}, .pivot = {15, 15}, .borders = {10, 10, 10, 10}}});
    }

    static std::array<int, 3> PixelAt(const Image& image, int32_t x, int32_t yUp)
    {
        const size_t at = static_cast<size_t>(((image.height - 1 - yUp) * image.width + x) * 4);
        return {image.pixels[at], image.pixels[at + 1], image.pixels[at + 2]};
    }
};

// ---- Order ----

TEST_F(Drawing, PiecesAreSortedStablyAndMergedByMaterial)
{
    const auto one = Material::For(Texture::White()), other = Material::For(Texture::Black());
    const struct
    {
        DrawList::Key key;
        std::shared_ptr<Material> material;
        uint32_t place; // in the drawn order
    } pieces[] = {
        {{SortingLayer::UI, -5, 3000, 0}, one, 7},
        {{SortingLayer::Default, 1, 3000, 0}, other, 6},
        {{SortingLayer::Default, 0, 3000, -2}, one, 4}, // near the camera
        {{SortingLayer::Default, 0, 3000, 9}, one, 2},  // far from the camera
        {{SortingLayer::Default, 0, 2000, -9}, one, 1},
        {{SortingLayer::Default, 0, 3000, -2}, one, 5}, // equal keys keep the order of adding
        {{SortingLayer::Default, -1, 3000, 0}, one, 0},
        {{SortingLayer::Default, 0, 3000, 0.5f}, one, 3},
    };

    FrameDrawList list;
    for (int frame = 0; frame < 2; frame++) // the second frame reuses the list's memory
    {
        list.Clear();
        for (const auto& piece : pieces)
            list.AddQuad(piece.key, piece.material, {}, {}, piece.place);
        list.Sort();

        ASSERT_EQ(list.Indices().size(), 6 * std::size(pieces));
        for (uint32_t i = 0; i < list.Indices().size(); i++)
            EXPECT_EQ(list.Vertices()[list.Indices()[i]].color, i / 6);
        ASSERT_EQ(list.Batches().size(), 3u);
        EXPECT_EQ(list.Batches()[0].indexCount, 36u);
        EXPECT_EQ(list.Batches()[1].material, other.get());
    }
}

TEST_F(Drawing, PictureShowsOrderTransparencyAndVisibility)
{
    AddCamera()->background = {0, 0, 1};
    const auto atlas = WhiteSquare();
    auto* front = AddSprite(atlas, {50, 50});
    front->color = {1, 0, 0, 0.5f};
    front->sortingOrder = 1;
    AddSprite(atlas, {60, 50})->color = {0, 1, 0, 1};
    AddSprite(atlas, {120, 50})->isVisible = false;
    AddSprite(atlas, {120, 50})->Owner()->SetLayer(Layer::UI); // this camera doesn't show the UI layer

    const Image image = Graphics::ReadPicture();
    ASSERT_EQ(image.width, 200);
    EXPECT_EQ(PixelAt(image, 70, 50), (std::array{0, 255, 0}));
    EXPECT_NEAR(PixelAt(image, 50, 50)[0], 128, 1);
    EXPECT_NEAR(PixelAt(image, 50, 50)[1], 127, 1);
    EXPECT_NEAR(PixelAt(image, 38, 50)[2], 127, 1);
    EXPECT_EQ(PixelAt(image, 120, 50), (std::array{0, 0, 255}));
}

// In the game, the soil reaches far beyond the edges of the window.
TEST_F(Drawing, WindowShowsWhatIsManyTimesWider)
{
    FrameLoop::Stop();
    ASSERT_TRUE(FrameLoop::Start({.hasWindow = true, .isWindowHidden = true, .width = 400, .height = 200}));
    AddCamera();
    AddSprite(WhiteSquare(), {100, 50})->GetTransform()->SetLocalScale({2000, 300, 1});

    Graphics::DrawFrame(1);
    std::vector<uint8_t> pixels(400 * 200 * 4); // read from the window itself, since ReadPicture draws elsewhere
    glReadPixels(0, 0, 400, 200, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    EXPECT_EQ(std::ranges::count(pixels, 255), std::ssize(pixels));
}

TEST_F(Drawing, MissingPictureIsLoggedAndPink)
{
    AddCamera();
    const int64_t errors = Log::ErrorCount();
    SceneObject* object = SceneObject::Create("Lost");
    object->SetPosition({100, 50});
    object->Add<Sprite>()->SetPicture(WhiteSquare(), "nothing");
    EXPECT_EQ(Log::ErrorCount(), errors + 1);
    EXPECT_EQ(PixelAt(Graphics::ReadPicture(), 100, 50), (std::array{255, 0, 200}));
}

// ---- Cameras ----

TEST_F(Drawing, CameraConvertsBetweenScreenAndWorld)
{
    Camera* camera = AddCamera();
    camera->viewport = {0.5f, 0, 0.5f, 1};
    camera->halfHeight = 100; // two units a pixel
    const auto expectNear = [](Vector2 a, Vector2 b) { EXPECT_LT((a - b).Length(), 1e-3f) << a.x << ' ' << a.y; };
    expectNear(camera->WorldToScreen({100, 50}), {150, 50});
    expectNear(camera->WorldToScreen({120, 30}), {160, 40});
    expectNear(camera->WorldToViewport({200, 150}), {1, 1});
    expectNear(camera->ScreenToWorld({100, 0}).XY(), {0, -50});

    camera->GetTransform()->SetLocalEuler({0, 0, 90}); // the world seems to turn the other way
    expectNear(camera->WorldToScreen({100, 70}), {160, 50});
    expectNear(camera->ScreenToWorld(camera->WorldToScreen({33, 44})).XY(), {33, 44});
}

TEST_F(Drawing, ResizedScreenShowsMoreToTheSides)
{
    struct Listener : Referable
    {
        int count = 0;
        void OnResized() { count++; }
    } listener;
    Screen::OnResized += {&listener, &Listener::OnResized};
    const Camera* camera = AddCamera();
    Screen::Resize(400, 100);
    Screen::Resize(400, 100);
    Screen::Resize(0, 0); // minimised
    EXPECT_EQ(listener.count, 1);
    EXPECT_EQ(camera->WorldView(), (Rect{-100, 0, 400, 100}));
    EXPECT_EQ(Graphics::ReadPicture().width, 400);
}

// ---- Sprites ----

TEST_F(Drawing, StretchedPictureKeepsItsCorners)
{
    const auto atlas = WhiteSquare();
    const struct
    {
        Vector2 size;
        std::array<float, 4> columns; // from the left, in units
    } cases[] = {{{100, 30}, {0, 10, 90, 100}}, {{10, 30}, {0, 5, 5, 10}}}; // at a width of 10, the corners shrink

    for (const auto& [size, columns] : cases)
    {
        Sprite* sprite = AddSprite(atlas, {});
        sprite->size = size;
        FrameDrawList list;
        sprite->Draw(list);
        ASSERT_EQ(list.Vertices().size(), 16u);
        for (size_t i = 0; i < 4; i++)
        {
            EXPECT_FLOAT_EQ(list.Vertices()[i].x, columns[i] - size.x / 2) << size.x;
            EXPECT_FLOAT_EQ(list.Vertices()[i].u, static_cast<float>(i) / 3);
        }
        EXPECT_FLOAT_EQ(sprite->GetBounds().Size().x, size.x);
    }
}

TEST_F(Drawing, TiledPictureIsCutAtTheEdge)
{
    Sprite* sprite = AddSprite(WhiteSquare(), {});
    sprite->size = {75, 30};
    sprite->isTiled = true;
    FrameDrawList list;
    sprite->Draw(list);
    ASSERT_EQ(list.Vertices().size(), 12u);
    EXPECT_FLOAT_EQ(list.Vertices()[11].x, 37.5f);
    EXPECT_FLOAT_EQ(list.Vertices()[11].u, 0.5f);
}

// ---- Text ----

TEST_F(Drawing, TextIsMeasuredWithKerningInAllScripts)
{
    const auto font = Font::Load("plain");
    EXPECT_LT(font->Width("AV", 100), font->Width("A", 100) + font->Width("V", 100));
    EXPECT_FLOAT_EQ(font->Width("选择", 100), 200); // Chinese characters are square
    EXPECT_GT(font->Width("Бой", 100), 100);
    EXPECT_GT(font->Width("\xff\xe9", 100), 0); // invalid UTF-8: two replacement characters
}

TEST_F(Drawing, LongTextIsBrokenBetweenWords)
{
    auto* text = SceneObject::Create("Text")->Add<Text>();
    text->fontName = "plain";
    text->size = 20;
    text->text = "Never lends his hammer";
    const float whole = text->LocalBounds().Size().x, lineHeight = text->LocalBounds().Size().y;
    for (const char* words : {"Never lends his hammer", "锤子从天而降，像石头一样落下"})
    {
        text->text = words;
        text->maxWidth = whole / 2;
        EXPECT_LE(text->LocalBounds().Size().x, whole / 2 + text->size) << words; // the bounds include outlines
        EXPECT_GT(text->LocalBounds().Size().y, lineHeight * 1.5f) << words;
    }
}

// ---- Particles ----

TEST_F(Drawing, ParticlesLiveOutAndLeaveTheGamesChanceAlone)
{
    const uint64_t chance = Random::Game.State();
    auto* particles = SceneObject::Create("Burst")->Add<ParticleSystem>();
    particles->Stop();
    particles->bursts = {{0, 10}, {0.5f, 5}};
    particles->lifetime = {0.3f, 0.3f};
    particles->speed = {10, 20};
    particles->spread = 180;
    particles->Play();
    const auto run = [](float seconds) {
        for (; seconds > 0.001f; seconds -= 0.02f)
            FrameLoop::Advance(0.02f);
    };

    run(0.02f);
    EXPECT_EQ(particles->Count(), 10u);
    run(0.4f);
    EXPECT_EQ(particles->Count(), 0u);
    run(0.12f);
    EXPECT_EQ(particles->Count(), 5u);
    particles->Stop();
    EXPECT_TRUE(particles->IsAlive());
    run(0.4f);
    EXPECT_FALSE(particles->IsAlive());
    EXPECT_EQ(Random::Game.State(), chance);
}
