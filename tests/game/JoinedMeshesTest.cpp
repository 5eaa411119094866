#include "EngineTest.h"
#include "engine/Clock.h"
#include "engine/FrameDrawList.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Screen.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "render/MeshBatcher.h"
#include "render/tmBatchingManager.h"
#include "render/tmTextureRender.h"
#include "ui/TweenColor.h"

namespace
{
class JoinedMeshes : public EngineTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(Start({.hasWindow = false, .width = 1920, .height = 1080}));
        tmManager::Instance();
        manager = tmBatchingManager::Instance();
        *tmSettings::Instance() = {};
    }

    static std::shared_ptr<FlatMesh> MeshOf(size_t vertexCount)
    {
        auto mesh = std::make_shared<FlatMesh>();
        mesh->vertices.resize(vertexCount);
        mesh->uvs.resize(vertexCount, {1, 1});
        mesh->triangles = {0, 1, 2};
        return mesh;
    }

    tmBatchObject* AddPart(size_t vertexCount, Vector3 place = {}, tmBatchingType type = tmBatchingType::Dynamic,
                           Transform* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create("Part", parent);
        object->SetActive(false);
        object->SetLocalPosition(place);
        auto* renderer = object->Add<MeshRenderer>();
        renderer->mesh = MeshOf(vertexCount);
        renderer->material = material;
        auto* part = object->Add<tmBatchObject>();
        part->SetBatchingType(type);
        object->SetActive(true);
        return part;
    }

    template <class T, class Kind = MeshRenderer>
    T* AddTexture(const char* picture, const std::shared_ptr<FlatMesh>& mesh = MeshOf(4)) const
    {
        SceneObject* object = SceneObject::Create("Textured");
        object->SetActive(false);
        object->Add<Kind>();
        auto* texture = object->Add<T>();
        texture->mesh = mesh;
        texture->material = material;
        texture->mainTexCollectionGUID = "City";
        texture->mainTextureID = picture;
        object->SetActive(true);
        return texture;
    }

    std::shared_ptr<Material> material = std::make_shared<Material>(Shader::Find("Sprite"));
    tmBatchingManager* manager = nullptr;
};
} // namespace

// ---- Joining ----

TEST_F(JoinedMeshes, TheFarthestPartIsDrawnFirstAndNoneTwice)
{
    std::vector<tmBatchObject*> parts;
    for (const float z : {5.0f, 1.0f, 3.0f})
        parts.push_back(AddPart(3, {0, 0, z}));
    EXPECT_TRUE(parts[0]->Owner()->Get<Renderer>()->isVisible) << "until they are joined";
    Advance();
    const auto joined = parts[0]->BatchInstance()->CachedRenderer()->mesh;
    ASSERT_EQ(joined->vertices.size(), 9u);
    EXPECT_EQ(joined->vertices[0].z, 5);
    EXPECT_EQ(joined->vertices[3].z, 3);
    EXPECT_EQ(joined->vertices[6].z, 1);
    EXPECT_FALSE(parts[0]->Owner()->Get<Renderer>()->isVisible);

    std::string line;
    Log::SetListener([&line](LogLevel, std::string_view text) { line = text; });
    EXPECT_FALSE(manager->BatchObject(parts[0]));
    EXPECT_NE(line.find("invalid batch object : Part  reason: instance:True, mesh:False, material:False"), line.npos);

    parts[0]->Owner()->SetActive(false);
    Advance();
    EXPECT_EQ(parts[1]->BatchInstance()->CachedRenderer()->mesh->vertices.size(), 6u);
    EXPECT_TRUE(parts[0]->Owner()->Get<Renderer>()->isVisible);
}

TEST_F(JoinedMeshes, AFullMeshOpensAnotherAndEachFrameJoinsOne)
{
    const tmBatchObject *first = AddPart(40000), *second = AddPart(25534), *third = AddPart(1);
    EXPECT_EQ(first->BatchInstance(), second->BatchInstance());
    EXPECT_NE(first->BatchInstance(), third->BatchInstance());
    Advance();
    EXPECT_TRUE(first->Batched());
    EXPECT_FALSE(third->Batched());
    Advance();
    EXPECT_TRUE(third->Batched());
}

TEST_F(JoinedMeshes, ABudgetEndsTheWorkButNotForWhoIsInAHurry)
{
    std::vector<tmBatchObject*> parts;
    for (const size_t count : {60, 50, 40, 30})
    {
        material = std::make_shared<Material>(*material);
        parts.push_back(AddPart(count));
    }
    parts[3]->SetForcedBatching(true);
    manager->Flush(100);
    const bool expected[] = {true, true, false, true};
    for (size_t i = 0; i < parts.size(); i++)
        EXPECT_EQ(parts[i]->Batched(), expected[i]) << i;
}

