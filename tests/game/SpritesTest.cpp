/*
 * Exercises the drawing side of the engine through real scene objects: sprites, sliced frames,
 * text, masks, trails, ready meshes, and textures from files or a loader. A test usually builds an
 * object with SceneObject::Create, changes it through its component, lets frames pass with Advance
 * where the result depends on the frame loop, and then compares bounds, shifts, material values or
 * draw lists. Several tests change state that outlives their own objects, such as static switches,
 * the border table and the registered loader, so each such change has to be undone before the next
 * test runs.
 */
#include "EngineTest.h"
#include "core/GameObjectExtension.h"
#include "engine/Files.h"
#include "engine/FrameDrawList.h"
#include "engine/FrameLoop.h"
#include "engine/Lines.h"
#include "engine/PictureRows.h"
#include "engine/Scene.h"
#include "render/ColorQuad.h"
#include "render/DrawableMesh.h"
#include "render/FlatProgressBar.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIMask.h"
#include "render/MaskedMaterial.h"
#include "render/TextureCache.h"
#include "render/TextureManager.h"
#include "render/TrailVertex.h"
#include "render/tmBatchObject.h"

#include <filesystem>
#include <fstream>
#include <thread>

namespace
{
// Fixture for the whole suite. Add puts each sprite on a scene object of its own, so a test can
// move or reparent one without touching another.
class Sprites : public EngineTest
{
protected:
    void TearDown() override
    {
        // The switch is static, and a test that turns rounding on would otherwise leave it on for
        // the tests that follow. Resetting it here also covers a test that stops early at a failed
        // ASSERT.
        FlatBaseMesh::globalDisableRoundShift = true;
        EngineTest::TearDown();
    }

    template <class T>
    static T* Add(std::string_view picture)
    {
        auto* sprite = SceneObject::Create("Sprite")->Add<T>();
        sprite->SetSprite("interface", picture);
        return sprite;
    }
};

// Compares exactly, without tolerance, so a corner at 10.999 fails. Negative values work too:
// floor(-2.5) is -3, which differs from -2.5.
bool IsWhole(float value) { return value == std::floor(value); }
} // namespace

TEST_F(Sprites, EveryBakedPictureUnpacks)
{
    int pictures = 0;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(Files::AssetPath("")))
    {
        const std::string path = entry.path().string();
        if (!path.ends_with(".picture"))
            continue;
        int32_t width = 0, height = 0;
        ASSERT_TRUE(PictureRows::ReadSize(path, width, height)) << path;
        PictureRows picture(Files::ReadText(path).value(), width, height);
        // One buffer serves the whole picture: four bytes a pixel, for as many rows as a single
        // Read may deliver. The last Read asks just for the rows that remain, so a height that is
        // no multiple of rowsAtOnce never reads past the end.
        std::vector<uint8_t> rows(static_cast<size_t>(width * 4 * PictureRows::rowsAtOnce));
        for (int32_t y = 0; y < height; y += PictureRows::rowsAtOnce)
            ASSERT_TRUE(picture.Read(rows.data(), std::min(PictureRows::rowsAtOnce, height - y)))
                << path << " at " << y;
        pictures++;
    }
    // Without this lower bound, a wrong asset folder with no pictures in it would skip the loop
    // body and pass.
    EXPECT_GT(pictures, 100);
}

TEST_F(Sprites, CornersLieOnWholeUnitsOfTheParents)
{
    SceneObject* parent = SceneObject::Create("Parent");
    parent->SetPosition({10.25f, 0, 0});
    auto* sprite = Add<FlatSprite>("ui/coin");
    sprite->Owner()->SetParent(parent, false);
    sprite->SetScale({0.37f, 0.37f});
    // The local corners are already rounded here, while the global switch is still off. The last
    // check of this test shows that without rounding the same scale gives a fractional corner.
    EXPECT_TRUE(IsWhole(sprite->LocalBounds().Min().x) && IsWhole(sprite->LocalBounds().Max().y));
    Advance();
    EXPECT_EQ(sprite->TotalShift(), Vector3()) << "switched off for all";

    FlatBaseMesh::globalDisableRoundShift = false;
    parent->SetPosition({10.5f, 0, 0});
    Advance();
    // The parent's 10.5 puts the sprite half a unit off, so 0.5 is added to reach 11. With whole
    // local corners, the world corners then become whole as well.
    EXPECT_EQ(sprite->TotalShift(), Vector3(0.5f, 0, 0));
    EXPECT_TRUE(IsWhole(sprite->GetBounds().Min().x));

    // Unlike the shift, which is read after a frame, this flag shows in LocalBounds at once.
    sprite->isRoundShiftDisabled = true;
    EXPECT_FALSE(IsWhole(sprite->LocalBounds().Max().y));
}

