#include "Bench.h"

#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Template.h"

// Copies a fighter of 30 objects into the scene, finds one of its parts by path and destroys the copy: 20,000 times.

constexpr int treeCount = 20000;

static int callbackCount = 0;

class Part : public Component
{
public:
    void OnCreate() override
    {
        health = 100;
        armour = 5;
        speed = 2.5f;
        team = 1;
        isAlive = true;
        target = nullptr;
        ++callbackCount;
    }

    void OnDestroy() override
    {
        isAlive = false;
        ++callbackCount;
    }

private:
    int32_t health = 0;
    int32_t armour = 0;
    float speed = 0;
    int32_t team = 0;
    bool isAlive = false;
    Ref<SceneObject> target;
};

// One region for each object, under its name.
static std::shared_ptr<const Atlas> MakeAtlas(const std::vector<std::vector<std::string>>& rows)
{
    constexpr int32_t side = 16; // pixels
    const auto count = static_cast<int32_t>(rows.size());
    const Image picture{side * count, side, std::vector<uint8_t>(static_cast<size_t>(4 * side * side * count), 255)};

    std::vector<AtlasRegion> regions(rows.size());
    for (size_t i = 0; i < rows.size(); ++i)
    {
        const float width = 1 / static_cast<float>(count);
        regions[i].name = rows[i][1];
        regions[i].uv = {static_cast<float>(i) * width, 0, width, 1};
        regions[i].size = {side, side};
    }
    return Atlas::Create(picture, regions);
}

static SceneObject* MakeFighter()
{
    const auto rows = ReadRows("tree.txt");
    const auto atlas = MakeAtlas(rows);
    std::vector<SceneObject*> objects;
    for (const auto& row : rows)
    {
        const std::string &kind = row[0], &name = row[1];
        SceneObject* parent = objects.empty() ? nullptr : objects[std::stoul(row[2])];
        SceneObject* object = SceneObject::CreateTemplate(name, parent);
        object->SetLocalPosition({std::stof(row[3]), std::stof(row[4])});
        object->SetLocalEuler({0, 0, std::stof(row[5]) * degreesPerRadian});
        const float scale = std::stof(row[6]);
        object->SetLocalScale({scale, scale, 1});

        if (kind == "script")
            object->Add<Part>();
        if (kind == "sprite")
        {
            auto* sprite = object->Add<Sprite>();
            sprite->SetPicture(atlas, name);
            sprite->color = Color::White();
        }
        objects.push_back(object);
    }
    return objects.front();
}

int RunTree()
{
    const SceneObject* fighter = MakeFighter();
    double sum = 0;

    const Stopwatch time;
    for (int i = 0; i < treeCount; ++i)
    {
        SceneObject* copy = Instantiate(fighter);
        sum += copy->FindChild("skeleton/hips/chest/upper_arm_r/lower_arm_r/hand_r/weapon")->Position().x;
        copy->Destroy();
        Scene::FreeDestroyed();
    }
    Report("trees_per_s", treeCount / time.Seconds(), "trees/s");
    Report("check_tree_x", sum / treeCount, "units");
    Report("check_callbacks", static_cast<double>(callbackCount) / treeCount, "calls/tree");
    return 0;
}
