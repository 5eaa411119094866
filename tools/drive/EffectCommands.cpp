/*
 * Shows single effects, marks fighters' body parts and saves one sheet with pictures of the
 * effects in EffectsTable. Each command takes its words from DriverArguments in order, answers
 * with a short text and throws DriverError on input it can't use. For the sheet, SaveEffects lays
 * out a grid under one parent object, asks LengthOf how long an effect lasts, lets ShowMoment
 * place it at three points of that time, and draws everything with a camera of its own. The static
 * table at the end ties the command names to the functions.
 */
#include "DriverCommands.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Camera.h"
#include "engine/FrameLoop.h"
#include "engine/Graphics.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "fighters/Character.h"
#include "render/EffectsTable.h"
#include "render/MaskBase.h"
#include "render/MaskManager.h"
#include "render/WaveExplosion.h"

#include <algorithm>
#include <cmath>

// Turns an unknown name into a driver error, so that callers can use the result without a null
// check.
static SceneObject* FindEffect(const std::string& name)
{
    SceneObject* effect = EffectsTable::Find(name);
    if (!effect)
        throw DriverError("there is no effect " + name);
    return effect;
}

static std::string ShowShockWave()
{
    Camera* camera = Camera::Main();
    WaveExplosion* wave = WaveExplosion::CreateWaveExplosion(camera);
    if (!wave)
        throw DriverError("no camera shows a shock wave");
    wave->SetIsAutoDestroy(true);
    wave->StartWaveExplosion(camera->WorldView().Centre());
    return "shown";
}

// Shows the effect in the middle of the view of a camera that draws its layer.
static std::string ShowEffect(DriverArguments& arguments)
{
    const std::string name = arguments.Text("NAME");
    if (name == "ShockWave")
        return ShowShockWave();
    // From here on the effect comes from EffectsTable; ShockWave was handled before, as it is made
    // for a camera and not copied from a table entry.
    const SceneObject* effect = FindEffect(name);
    // The layer is read from the first child, not from the effect's own object, so the effect must
    // have a child.
    const uint32_t layer = Layer::MaskOf(effect->FirstChild()->Object()->Layer());
    // The first camera whose mask shares a bit with the layer wins, and the effect is shown once
    // even if several cameras draw it.
    for (const Camera* camera : Graphics::Cameras())
        if (static_cast<uint32_t>(camera->layers) & layer)
        {
            Instantiate(effect, Place{camera->WorldView().Centre(), {}});
            return "shown";
        }
    throw DriverError("no camera shows " + name);
}

static std::string Wound(DriverArguments& arguments)
{
    const std::string side = arguments.Text("SIDE"), part = arguments.Text("PART");
    if (side != "left" && side != "right")
        throw DriverError("SIDE must be left or right, not " + side);
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    const Character* fighter = !level ? nullptr : side == "left" ? level->CharacterFirst() : level->CharacterSecond();
    // A missing level, a missing fighter and an unknown part all end as a null mask and so share
    // one error.
    MaskBase* mask = fighter ? fighter->MasksManager()->GetMask(part) : nullptr;
    if (!mask)
        throw DriverError("there is no " + part + " on the " + side);
    // The mark goes to the middle of the collider's bounds, or to the mask's own position if it
    // has no collider.
    const Collider* collider = mask->CachedMaskCollider();
    const Vector2 place = collider ? collider->GetBounds().centre.XY() : mask->GetTransform()->Position().XY();

    const std::string kind = arguments.AreOver() ? "Blood" : arguments.Text("KIND");
    // Cut and None are no decal types but calls of their own, so they are tested before the name
    // is looked up in the enum. A cut also needs a direction, which is -1 in x on the left and 1
    // on the right.
    if (kind == "Cut")
        mask->AddCutDecal(place, {side == "left" ? -1.0f : 1.0f, 0});
    else if (kind == "None")
        mask->RemoveDecals();
    else if (const auto type = EnumFromName<DecalType>(kind))
        mask->AddDecal(*type, place);
    else
        throw DriverError("KIND must be Blood, Scorch, Acid, Cut or None, not " + kind);
    return "done";
}

// ---- The picture of all effects ----

constexpr Vector2 cell{250, 260}; // size of one picture of an effect, in units
constexpr float captionHeight = 30, captionSize = 22;
constexpr size_t momentCount = 3;

// Seconds until the effect's last particle has disappeared. A looped part counts as played once.
static float LengthOf(const SceneObject* effect)
{
    float length = 0;
    for (const EffectPart* part : effect->GetAllInChildren<EffectPart>(true))
    {
        // The last particle starts at the end of the duration or with the latest burst, whichever
        // is later. With a delay of 0.1, a duration of 1, a burst at 0.5 and lifetimes up to 2, a
        // part with a rate lasts 0.1 + 1 + 2 = 3.1 s; one with bursts alone lasts 0.1 + 0.5 + 2 =
        // 2.6 s.
        float start = part->rate > 0 || part->isLooped ? part->duration : 0;
        for (const Vector2 burst : part->bursts)
            start = std::max(start, burst.x);
        length = std::max(length, part->startDelay + start + part->lifetime.max);
    }
    return length;
}