TEST_F(Sprites, TheirShapeCanBeReadAndReplaced)
{
    auto* sprite = Add<FlatSlicedSprite>("ui/button-green");
    sprite->SetDimensions({200, 90});
    sprite->Owner()->SetPosition({500, 300, 0});
    auto* batch = sprite->Owner()->Add<tmBatchObject>();
    // Sixteen vertices are the four by four grid of a nine-part sprite. The mesh is centred on
    // zero although the object stands at (500, 300), so mesh bounds are in the object's own space.
    EXPECT_EQ(sprite->MeshVertices().size(), 16u);
    EXPECT_NEAR(sprite->MeshBounds().Size().x, 200, 0.01f);
    EXPECT_NEAR(sprite->MeshBounds().centre.x, 0, 0.01f);

    sprite->SetMeshVertices({{0, 0}, {0, 10}, {10, 0}});
    EXPECT_EQ(batch->BatchingType(), tmBatchingType::None) << "nothing to draw yet";
    sprite->SetMeshTriangles({0, 1, 2});
    sprite->MeshRecalculateBounds();
    EXPECT_EQ(batch->BatchingType(), tmBatchingType::Skinning);
    EXPECT_EQ(sprite->LocalBounds().Max(), Vector3(10, 10, 0));
}

TEST_F(Sprites, AFramesMiddleStaysOpen)
{
    auto* sprite = Add<FlatSlicedSprite>("ui/button-green");
    sprite->SetDimensions({200, 90});
    // Tests each triangle's bounding box, not the triangle itself. The centre may lie right on the
    // diagonal shared by the middle part's two triangles, where an exact test would be fragile.
    // The strict comparisons leave out boxes that merely touch the centre.
    const auto coversMiddle = [sprite] {
        const std::vector<Vector3> corners = sprite->MeshVertices();
        const std::vector<uint16_t> indices = sprite->MeshTriangles();
        for (size_t i = 0; i < indices.size(); i += 3)
        {
            const Vector3 a = corners[indices[i]], b = corners[indices[i + 1]], c = corners[indices[i + 2]];
            const Bounds triangle = Bounds::FromMinMax({std::min({a.x, b.x, c.x}), std::min({a.y, b.y, c.y})},
                                                       {std::max({a.x, b.x, c.x}), std::max({a.y, b.y, c.y})});
            const Vector3 middle = sprite->MeshBounds().centre;
            if (triangle.Min().x < middle.x && triangle.Max().x > middle.x && triangle.Min().y < middle.y &&
                triangle.Max().y > middle.y)
                return true;
        }
        return false;
    };
    EXPECT_TRUE(coversMiddle());
    sprite->borderOnly = true;
    EXPECT_FALSE(coversMiddle());
    // Leaving out the middle must not shrink the frame: its outer width stays 200.
    EXPECT_NEAR(sprite->MeshBounds().Size().x, 200, 0.01f);
}

TEST_F(Sprites, AWindowShowsWhatComesUnderItUntilItIsSwitchedOff)
{
    auto* window = SceneObject::Create("List")->Add<FlatUIMask>();
    window->RepositionForCell({.cellRect = {0, 0, 200, 100}});
    auto* cell = Add<FlatSprite>("ui/coin");
    cell->Owner()->SetParent(window->GetTransform());
    window->Owner()->SetPosition({1000, 0, 0});
    Advance();
    ASSERT_TRUE(cell->window);
    // The rectangle is centred on the window: 1000 - 200 / 2 = 900 and 0 - 100 / 2 = -50. The
    // extra parentheses keep the macro from splitting the braces at their commas.
    EXPECT_EQ(*cell->window, (Rect{900, -50, 200, 100}));

    // No Advance follows, so disabling the window has to release its cells immediately rather than
    // on the next frame.
    window->SetEnabled(false);
    EXPECT_FALSE(cell->window);
}

