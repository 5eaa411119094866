#include "DriverCommands.h"

#include "engine/Camera.h"
#include "engine/FrameLoop.h"
#include "engine/Particles.h"
#include "engine/SceneObject.h"
#include "render/ColorQuad.h"
#include "render/DrawableMesh.h"
#include "render/FlatProgressBar.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIMask.h"
#include "render/MaskedMaterial.h"
#include "render/MeshBatcher.h"
#include "render/tmBatchingManager.h"
#include "render/tmTextureRender.h"

// Saves a picture of sprites, bars, texts and other things that can be drawn.

constexpr Vector2 sheetSize{1308, 736};
constexpr float rowHeight = 122;

template <class T>
static T* Place(SceneObject* sheet, Vector2 place)
{
    SceneObject* object = SceneObject::Create("Shown", sheet);
    object->SetLocalPosition(place);
    return object->Add<T>();
}

static void ShowSprites(SceneObject* sheet, float y)
{
    float x = 60;
    for (const Vector2 scale : {Vector2{0.5f, 0.5f}, Vector2{1, 1}, Vector2{-1.3f, 1.3f}})
    {
        auto* sprite = Place<FlatSprite>(sheet, {x, y});
        sprite->SetSprite("interface", "ui/symbol-video");
        sprite->SetScale(scale);
        x += 100;
    }
    for (const float width : {110.0f, 300.0f})
    {
        auto* sprite = Place<FlatSlicedSprite>(sheet, {x + width / 2, y});
        sprite->SetSprite("interface", "ui/button-green");
        sprite->SetDimensions({width, 92});
        x += width + 40;
    }
    auto* tiled = Place<FlatTiledSprite>(sheet, {x + 150, y});
    tiled->SetSprite("interface", "ui/coin");
    tiled->SetDimensions({300, 90});
    auto* frame = Place<FlatSlicedSprite>(sheet, {x + 380, y});
    frame->borderOnly = true;
    frame->SetSprite("interface", "ui/button-green");
    frame->SetDimensions({110, 92});
}

static void ShowBars(SceneObject* sheet, float y)
{
    float x = 50;
    for (const auto direction : {FillDirection::Horizontal, FillDirection::Vertical, FillDirection::Radial90,
                                 FillDirection::Radial180, FillDirection::Radial360})
        for (const float amount : {0.3f, 0.8f, -0.3f})
        {
            auto* bar = Place<FlatProgressBar>(sheet, {x, y});
            bar->SetSprite("interface", "ui/symbol-target");
            bar->SetScale({1.3f, 1.3f});
            bar->fillDirection = direction;
            bar->SetFillAmount(std::abs(amount));
            bar->invert = amount < 0;
            x += 84;
        }
}

static Mask* PlaceMask(SceneObject* sheet, Vector2 place, float scale, float degrees)
{
    auto* shape = Place<Sprite>(sheet, place);
    shape->SetPicture("interface", "ui/star");
    shape->isVisible = false;
    shape->GetTransform()->SetLocalScale({scale, scale, 1});
    shape->GetTransform()->SetLocalEuler({0, 0, degrees});
    return shape->Owner()->Add<Mask>();
}

static void ShowMasks(SceneObject* sheet, float y)
{
    float x = 90;
    for (const size_t count : {0u, 1u, 2u})
    {
        auto* sprite = Place<FlatSlicedSprite>(sheet, {x, y});
        sprite->SetSprite("interface", "ui/button-violet");
        sprite->SetDimensions({160, 100});
        auto* masked = sprite->Owner()->Add<FlatMaskedMaterial>();
        std::vector<Ref<Mask>> masks;
        for (size_t i = 0; i < count; i++)
            masks.emplace_back(PlaceMask(sheet, {x + 25 * static_cast<float>(i), y}, 1.4f, 20));
        masked->SetMasks(masks);
        x += 200;
    }

    auto* window = Place<FlatUIMask>(sheet, {x + 100, y});
    window->size = {260, 80};
    for (const float place : {-120.0f, -40.0f, 40.0f, 120.0f})
    {
        auto* coin = Place<FlatSprite>(window->Owner(), {place, place / 6});
        coin->SetSprite("interface", "ui/coin");
        coin->SetScale({1.5f, 1.5f});
    }
    auto* label = Place<FlatTextMesh>(window->Owner(), {-150, 0});
    label->SetText("seen through a window");
}