static void ShowMoment(const SceneObject* effect, Transform* sheet, Vector2 middle, float moment)
{
    constexpr float step = 0.02f, speed = 700; // seconds; units/s of an effect that leaves a trail
    SceneObject* shown = Instantiate(effect, sheet);
    const auto parts = shown->GetAllInChildren<EffectPart>();
    const bool isMoving =
        std::any_of(parts.begin(), parts.end(), [](const EffectPart* part) { return part->spacing > 0; });
    // Simulates in small steps so that a moving effect gets many places along its way. The last
    // step is shortened to end exactly at the moment: 0.05 s is made of 0.02, 0.02 and 0.01.
    for (float time = 0; time < moment; time += step)
    {
        // The way leads from the left to about a third of a cell right of the middle, so that the
        // trail lies across the picture. For a moment of 0.5 s it starts at -350 + 83 = -267
        // units.
        const float way = isMoving ? (time - moment) * speed + cell.x / 3 : 0;
        shown->SetLocalPosition(middle + Vector2{way, 0});
        shown->Get<ParticleSystem>()->Simulate(std::min(step, moment - time), true, time == 0);
    }
}

static std::string SaveEffects(DriverArguments& arguments)
{
    const std::string file = arguments.Text("FILE");
    const std::vector<std::string> names = EffectsTable::Names();
    const Vector2 entry{cell.x * momentCount, cell.y + captionHeight};

    // With this number of columns, the entries fill a sheet of the screen's shape.
    const float aspect = static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
    // With c columns the sheet is c * entry.x wide and about n / c * entry.y high; setting the
    // ratio of both to the aspect gives this root. For 40 effects at 16:9 it is 5.24, so 6
    // columns, a width of 4500 and a height of 2531 units, in which 7 rows take 2030.
    const auto columnCount =
        static_cast<size_t>(std::ceil(std::sqrt(static_cast<float>(names.size()) * aspect * entry.y / entry.x)));
    const float width = entry.x * static_cast<float>(columnCount);
    const Vector2 size{width, width / aspect};

    SceneObject* sheet = SceneObject::Create("Effects");
    sheet->SetPosition({0, 100000, 0}); // away from the game
    auto* camera = SceneObject::Create("Camera", sheet)->Add<Camera>();
    camera->GetTransform()->SetLocalPosition(size / 2);
    camera->halfHeight = size.y / 2;
    camera->SkipBlend();
    camera->depth = INT32_MAX;
    // -1 sets every bit of the mask, so that effects of any layer are drawn.
    camera->layers = -1;
    camera->background = Color::FromHex(0x6488b8);

    for (size_t i = 0; i < names.size(); i++)
    {
        // The lower left corner of the entry. Rows count down from the top: with 6 columns, entry
        // 7 is in column 1 of row 1, at x = 750 and 580 units below the upper edge.
        const Vector2 corner{static_cast<float>(i % columnCount) * entry.x,
                             size.y - static_cast<float>(i / columnCount + 1) * entry.y};
        auto* caption = SceneObject::Create("Caption", sheet)->Add<Text>();
        caption->text = names[i];
        caption->size = captionSize;
        caption->sortingLayer = SortingLayer::Overlayer;
        caption->GetTransform()->SetLocalPosition(corner + Vector2{entry.x / 2, entry.y - captionHeight / 2});

        const SceneObject* effect = FindEffect(names[i]);
        const float length = LengthOf(effect);
        for (size_t moment = 0; moment < momentCount; moment++)
        {
            constexpr float shares[momentCount] = {0.08f, 0.35f, 0.7f};
            // The three middles lie 125, 375 and 625 units right of the corner; the caption has
            // the 30 units above the cells.
            const Vector2 middle = corner + Vector2{(static_cast<float>(moment) + 0.5f) * cell.x, cell.y / 2};
            ShowMoment(effect, sheet, middle, length * shares[moment]);
        }
    }

    constexpr float scale = 0.5f;
    const bool isSaved =
        FrameLoop::SavePicture(file, static_cast<int32_t>(size.x * scale), static_cast<int32_t>(size.y * scale));
    // Comes before the check, so that the sheet is also removed when saving has failed.
    sheet->Destroy();
    if (!isSaved)
        throw DriverError("no picture in " + file);
    return file;
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder(
        {"wound", "SIDE PART [KIND]",
         "marks the left or right fighter's body, head, arm_l, thigh_r...: Blood, Scorch, Acid, Cut; None heals",
         Wound}),
    DriverCommands::Adder({"effect", "NAME", "shows an effect, or ShockWave, in the middle of the view", ShowEffect}),
    DriverCommands::Adder({"effects", "FILE", "saves a picture of all effects, each at three moments", SaveEffects}),
};
