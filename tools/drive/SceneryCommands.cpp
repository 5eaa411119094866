#include "Driver.h"
#include "DriverCommands.h"
#include "duel/EnvironmentObject.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "duel/LocationMovingObject.h"
#include "duel/LocationSkyLayer.h"
#include "duel/LunarRover.h"
#include "engine/Graphics.h"
#include "engine/SceneObject.h"
#include "render/EffectSpawner.h"
#include "render/tmBatchingManager.h"
#include "render/tmTextureRender.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <ctime>
#include <functional>

// Measures how much CPU time the moving things in the scenery take. Frames with and without them are timed alternately,
// so that other programs disturb both alike.

template <class T>
static void Collect(const Location& location, std::vector<Ref<SceneObject>>& living)
{
    for (const T* one : location.Owner()->GetAllInChildren<T>())
        living.push_back(one->Owner());
}

static double FrameTime() // CPU time in milliseconds, of all threads together
{
    const std::clock_t start = std::clock();
    Driver::AdvanceFrame();
    Graphics::Finish();
    return 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
}

static double Median(std::vector<double>& values)
{
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

// Calls `show` with false and true alternately, and returns the median frame time for each, in milliseconds.
static std::array<double, 2> TimeByTurns(const std::function<void(bool isShown)>& show)
{
    constexpr int turns = 60, framesInTurn = 10;
    std::array<std::vector<double>, 2> times;
    for (int turn = 0; turn < turns; turn++)
    {
        const bool isShown = turn % 2 == 1;
        show(isShown);
        Driver::AdvanceFrame(); // not timed: things appear or disappear in it
        for (int frame = 0; frame < framesInTurn; frame++)
            times[isShown].push_back(FrameTime());
    }
    return {Median(times[false]), Median(times[true])};
}

static const Location& PresentLocation()
{
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level || !level->Location())
        throw DriverError("there is no scenery");
    return *level->Location();
}

static std::string TimeScenery(DriverArguments&)
{
    const Location& location = PresentLocation();
    std::vector<Ref<SceneObject>> living;
    Collect<EffectSpawner>(location, living);
    Collect<EnvironmentObject>(location, living);
    Collect<LocationMovingObject>(location, living);
    Collect<LunarRover>(location, living);

    const auto [without, with] = TimeByTurns([&living](bool isShown) {
        for (const Ref<SceneObject>& one : living)
            if (one)
                one->SetActive(isShown);
    });
    std::array<char, 128> text{};
    std::snprintf(text.data(), text.size(), "%zu live there: %.2f ms a frame, %.2f without them; %.1f %%",
                  living.size(), with, without, 100 * (with - without) / with);
    return text.data();
}

// ---- Joined meshes ----

// Adds a copy of the sprite that can be joined with others into one mesh.
static void AddJoinable(const Sprite& sprite, Transform* parent, const std::string& collection)
{
    static const auto make = [](BlendMode blend) {
        auto material = std::make_shared<Material>(Shader::Find("Sprite"));
        material->blend = blend;
        return material;
    };
    static const std::shared_ptr<Material> opaque = make(BlendMode::None), plain = make(BlendMode::Alpha);

    SceneObject* object = SceneObject::Create("Joined", parent);
    object->SetActive(false);
    object->SetPosition(sprite.GetTransform()->Position());
    const Bounds area = sprite.GetBounds();
    const Vector3 low = object->ToLocal(area.Min()), high = object->ToLocal(area.Max());
    auto* renderer = object->Add<MeshRenderer>();
    renderer->color = sprite.color;
    renderer->sortingLayer = sprite.sortingLayer;
    renderer->sortingOrder = sprite.sortingOrder;

    auto* texture = object->Add<tmTextureRender>();
    texture->mesh = std::make_shared<FlatMesh>();
    texture->mesh->vertices = {low, {low.x, high.y}, high, {high.x, low.y}};
    texture->mesh->uvs = {{0, 1}, {0, 0}, {1, 0}, {1, 1}};
    texture->mesh->triangles = {0, 1, 2, 0, 2, 3};
    texture->material = sprite.Region()->isOpaque ? opaque : plain;
    texture->mainTexCollectionGUID = collection;
    texture->mainTextureID = sprite.Region()->name;
    auto* batch = object->Add<tmBatchObject>();
    batch->SetBatchingType(tmBatchingType::Static);
    batch->SetRoot(parent);
    object->SetActive(true);
}

// Compares the frame times of the scenery drawn as sprites and as joined meshes.
static std::string TimeJoined(DriverArguments&)
{
    const Location& location = PresentLocation();
    const std::string collection(EnumName(location.Type()));
    tmBatchingManager* manager = tmBatchingManager::Instance();
    std::vector<Ref<Sprite>> sprites;
    std::vector<Ref<Renderer>> joined;
    for (Transform* root = location.GetTransform()->FirstChild(); root; root = root->NextSibling())
    {
        if (root->Object()->Get<LocationSkyLayer>())
            continue;
        const size_t before = sprites.size();
        for (Sprite* sprite : root->Object()->GetAllInChildren<Sprite>())
            if (sprite->isVisible && !sprite->isTiled && !sprite->Owner()->GetInParents<LocationMovingObject>())
            {
                AddJoinable(*sprite, root, collection);
                sprites.emplace_back(sprite);
            }
        if (sprites.size() == before)
            continue;
        manager->StaticBatch(root);
        for (tmBatchRender* mesh : root->Object()->GetAllInChildren<tmBatchRender>())
            joined.emplace_back(mesh->Owner()->Get<Renderer>());
    }

    const auto [asSprites, asMeshes] = TimeByTurns([&](bool isJoined) {
        for (const Ref<Sprite>& sprite : sprites)
            sprite->isVisible = !isJoined;
        for (const Ref<Renderer>& mesh : joined)
            mesh->isVisible = isJoined;
    });
    std::array<char, 128> text{};
    std::snprintf(text.data(), text.size(), "%zu sprites: %.3f ms a frame; joined to %zu meshes: %.3f", sprites.size(),
                  asSprites, joined.size(), asMeshes);
    return text.data();
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"scenery", "", "says what its life costs of a frame", TimeScenery}),
    DriverCommands::Adder({"joined", "", "draws the scenery as joined meshes, and says what that costs", TimeJoined}),
};