static void ShowTexts(SceneObject* sheet, float y)
{
    const auto show = [&](Vector2 place, const char* text, auto change) {
        auto* label = Place<FlatTextMesh>(sheet, place);
        FlatTextMeshData data;
        data.text = text;
        data.anchor = TextAnchor::MiddleLeft;
        data.maxTextLength = 260;
        change(data);
        label->SetData(data);
    };
    const auto asItIs = [](FlatTextMeshData&) {};
    show({30, y + 25}, "<color=rgb(255;90;90)>red</color> 1234567", asItIs);
    show({30, y - 25}, "^1gold ^4ice ^3fire", asItIs);
    show({330, y}, "a line that is broken at 12345 spaces",
         [](FlatTextMeshData& data) { data.breakMode = LineBreakMode::LineBreak; });
    show({630, y + 25}, "a line that ends in dots",
         [](FlatTextMeshData& data) { data.breakMode = LineBreakMode::ThreeDots; });
    show({630, y - 25}, "a line that is scaled down to its box", asItIs);
    show({930, y}, "two colours", [](FlatTextMeshData& data) {
        data.useGradient = true;
        data.color = Color::FromHex(0xffffff);
        data.color2 = Color::FromHex(0xff7fa8);
        data.fontSize = 50;
    });
}

static void ShowMeshes(SceneObject* sheet, float y)
{
    auto* quad = Place<ColorQuad>(sheet, {100, y});
    quad->SetAnchor(AnchorEnum::MiddleCenter);
    quad->SetSize({140, 90});
    quad->SetTintColor(Color::FromHex(0x2fc4b2));

    for (const auto direction : {GradientDirectionEnum::Horizontal, GradientDirectionEnum::Vertical})
    {
        auto* gradient = Place<GradientQuad>(sheet, {270 + 170 * static_cast<float>(direction), y});
        gradient->SetAnchor(AnchorEnum::MiddleCenter);
        gradient->SetSize({140, 90});
        gradient->SetGradientDirection(direction);
        gradient->SetGradient(
            {{0, Color::FromHex(0xffd35a)}, {0.3f, Color::FromHex(0xe8434f)}, {1, Color::FromHex(0x34478f)}});
    }

    auto triangle = std::make_shared<Mesh>();
    triangle->vertices = {{0, 0}, {40, 80}, {80, 0}};
    triangle->triangles = {0, 1, 2};
    auto* mesh = Place<DrawableMesh>(sheet, {600, y});
    mesh->original = triangle;
    mesh->SetColor(Color::FromHex(0xff8a3c));
    mesh->SetScale({1.5f, 1});

    auto* whole = Place<FlatSpriteFromTexture>(sheet, {800, y});
    whole->texture = Texture::Load("treasures.picture");
    whole->pixelsPerMeter = static_cast<float>(whole->texture->Height()) / 110;
    whole->ForceBuild();
}

static std::shared_ptr<Material> Painted(uint32_t colour)
{
    const Color color = Color::FromHex(colour);
    const auto byte = [](float share) { return static_cast<uint8_t>(share * 255); };
    const auto texture = Texture::Create({1, 1, {byte(color.r), byte(color.g), byte(color.b), 255}});
    return std::make_shared<Material>(Shader::Find("Sprite"), texture);
}

static void ShowParticles(SceneObject* sheet, Vector2 place)
{
    auto* particles = Place<ParticleSystem>(sheet, place);
    particles->Owner()->SetActive(false);
    particles->bursts = {{0, 12}};
    particles->shape = ParticleShape::Box;
    particles->shapeSize = {110, 35};
    particles->size = {25, 50};
    auto* texture = particles->Owner()->Add<tmParticleSystemRender>();
    texture->material = std::make_shared<Material>(Shader::Find("SpritePart"));
    texture->mainTexCollectionGUID = "Brooklyn";
    texture->mainTextureID = "Brooklyn/dove";
    particles->Owner()->SetActive(true);
}