TEST_F(Sprites, BordersComeFromTheTableThenFromThePictureThenAreHalves)
{
    auto& collection = FlatSpriteCollectionData::Get("interface");
    const auto left = [&](std::string_view picture) {
        return collection.GetSliceBordersForSrite(collection.GetSpriteIdByName(picture)).borderLeft;
    };
    EXPECT_EQ(left("ui/coin"), 0.5f);
    const float baked = left("ui/panel");
    EXPECT_TRUE(baked > 0 && baked < 0.5f);
    // Table keys join collection and picture name with a plus sign. An entry here wins over the
    // border baked into the picture.
    FlatSliceBordersCollector::Instance()->borders["interface+ui/panel"].borderLeft = 0.1f;
    EXPECT_EQ(left("ui/panel"), 0.1f);
    // The collector is shared, so a leftover entry would change this panel's borders in later
    // tests.
    FlatSliceBordersCollector::Instance()->borders.clear();
}

TEST_F(Sprites, FitIntoTheirCellOrLieAtItsEdge)
{
    const LayoutCellInfo cell{.type = {}, .anchor = AnchorType::Right, .cellRect = {0, 0, 400, 200}};
    auto* button = Add<FlatSlicedSprite>("ui/button-green");
    button->RepositionForCell(cell);
    EXPECT_EQ(button->LocalBounds().Size(), Vector3(400, 200, 0));

    button->SetDimensions({100, 90});
    button->isLayoutSizeLocked = true;
    button->RepositionForCell(cell);
    EXPECT_EQ(button->LocalBounds().Size().x, 100);
    // The cell spans -200 to 200 around zero. With its size locked, the 100 wide button keeps its
    // width and moves to the right edge, covering 100 to 200.
    EXPECT_EQ(button->GetBounds().Max().x, 200);

    auto* label = SceneObject::Create("Label")->Add<FlatTextMesh>();
    label->SetText("a text that is far too long for such a cell");
    label->RepositionForCell(cell);
    EXPECT_EQ(label->Data().anchor, TextAnchor::MiddleRight);
    EXPECT_EQ(label->Owner()->LocalPosition().x, 200);
    // Text too wide for the cell is squeezed horizontally, which shows as a scale below one.
    EXPECT_LT(label->LineBreakScale().x, 1);
}

TEST_F(Sprites, MasksBeyondTheThirdAreIgnoredAndMissingOnesCutNothing)
{
    auto* masked = Add<FlatSprite>("ui/panel");
    auto* cut = masked->Owner()->Add<FlatMaskedMaterial>();
    std::vector<Ref<Mask>> masks;
    for (int i = 0; i < 2; i++)
        masks.emplace_back(Add<FlatSprite>("ui/star")->Owner()->Add<Mask>());
    cut->SetMasks(masks);
    Advance();

    const Material& material = masked->OwnMaterial();
    // Reads the material anew on each call, so the checks below see what SetMasks and later frames
    // have written. std::get throws if the property holds another type.
    const auto texture = [&](size_t i) {
        return std::get<std::shared_ptr<Texture>>(*material.Get(Material::Id(MaskedMaterial::MaskNames[i])));
    };
    const auto transform = [&](size_t i) {
        return std::get<Matrix>(*material.Get(Material::Id(MaskedMaterial::TransformMaskNames[i])));
    };
    EXPECT_EQ(material.GetShader()->name, "MaskedSprite");
    EXPECT_EQ(texture(1), masks[1]->MainTexture());
    // With two masks given, the third slot is filled with the black texture instead of being left
    // unset.
    EXPECT_EQ(texture(2), Texture::Black());

    const float before = transform(0).origin.x, still = transform(1).origin.x;
    // Moving one mask must update its own matrix and leave its neighbour's alone.
    masks[0]->GetTransform()->SetPosition({50, 0, 0});
    Advance(2);
    EXPECT_NE(transform(0).origin.x, before);
    EXPECT_EQ(transform(1).origin.x, still);

    // Fills slots 2 and 3 with the first mask. Slot 2 now takes its texture in place of black; the
    // fourth entry has no slot and must do no harm.
    masks.resize(4, masks[0]);
    cut->SetMasks(masks);
    EXPECT_EQ(texture(2), masks[0]->MainTexture());
}