TEST_F(JoinedMeshes, BonesMoveTheirOwnPartOnly)
{
    std::vector<tmBatchObject*> parts;
    for (const float x : {0.0f, 100.0f, 200.0f})
        parts.push_back(AddPart(4, {x, 0}, tmBatchingType::Skinning));
    Advance();
    auto* skin = static_cast<SkinnedMeshRenderer*>(parts[0]->BatchInstance()->CachedRenderer());
    EXPECT_EQ(skin->bones.size(), 3u);

    parts[1]->GetTransform()->SetPosition({100, 50});
    FrameDrawList list;
    skin->Draw(list);
    ASSERT_EQ(list.Vertices().size(), 12u);
    for (size_t i = 0; i < 12; i++)
    {
        EXPECT_FLOAT_EQ(list.Vertices()[i].x, 100 * static_cast<float>(i / 4));
        EXPECT_FLOAT_EQ(list.Vertices()[i].y, i / 4 == 1 ? 50 : 0);
    }

    for (tmBatchObject* part : parts)
    {
        part->Owner()->Get<MeshRenderer>()->mesh = std::make_shared<Mesh>();
        part->MarkMeshModified();
    }
    Advance();
    EXPECT_FALSE(skin->isVisible) << "nothing is left";
}

TEST_F(JoinedMeshes, SpritesAndLabelsJoinThoseOfTheirTexture)
{
    const auto addSprite = [](const char* picture) {
        SceneObject* object = SceneObject::Create("Sprite");
        auto* batch = object->Add<tmBatchObject>();
        object->Add<FlatSprite>()->SetSprite("interface", picture);
        return batch;
    };
    const auto addLabel = [](const char* text) {
        SceneObject* object = SceneObject::Create("Label");
        auto* batch = object->Add<tmBatchObject>();
        object->Add<FlatTextMesh>()->SetText(text);
        return batch;
    };
    const auto joinedMesh = [](const tmBatchObject* part) { return part->BatchInstance()->CachedRenderer()->mesh; };
    const tmBatchObject *coin = addSprite("ui/coin"), *gem = addSprite("ui/gem");
    const tmBatchObject *one = addLabel("one"), *two = addLabel("two");
    Advance(2);
    ASSERT_TRUE(coin->Batched() && gem->Batched() && one->Batched() && two->Batched());
    EXPECT_EQ(coin->BatchInstance(), gem->BatchInstance());
    EXPECT_EQ(one->BatchInstance(), two->BatchInstance());
    EXPECT_NE(coin->BatchInstance(), one->BatchInstance());

    TweenColor::SetColor(coin->Owner(), {1, 0, 0, 1}, 0.1f);
    const size_t sixLetters = joinedMesh(one)->vertices.size();
    two->Owner()->Get<FlatTextMesh>()->SetText("seventeen");
    gem->Owner()->Get<FlatSprite>()->SetSprite("treasures", "treasure/key");
    Run(0.2f);
    EXPECT_EQ(joinedMesh(coin)->colors, std::vector(4, Color(1, 0, 0, 1)));
    EXPECT_EQ(joinedMesh(one)->vertices.size(), 2 * sixLetters);
    EXPECT_EQ(gem->BatchInstance()->CachedRenderer()->material->MainTexture()->Name(), "treasures.picture");
}

TEST_F(JoinedMeshes, WhatIsJoinedForGoodOutlivesItsPartsAndMovesWithTheirRoot)
{
    SceneObject* root = SceneObject::Create("Strip");
    for (const float x : {10.0f, 20.0f})
        AddPart(3, {x, 0}, tmBatchingType::Static, root);
    manager->StaticBatch(root);
    Advance();
    const auto left = root->GetAllInChildren<MeshRenderer>();
    ASSERT_EQ(left.size(), 1u);
    EXPECT_EQ(left[0]->mesh->vertices.size(), 6u);
    EXPECT_TRUE(left[0]->Owner()->Name().starts_with("Strip_"));
    root->SetPosition({1000, 0});
    EXPECT_FLOAT_EQ(left[0]->GetBounds().Min().x, 1010);
}

// ---- Textures from an atlas ----

TEST_F(JoinedMeshes, AnAtlasStaysWhileSomebodyDrawsWithIt)
{
    auto *one = AddTexture<tmTextureRender>("City/soil-0"), *other = AddTexture<tmTextureRender>("City/soil-1");
    const auto* collection = one->MainTexCollection();
    ASSERT_TRUE(collection);
    Advance();
    const auto shown = one->Owner()->Get<MeshRenderer>()->material;
    EXPECT_EQ(shown, other->Owner()->Get<MeshRenderer>()->material);
    EXPECT_EQ(shown->MainTexture(), collection->Atlas());

    one->SetEnabled(false);
    Advance(2);
    EXPECT_TRUE(collection->Atlas());
    other->SetEnabled(false);
    other->SetEnabled(true);
    Advance(2);
    EXPECT_TRUE(collection->Atlas()) << "it was wanted again in the same frame";
    other->SetEnabled(false);
    Advance(2);
    EXPECT_FALSE(collection->Atlas());
    EXPECT_FALSE(shown->MainTexture());
    other->SetEnabled(true);
    Advance();
    EXPECT_TRUE(shown->MainTexture());
}