// Shows houses and pictures that are drawn as joined meshes, and particles.
static void ShowJoined(SceneObject* sheet, float y)
{
    auto wall = std::make_shared<Mesh>(), roof = std::make_shared<Mesh>();
    wall->vertices = {{-30, -45}, {-30, 5}, {30, 5}, {30, -45}};
    wall->triangles = {0, 1, 2, 0, 2, 3};
    roof->vertices = {{-40, 5}, {0, 45}, {40, 5}};
    roof->triangles = {0, 1, 2};
    const std::pair<std::shared_ptr<Mesh>, std::shared_ptr<Material>> models[]{{wall, Painted(0xf3e3c3)},
                                                                               {roof, Painted(0xc8503c)}};
    auto* houses = Place<MeshBatcher>(sheet, {60, y});
    for (const auto& [mesh, material] : models)
        for (const float x : {0.0f, 100.0f, 200.0f, 300.0f})
        {
            BatchedMesh& piece = houses->batchedSprites.emplace_back();
            piece.type = BatchedMesh::Type::FBXMesh;
            piece.fbxMesh = mesh;
            piece.fbxMaterial = material;
            piece.relativeMatrix.origin = {x, 0};
        }
    houses->Build();

    auto square = std::make_shared<FlatMesh>();
    square->vertices = {{-50, -50}, {-50, 50}, {50, 50}, {50, -50}};
    square->uvs = {{0, 1}, {0, 0}, {1, 0}, {1, 1}};
    square->triangles = {0, 1, 2, 0, 2, 3};
    tmManager::Instance()->keepImMemoryMeshes.push_back(square);
    tmBatchingManager::Instance();
    const auto material = std::make_shared<Material>(Shader::Find("Sprite"));
    float x = 500;
    for (const char* picture : {"Brooklyn/Straight-0", "Brooklyn/soil-1", "Brooklyn/helicopter", "Brooklyn/police-car"})
    {
        SceneObject* object = Place<MeshRenderer>(sheet, {x, y})->Owner();
        object->SetActive(false);
        object->Add<tmBatchObject>()->SetBatchingType(tmBatchingType::Dynamic);
        auto* texture = object->Add<tmTextureRender>();
        texture->mesh = square;
        texture->material = material;
        texture->mainTexCollectionGUID = "Brooklyn";
        texture->mainTextureID = picture;
        object->SetActive(true);
        x += 120;
    }
    ShowParticles(sheet, {x + 100, y});
}

static std::string SaveToolkit(DriverArguments& arguments)
{
    const std::string file = arguments.Text("FILE");
    SceneObject* sheet = SceneObject::Create("Toolkit");
    sheet->SetPosition({0, 200000, 0}); // away from the game
    auto* camera = SceneObject::Create("Camera", sheet)->Add<Camera>();
    camera->GetTransform()->SetLocalPosition(sheetSize / 2);
    camera->halfHeight = sheetSize.y / 2;
    camera->SkipBlend();
    camera->depth = INT32_MAX;
    camera->layers = -1;
    camera->background = Color::FromHex(0x6488b8);

    float y = sheetSize.y - rowHeight / 2;
    for (const auto show : {ShowSprites, ShowBars, ShowMasks, ShowTexts, ShowMeshes, ShowJoined})
    {
        show(sheet, y);
        y -= rowHeight;
    }
    FrameLoop::Advance(0.02f);
    const bool isSaved =
        FrameLoop::SavePicture(file, static_cast<int32_t>(sheetSize.x), static_cast<int32_t>(sheetSize.y));
    sheet->Destroy();
    if (!isSaved)
        throw DriverError("no picture in " + file);
    return file;
}

static const DriverCommands::Adder
    toolkit({"toolkit", "FILE", "saves a picture of sprites, bars, masks, texts, meshes and joined ones", SaveToolkit});