TEST_F(Sprites, ATrailIsSmoothedAndEmptiesItself)
{
    auto* trail = SceneObject::Create("Trail")->Add<TrailVertex>();
    trail->trail = trail->Owner()->Add<LineRenderer>();
    trail->trail->isInWorld = true;
    for (const Vector3 place : {Vector3{0, 0}, Vector3{10, 30}, Vector3{20, 0}})
    {
        trail->GetTransform()->SetPosition(place);
        trail->UpdateTrail(true);
    }
    ASSERT_EQ(trail->trail->points.size(), 3u);
    // The middle point was recorded at (10, 30) but ends at the mean of its neighbours, (0, 0) and
    // (20, 0). A mean of all three would give (10, 10).
    EXPECT_EQ(trail->trail->points[1], Vector3(10, 0)) << "between its neighbours";
    Advance(7);
    trail->UpdateTrail(false);
    EXPECT_TRUE(trail->trail->points.empty());
}

TEST_F(Sprites, WhatCannotBeSeenIsNotDrawn)
{
    auto* quad = SceneObject::Create("Quad")->Add<ColorQuad>();
    quad->SetSize({10, 10});
    EXPECT_TRUE(quad->isVisible);
    // Alpha need not be exactly zero: 0.005 is already low enough to hide the quad, and the flag
    // changes without waiting for a frame.
    quad->SetTintColor(Color::White().WithAlpha(0.005f));
    EXPECT_FALSE(quad->isVisible);
    quad->SetTintColor(Color::White());
    EXPECT_TRUE(quad->isVisible);
}

TEST_F(Sprites, AReadyMeshIsScaledAndThenPutOnItsAnchor)
{
    auto* drawable = SceneObject::Create("Mesh")->Add<DrawableMesh>();
    drawable->original = std::make_shared<Mesh>();
    drawable->original->vertices = {{10, 10}, {10, 30}, {50, 10}};
    drawable->data = "interface";
    drawable->SetScale({5, 5});
    drawable->SetScale({2, 1}); // relative to the original, not to the last scale
    // The original spans 40 by 20, so the scale of (2, 1) gives 80 by 20. The anchor names the
    // point of the mesh that lies on the object's origin: with Left and Top it extends right and
    // down, from (0, -20) to (80, 0). The original's own offset of 10 drops out.
    const struct
    {
        HorizontalAnchor horizontal;
        VerticalAnchor vertical;
        Vector3 lowerLeft;
    } cases[] = {{HorizontalAnchor::Left, VerticalAnchor::Top, {0, -20}},
                 {HorizontalAnchor::Center, VerticalAnchor::Center, {-40, -10}},
                 {HorizontalAnchor::Right, VerticalAnchor::Bottom, {-80, 0}}};
    for (const auto& [horizontal, vertical, lowerLeft] : cases)
    {
        drawable->SetAnchors(horizontal, vertical);
        EXPECT_EQ(drawable->LocalBounds().Min(), lowerLeft);
        EXPECT_EQ(drawable->LocalBounds().Size(), Vector3(80, 20));
    }
    EXPECT_EQ(drawable->material->MainTexture()->Name(), "interface.picture");
}

TEST_F(Sprites, AnObjectIsDrawnOnceMoreElsewhere)
{
    SceneObject* whole = SceneObject::Create("Whole");
    whole->SetPosition({500, 500});
    auto* part = SceneObject::Create("Part", whole)->Add<MeshRenderer>();
    part->Owner()->SetLocalPosition({30, 0});
    part->Owner()->SetLocalScale({2, 2, 1});
    part->mesh = std::make_shared<Mesh>();
    part->mesh->vertices = {{10, 0}, {0, 0}, {0, 10}};
    part->mesh->triangles = {0, 1, 2};
    part->material = std::make_shared<Material>(Shader::Find("Sprite"), Texture::Black());

    FrameDrawList list;
    GameObjectExtension::replaceShader = Shader::Find("Fill");
    GameObjectExtension::Render(list, whole, {100, 200}, Quaternion::AboutZ(90), {3, 3, 1});
    // The replacement is static and would affect later Render calls if it stayed set.
    GameObjectExtension::replaceShader = nullptr;
    list.Sort();
    ASSERT_EQ(list.Vertices().size(), 3u);
    // The first vertex (10, 0) is scaled by 2 and by 3 to (60, 0) and turned by 90 degrees to (0,
    // 60). The part's offset of (30, 0) from the whole is added as it is, neither turned nor
    // scaled, and with the target (100, 200) that makes (130, 260). The whole's own position of
    // 500 plays no role.
    EXPECT_NEAR(list.Vertices()[0].x, 130, 0.01f);
    EXPECT_NEAR(list.Vertices()[0].y, 260, 0.01f);
    EXPECT_EQ(list.Batches()[0].material->GetShader()->name, "Fill");
    // The replacement reaches the drawn batch but leaves the part's own material unchanged.
    EXPECT_EQ(part->material->GetShader()->name, "Sprite");
}