TEST_F(JoinedMeshes, AMeshShowsItsPartOfTheAtlas)
{
    const auto source = MeshOf(4);
    auto* one = AddTexture<tmTextureRender>("City/soil-0", source);
    Advance();
    const Rect uv = one->MainTexCollection()->GetTextureDefenitionByID("City/soil-0")->uv;
    const Vector2 corner = one->Owner()->Get<MeshRenderer>()->mesh->uvs[0];
    EXPECT_FLOAT_EQ(corner.x, uv.MaxX());
    EXPECT_FLOAT_EQ(corner.y, uv.MaxY());
    EXPECT_EQ(source->uvs[0], (Vector2{1, 1})) << "others may show it with another picture";

    std::string line;
    Log::SetListener([&line](LogLevel, std::string_view text) { line = text; });
    AddTexture<tmTextureRender>("City/soil-1", source);
    Advance();
    EXPECT_NE(line.find("duplicate : "), line.npos);

    tmSettings::Instance()->rebuildMesh = false;
    auto* whole = AddTexture<tmTextureRender>("City/soil-0");
    Advance();
    EXPECT_EQ(whole->Owner()->Get<MeshRenderer>()->mesh->uvs[0], (Vector2{1, 1}));
}

TEST_F(JoinedMeshes, ParticlesWithAnotherQueueHaveAMaterialOfTheirOwn)
{
    auto* usual = AddTexture<tmParticleSystemRender, ParticleSystem>("City/cloud");
    auto* other = AddTexture<tmParticleSystemRender, ParticleSystem>("City/cloud");
    other->useRenderQueue = true;
    other->renderQueue = 2900;
    Advance();
    const auto material = [](const Component* render) { return render->Owner()->Get<Renderer>()->material; };
    EXPECT_NE(material(usual), material(other));
    EXPECT_EQ(material(other)->renderQueue, 2900);

    const auto old = material(usual);
    tmManager::Instance()->Clear();
    usual->SetModifiedFlag(tmTextureRenderBase::ModifiedMaterial);
    Advance();
    EXPECT_NE(material(usual), old);
}

TEST_F(JoinedMeshes, LightmapsFollowTheScreenAndPicturesDoNot)
{
    const struct
    {
        int32_t height;
        const char* lightmap;
    } cases[] = {{999, "Android HD"}, {1080, "Android FullHD"}, {1440, "Android QuadHD"}};
    for (const auto& [height, lightmap] : cases)
    {
        Screen::Resize(height * 2, height);
        tmSettings settings;
        EXPECT_EQ(settings.CurrentPlatform().name, "Android FullHD");
        EXPECT_EQ(settings.LightmapPlatform().name, lightmap);
    }
    const tmPlatform& platform = *tmSettings::Instance()->GetPlatformWithName("Android HD");
    EXPECT_EQ(tmManager::PathForPlatform("scenes/city@fhd.tm", platform), "scenes/city@hd.tm");
}

// ---- Pieces joined in advance ----

TEST_F(JoinedMeshes, PiecesAreJoinedByRunsOfTheirMaterial)
{
    const auto opaque = std::make_shared<Material>(*material), glass = std::make_shared<Material>(*material);
    opaque->renderQueue = 2000;
    auto* batcher = SceneObject::Create("Houses")->Add<MeshBatcher>();
    const auto add = [&](const char* name, BatchedMesh::Type type, const std::shared_ptr<Material>& painted,
                         int parent) {
        BatchedMesh& piece = batcher->batchedSprites.emplace_back();
        piece.name = name;
        piece.type = type;
        piece.fbxMaterial = painted;
        piece.fbxMesh = MeshOf(3);
        piece.parentId = parent;
    };
    add("group", BatchedMesh::Type::EmptyGameObject, nullptr, -1);
    add("window", BatchedMesh::Type::FBXMesh, glass, 0);
    add("wall", BatchedMesh::Type::FBXMesh, opaque, 1);
    add("roof", BatchedMesh::Type::FBXMesh, opaque, 1);
    batcher->Build();

    ASSERT_EQ(batcher->SharedMaterials(), (std::vector{opaque, glass}));
    EXPECT_EQ(batcher->Submeshes()[0]->vertices.size(), 6u);
    EXPECT_EQ(batcher->Submeshes()[1]->vertices.size(), 3u);
    const auto& pieces = batcher->batchedSprites;
    EXPECT_EQ(pieces[2].name, "window");
    EXPECT_EQ(pieces[0].parentId, 2) << "the wall still hangs on the window";
    EXPECT_EQ(pieces[2].parentId, 3);
}
