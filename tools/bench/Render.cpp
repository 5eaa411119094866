#include "Bench.h"

#include "engine/Camera.h"
#include "engine/Files.h"
#include "engine/FrameLoop.h"
#include "engine/Particles.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Text.h"

#include <cstdlib>
#include <ctime>

// Times 1,000 frames of a crowded picture: five layers of scenery, two animated figures, 500 particles and 40 labels.

constexpr int warmUpFrames = 100, timedFrames = 1000;
constexpr int pictureFrame = 300;
constexpr float frameTime = 1 / 60.0f;
constexpr float width = 1308, height = 736;
// In the data y points down, and angles are radians that grow from x towards y.
static Vector2 Up(float x, float y) { return {x, -y}; }

// Multiplies the colours by alpha, as the asset build does for the game's pictures.
static Image ReadImage(const std::string& fileName)
{
    const std::string file = Files::ReadText(DataPath(fileName)).value_or("");
    Image image = Image::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
    for (size_t i = 0; i < image.pixels.size(); i += 4)
        for (size_t channel = 0; channel < 3; channel++)
            image.pixels[i + channel] =
                static_cast<uint8_t>((image.pixels[i + channel] * image.pixels[i + 3] + 127) / 255);
    return image;
}

class CrowdedPicture : public Component
{
public:
    void OnCreate() override;
    void OnFrame() override;

private:
    using Row = std::vector<std::string>;
    void AddScenery(const Row& row);
    void AddFigure(const Row& row);
    void AddBone(size_t figure, const Row& row);
    void AddParticles();
    void AddLabel(const Row& row);

    struct Bone
    {
        SceneObject* object;
        float rest, amplitude, speed;
    };
    struct Figure
    {
        SceneObject* object;
        float x, y;
        std::vector<Bone> bones;
    };
    std::shared_ptr<const Atlas> atlas;
    std::vector<std::pair<SceneObject*, float>> layers; // each with its speed, as a share of the camera's
    std::vector<Figure> figures;
    std::vector<Text*> labels;
    int frame = 0;
};

void CrowdedPicture::OnCreate()
{
    const std::vector<Row> rows = ReadRows("render.txt");
    const Image image = ReadImage("atlas.png");
    std::vector<AtlasRegion> regions;
    for (const Row& row : rows)
        if (row[0] == "region")
        {
            const float x = std::stof(row[2]), y = std::stof(row[3]), w = std::stof(row[4]), h = std::stof(row[5]);
            const float across = static_cast<float>(image.width), down = static_cast<float>(image.height);
            regions.push_back({.name = row[1],
                               .uv = {x / across, y / down, w / across, h / down},
                               .size = {w, h},
                               .pivot = {w / 2, h / 2}});
        }
        else if (row[0] == "bone") // the bone's picture is shifted vertically
            regions[std::stoul(row[8])].pivot.y += std::stof(row[9]);
    atlas = Atlas::Create(image, std::move(regions));

    for (const Row& row : rows)
        if (row[0] == "layer")
            layers.emplace_back(SceneObject::Create("Layer"), std::stof(row[2]));
        else if (row[0] == "scenery")
            AddScenery(row);
        else if (row[0] == "character")
            AddFigure(row);
        else if (row[0] == "bone")
            for (size_t figure = 0; figure < figures.size(); figure++)
                AddBone(figure, row);
        else if (row[0] == "label")
            AddLabel(row);
    AddParticles();
}

void CrowdedPicture::AddScenery(const Row& row)
{
    const size_t layer = std::stoul(row[1]);
    SceneObject* object = SceneObject::Create("Scenery", layers[layer].first);
    object->SetLocalPosition(Up(std::stof(row[3]), std::stof(row[4])));
    const float scale = std::stof(row[5]);
    object->SetLocalScale({scale, scale, 1});
    auto* sprite = object->Add<Sprite>();
    sprite->SetPicture(atlas, row[2]);
    sprite->sortingLayer = SortingLayer::Background;
    sprite->sortingOrder = static_cast<int32_t>(layer);
}

void CrowdedPicture::AddFigure(const Row& row)
{
    figures.push_back({SceneObject::Create("Figure"), std::stof(row[1]), std::stof(row[2]), {}});
    figures.back().object->SetLocalScale({std::stof(row[3]), 1, 1});
}