// ---- Pictures from files and texture loaders ----

TEST_F(Sprites, PicturesComeByTheirAddressAndFailuresAreAnsweredToo)
{
    struct Asker : public Component
    {
        void Take(std::shared_ptr<Texture> texture)
        {
            answers++;
            last = texture;
        }
        int answers = 0;
        std::shared_ptr<Texture> last;
    };
    auto* asker = SceneObject::Create("Asker")->Add<Asker>();
    // The process id keeps test runs going on at the same time out of each other's folder.
    const auto place = std::filesystem::temp_directory_path() / ("overarm-pictures-" + std::to_string(getpid()));
    std::filesystem::create_directories(place);
    ASSERT_TRUE((Image{2, 1, {9, 9, 9, 255, 0, 0, 0, 0}}.SavePng((place / "dots.png").string())));
    std::ofstream(place / "text.png") << "no picture";
    const std::string folder = "file://" + place.string();
    for (const auto& [file, isThere] : {std::pair{"dots.png", true}, {"none.png", false}, {"text.png", false}})
    {
        asker->answers = 0;
        TextureCache::LoadTextureAsync(folder + "/" + file, {asker, &Asker::Take}, TextureProviderKind::WWW);
        // Loading takes an unknown number of frames, so this waits for the first answer but gives
        // up after 1000 frames instead of hanging.
        for (int i = 0; i < 1000 && asker->answers == 0; i++)
            Advance();
        EXPECT_EQ(asker->answers, 1) << file;
        // The last texture is not cleared between files. After dots.png it is set, so a failure
        // has to deliver null explicitly to pass here.
        EXPECT_EQ(asker->last != nullptr, isThere) << file;
    }
    // The direct load answers a missing file with a texture 4 wide rather than null.
    EXPECT_EQ(TextureManager::LoadTexture(folder + "/none.png", false)->Width(), 4);
    std::filesystem::remove_all(place);
}

TEST_F(Sprites, ALoaderMayDeliverFromItsOwnThread)
{
    struct Loader : public ITextureLoader
    {
        void Init(OnTextureLoad load, OnTextureFail) override { onLoad = std::move(load); }
        TextureInfo GetInfo(const std::string&) override { return {true, 2, 1}; }
        Image LoadTexture(const std::string&, bool) override { return {2, 1, std::vector<uint8_t>(8, 9)}; }
        int64_t LoadTextureAsync(const std::string&, bool) override
        {
            // Calls onLoad even before the caller has the id.
            std::thread([this] { onLoad(7, {2, 1, std::vector<uint8_t>(8, 9)}); }).join();
            return 7;
        }
        void ReleaseTexture(int64_t textureId) override { released = textureId; }
        void Deinit() override {}
        OnTextureLoad onLoad;
        int64_t released = 0;
    } loader;
    TextureManager::RegisterLoader(&loader);
    const auto texture = TextureManager::LoadTextureAsync("anywhere", false, 2, 1);
    // These frames let the manager take over the delivered image. Unloading afterwards concerns
    // just the finished texture, so the loader is not asked to release anything.
    Advance(2);
    TextureManager::UnloadTexture(texture);
    EXPECT_EQ(loader.released, 0) << "it has come already";

    const auto unwanted = TextureManager::LoadTextureAsync("anywhere", false, 2, 1);
    // No frame has passed since the request, so the image has not been taken over yet, and
    // unloading must hand id 7 back to the loader.
    TextureManager::UnloadTexture(unwanted);
    EXPECT_EQ(loader.released, 7);
    // The loader lives on this test's stack, so the manager must drop its pointer before the test
    // returns.
    TextureManager::RegisterLoader(nullptr);
}