void CrowdedPicture::AddBone(size_t figure, const Row& row)
{
    std::vector<Bone>& bones = figures[figure].bones;
    SceneObject* parent = row[2] == "-1" ? figures[figure].object : bones[std::stoul(row[2])].object;
    SceneObject* object = SceneObject::Create("Bone", parent);
    object->SetLocalPosition(Up(std::stof(row[3]), std::stof(row[4])));
    auto* sprite = object->Add<Sprite>();
    sprite->SetPicture(atlas, row[8]);
    sprite->sortingLayer = SortingLayer::Character;
    bones.push_back({object, std::stof(row[5]), std::stof(row[6]), std::stof(row[7])});
}

void CrowdedPicture::AddParticles()
{
    SceneObject* object = SceneObject::Create("Particles");
    object->SetPosition(Up(654, 300));
    auto* particles = object->Add<ParticleSystem>();
    particles->sortingLayer = SortingLayer::FX_Weapon_Front;
    particles->regionNames = {"dot"};
    particles->SetPictures(Atlas::Create(ReadImage("particle.png"),
                                         {{.name = "dot", .uv = {0, 0, 1, 1}, .size = {16, 16}, .pivot = {8, 8}}}));
    particles->isLooped = true;
    particles->rate = 250;
    particles->maxCount = 500;
    particles->lifetime = {2, 2};
    particles->shape = ParticleShape::Box;
    particles->shapeSize = {600, 50};
    particles->speed = {60, 60};
    particles->spread = 180;
    particles->acceleration = {0, -98};
    particles->alphaOverLife = Curve::Linear(0, 1, 1, 0);
}

void CrowdedPicture::AddLabel(const Row& row)
{
    SceneObject* object = SceneObject::Create("Label");
    object->SetPosition(Up(std::stof(row[1]), std::stof(row[2])));
    auto* label = object->Add<Text>();
    label->sortingLayer = SortingLayer::UI;
    label->text = row[3];
    std::replace(label->text.begin(), label->text.end(), '_', ' ');
    label->fontName = std::getenv("BENCH_FONT") ? std::getenv("BENCH_FONT") : "plain";
    label->size = 20;
    label->anchor = TextAnchor::UpperLeft;
    labels.push_back(label);
}

void CrowdedPicture::OnFrame()
{
    const float time = static_cast<float>(frame) * frameTime;
    const float camera = 150 * std::sin(time / 2);
    for (const auto& [layer, factor] : layers)
        layer->SetLocalPosition({-camera * factor, 0});
    for (const Figure& figure : figures)
    {
        figure.object->SetLocalPosition(Up(figure.x - camera, figure.y));
        for (size_t i = 0; i < figure.bones.size(); i++)
        {
            const Bone& bone = figure.bones[i];
            const float angle = bone.rest + bone.amplitude * std::sin(bone.speed * time + static_cast<float>(i));
            bone.object->SetLocalRotation(Quaternion::AboutZ(-angle * degreesPerRadian));
        }
    }
    for (size_t i = 0; i < 10; i++)
    {
        char score[32];
        std::snprintf(score, sizeof(score), "Score %06d", frame);
        if (i < labels.size())
            labels[i]->text = score;
    }
    frame++;
}

static bool OpenWindow()
{
    if (!FrameLoop::Start(
            {.width = static_cast<int32_t>(width), .height = static_cast<int32_t>(height), .waitsForDisplay = false}))
        return false;
    SceneObject* object = SceneObject::Create("Camera");
    object->SetPosition(Up(width / 2, height / 2));
    auto* camera = object->Add<Camera>();
    camera->halfHeight = height / 2;
    camera->background = {0.2f, 0.3f, 0.4f};
    return true;
}

static int TimeFrames(const std::string& name)
{
    const char* picturePath = std::getenv("BENCH_SHOT");
    for (int i = 0; i < warmUpFrames; i++)
        FrameLoop::Advance(frameTime);

    const Stopwatch time;
    const std::clock_t processorTime = std::clock();
    for (int i = warmUpFrames; i < warmUpFrames + timedFrames; i++)
    {
        FrameLoop::Advance(frameTime);
        if (picturePath && i == pictureFrame)
            FrameLoop::SavePicture(picturePath);
    }
    Report(name + "_fps", timedFrames / time.Seconds(), "frames/s");
    Report(name + "_cpu", 1000.0 * static_cast<double>(std::clock() - processorTime) / CLOCKS_PER_SEC / timedFrames,
           "ms/frame");
    FrameLoop::Stop();
    return 0;
}

int RunRender()
{
    if (!OpenWindow())
        return 1;
    SceneObject::Create("Picture")->Add<CrowdedPicture>();
    return TimeFrames("render");
}

int RunClear() { return OpenWindow() ? TimeFrames("clear") : 1; }
