#include "EngineTest.h"
#include "GameTest.h"
#include "core/WeaponType.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/FrameLoop.h"
#include "engine/Input.h"
#include "engine/Log.h"
#include "engine/Physics.h"
#include "engine/SceneObject.h"
#include "engine/Screen.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIManager.h"
#include "render/FlatUIMask.h"
#include "render/FlatUIScrollView.h"
#include "render/ResourceManager.h"
#include "render/TextureCache.h"
#include "screens/GameScreen.h"
#include "screens/Tutorial.h"

namespace
{
class Toolkit : public EngineTest
{
protected:
    void SetUp() override
    {
        EngineTest::SetUp();
        camera = SceneObject::Create("InterfaceCamera")->Add<Camera>();
        camera->layers = static_cast<int32_t>(Layer::MaskOf(Layer::UI));
        FlatUIManager::Instance();
        FrameLoop::Advance(frame);
    }

    static FlatUIItem* AddButton(const char* name, Vector2 place, Vector2 size, Transform* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create(name, parent);
        object->SetLayer(Layer::UI);
        object->SetPosition(place);
        object->Add<BoxCollider>()->SetBox({}, {size, 1});
        return object->Add<FlatUIItem>();
    }

    void Touch(TouchPhase phase, Vector2 worldPoint)
    {
        Input::AddTouch(1, phase, camera->WorldToScreen(worldPoint));
        FrameLoop::Advance(frame);
    }

    static constexpr float frame = 0.02f; // s
    Ref<Camera> camera;
};

// Collects the names of the clicked items, in order.
class Clicks : public Component
{
public:
    void Listen(FlatUIItem* item) { item->OnClickUIItem += {this, &Clicks::Note}; }
    std::string names;

private:
    void Note(FlatUIItem* item) { names += item->Owner()->Name(); }
};

class Remover : public Component
{
public:
    void RemoveAt(Event<>& event, SceneObject* what)
    {
        event += {this, &Remover::Remove};
        object = what;
    }

private:
    void Remove() { object->Destroy(); }
    Ref<SceneObject> object;
};
} // namespace

TEST_F(Toolkit, LabelsFormatWhatTheyAreGiven)
{
    struct
    {
        const char* text;
        bool isPlain, isShort;
        const char* shown;
    } const cases[] = {
        {"12345", false, false, "12 345"},
        {"won 1234567 coins", false, false, "won 1 234 567 coins"},
        {"123", false, false, "123"},
        {"12345", false, true, "12.3k"},
        {"<color=rgb(255;0;0)>red</color> <b>", false, false, "red b"},
        {"2^^2 ^cF00Fred^", false, false, "2^2 red"},
        {"Bob12345^cF00F<3", true, true, "Bob12345^cF00F<3"}, // another player's name
    };
    auto* label = SceneObject::Create("Label")->Add<FlatTextMesh>();
    for (const auto& [text, isPlain, isShort, shown] : cases)
    {
        FlatTextMeshData data;
        data.text = text;
        data.isPlain = isPlain;
        data.useShortNumbers = isShort;
        label->SetData(data);
        EXPECT_EQ(label->FormattedText().ToString(), shown);
    }
}

TEST_F(Toolkit, ColoursStayWithTheirLetters)
{
    auto* label = SceneObject::Create("Label")->Add<FlatTextMesh>();
    label->SetText("1234567 ^CFF0000FFred ^c12");
    label->ForceBuild();
    ASSERT_EQ(label->text, "1 234 567 red ");
    ASSERT_EQ(label->tints.size(), 2u);
    EXPECT_EQ(label->tints[0].begin, label->text.find("red"));
    EXPECT_EQ(label->tints[0].top, Color(1, 0, 0, 1));
    EXPECT_EQ(label->tints[1].top, FlatColoredText::ErrorColor);
}

TEST_F(Toolkit, ALabelKeepsWithinItsBox)
{
    auto* label = SceneObject::Create("Label")->Add<FlatTextMesh>();
    FlatTextMeshData data;
    data.text = "one 12345 two three";
    data.maxTextLength = 150;
    const auto show = [&](LineBreakMode mode) {
        data.breakMode = mode;
        label->SetData(data);
        return label->FormattedText().ToString();
    };
    EXPECT_EQ(show(LineBreakMode::ScaleDown), "one 12 345 two three");
    EXPECT_LT(label->size, data.fontSize);

    const std::string broken = show(LineBreakMode::LineBreak);
    EXPECT_NE(broken.find('\n'), broken.npos);
    EXPECT_NE(broken.find("12 345"), broken.npos) << "numbers stay whole";
    EXPECT_LE(label->LocalBounds().Size().x, data.maxTextLength + data.fontSize);

    EXPECT_TRUE(show(LineBreakMode::ThreeDots).ends_with("..."));
    data.maxTextLength = 3;
    EXPECT_EQ(show(LineBreakMode::ThreeDots), "...");
    data.maxTextLength = 0;
    EXPECT_EQ(show(LineBreakMode::ThreeDots), "one 12 345 two three");
}

TEST_F(Toolkit, ALabelIsDrawnAsItsScaleAndKerningSay)
{
    auto* label = SceneObject::Create("Label")->Add<FlatTextMesh>();
    label->Owner()->SetLayer(Layer::UI);
    label->SetText("AVATAR");
    const auto drawn = [label] {
        label->ForceBuild();
        return label->MeshBounds();
    };
    const Vector3 plain = drawn().Size();
    constexpr float rims = 4; // tolerance in units: letters are fitted to whole pixels
    label->SetScale({2, 1});
    EXPECT_NEAR(drawn().Size().x, 2 * plain.x, rims);
    EXPECT_NEAR(drawn().Size().y, plain.y, rims);
    EXPECT_NEAR(label->LocalBounds().Size().x, 2 * plain.x, 4 * rims);

    label->SetScale({-1, 1});
    EXPECT_NEAR(drawn().centre.x, -plain.x / 2, 2 * rims) << "mirrored about its left end";
    const float kerned = drawn().Size().x, measured = label->GetEstimatedMeshBoundsForString("AVATAR").Size().x;
    label->SetKerning(false);
    const float gain = drawn().Size().x - kerned;
    EXPECT_GT(gain, 1);
    EXPECT_NEAR(label->GetEstimatedMeshBoundsForString("AVATAR").Size().x - measured, gain, 0.1f);

    camera->halfHeight = camera->PixelHeight() / 4; // two pixels in a unit
    label->MakePixelPerfect();
    EXPECT_EQ(label->Data().scale, Vector2(-0.5f, 0.5f));
}

TEST_F(Toolkit, ATapClicksTheButtonAndThenWhatHoldsIt)
{
    FlatUIItem* panel = AddButton("p", {0, 0}, {400, 400});
    FlatUIItem* button = AddButton("b", {50, 50}, {80, 80}, panel->GetTransform());
    FlatUIItem* other = AddButton("o", {-100, 50}, {80, 80});
    auto* clicks = SceneObject::Create("Clicks")->Add<Clicks>();
    for (FlatUIItem* item : {panel, button, other})
        clicks->Listen(item);

    const auto swipe = [&](Vector2 from, Vector2 to) {
        Touch(TouchPhase::Began, from);
        Touch(TouchPhase::Moved, to);
        Touch(TouchPhase::Ended, to);
        return std::exchange(clicks->names, "");
    };
    EXPECT_EQ(swipe({50, 50}, {60, 60}), "bp");
    EXPECT_EQ(swipe({50, 50}, {-100, 50}), "") << "lifted over another button";
    EXPECT_EQ(swipe({900, 900}, {50, 50}), "") << "began outside";

    FlatUIManager::Instance()->SetLockedForPopupAnimations(true);
    EXPECT_EQ(swipe({50, 50}, {50, 50}), "");
    FlatUIManager::Instance()->SetLockedForPopupAnimations(false);

    // Switching input off releases a pressed button without a click.
    Touch(TouchPhase::Began, {50, 50});
    FlatUIManager::Instance()->SetInputEnabled(false);
    EXPECT_FALSE(button->IsPressed() || panel->IsPressed());
    FlatUIManager::Instance()->SetInputEnabled(true);
    Touch(TouchPhase::Ended, {50, 50});
    EXPECT_EQ(clicks->names, "");
}

TEST_F(Toolkit, AButtonMayGoWithAnyOfItsEvents)
{
    for (const auto event : {&FlatUIItem::OnDown, &FlatUIItem::OnUp, &FlatUIItem::OnClick, &FlatUIItem::OnRelease})
    {
        FlatUIItem* button = AddButton("Button", {}, {40, 40});
        SceneObject::Create("Remover")->Add<Remover>()->RemoveAt(button->*event, button->Owner());
        const Ref left = button;
        Touch(TouchPhase::Began, {});
        Touch(TouchPhase::Ended, {});
        EXPECT_FALSE(left);
    }
}

TEST_F(Toolkit, AFingerLiftedDuringALockKeepsNoOtherAway)
{
    FlatUIItem* button = AddButton("b", {0, 0}, {80, 80});
    auto* clicks = SceneObject::Create("Clicks")->Add<Clicks>();
    clicks->Listen(button);
    Touch(TouchPhase::Began, {0, 0});
    FlatUIManager::Instance()->SetLockedForTransition(true);
    Touch(TouchPhase::Ended, {0, 0});
    FrameLoop::Advance(frame);
    EXPECT_TRUE(button->IsPressed()) << "a lock lets nothing go";

    FlatUIManager::Instance()->SetLockedForTransition(false);
    FrameLoop::Advance(frame);
    EXPECT_FALSE(button->IsPressed());
    EXPECT_EQ(clicks->names, "");
    Touch(TouchPhase::Began, {0, 0});
    Touch(TouchPhase::Ended, {0, 0});
    EXPECT_EQ(clicks->names, "b");
}

TEST_F(Toolkit, WhatAWindowHidesCannotBeTouched)
{
    auto* window = SceneObject::Create("List")->Add<FlatUIMask>();
    window->size = {400, 100};
    FlatUIItem* cell = AddButton("Cell", {0, 50}, {80, 80}, window->GetTransform());
    const FlatUIManager* manager = FlatUIManager::Instance();
    EXPECT_EQ(manager->ItemAt(camera->WorldToScreen({0, 40, 0})), cell);
    EXPECT_EQ(manager->ItemAt(camera->WorldToScreen({0, 60, 0})), nullptr);
}

TEST_F(Toolkit, WhatLiesInFrontTakesATouchAndTheGameGetsTheRest)
{
    const FlatUIItem* button = AddButton("b", {0, 0}, {80, 80});
    SceneObject* panel = SceneObject::Create("Panel"); // neither an item nor a picture
    panel->SetLayer(Layer::UI);
    panel->SetPosition({100, 0, 0});
    panel->Add<BoxCollider>()->SetBox({}, {200, 200, 1});
    const struct
    {
        Vector2 place;
        bool isPressed, isTaken;
    } cases[] = {{{-20, 0}, true, true}, {{20, 0}, false, true}, {{150, 0}, false, true}, {{-90, 0}, false, false}};
    for (const auto& [place, isPressed, isTaken] : cases)
    {
        Touch(TouchPhase::Began, place);
        EXPECT_EQ(button->IsPressed(), isPressed) << "at " << place.x;
        Touch(TouchPhase::Moved, {-300, 0});
        EXPECT_EQ(Input::Touches().front().isTaken, isTaken) << "at " << place.x;
        Touch(TouchPhase::Ended, {-300, 0});
    }

    FlatUIManager::Instance()->SetLockedForTransition(true);
    Touch(TouchPhase::Began, {-90, 0});
    EXPECT_TRUE(Input::Touches().front().isTaken) << "a screen is just coming";
    FlatUIManager::Instance()->SetLockedForTransition(false);
}

class GameButtons : public GameTest
{
};

// Tests buttons in the running game, with its cameras and its scene, in windows of different shapes.
TEST_F(GameButtons, AreFoundWhereAPlayerSeesThem)
{
    ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 1}));
    FrameLoop::Advance(Clock::fixedStep);
    StartNextDuel();
    AwaitScreen();
    const GUIScreenManager* screens = GUIScreenManager::Instance();
    auto* clicks = SceneObject::Create("Clicks")->Add<Clicks>();

    for (const auto& [width, height] : {std::pair{1308, 736}, {2560, 1080}, {736, 1308}})
    {
        Screen::Resize(width, height);
        FrameLoop::Advance(Clock::fixedStep);
        const Rect view = screens->uiCamera->WorldView();
        for (const Vector2 share : {Vector2{0.1f, 0.1f}, Vector2{0.5f, 0.5f}, Vector2{0.9f, 0.85f}})
        {
            SceneObject* button = SceneObject::Create("b", screens->GameScreen()->GetTransform());
            button->SetLayer(Layer::UI);
            button->SetPosition(Vector2{view.x + view.width * share.x, view.y + view.height * share.y});
            auto* picture = button->Add<FlatSlicedSprite>();
            picture->createsBoxCollider = true;
            picture->SetSprite("interface", "ui/button-green");
            picture->SetDimensions({120, 90});
            clicks->Listen(button->Add<FlatUIItem>());
            FrameLoop::Advance(Clock::fixedStep);

            const Vector2 half = picture->GetBounds().extents.XY() * 0.9f;
            const Vector2 corner = screens->uiCamera->WorldToScreen(button->Position() + Vector3(half));
            const Vector2 outside = screens->uiCamera->WorldToScreen(button->Position() + Vector3(half * 1.3f));
            for (const Vector2 point : {corner, outside})
                for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended})
                {
                    Input::AddTouch(1, phase, point);
                    FrameLoop::Advance(Clock::fixedStep);
                }
            EXPECT_EQ(std::exchange(clicks->names, ""), "b") << width << " x " << height << " at " << share.x;
            button->Destroy();
        }
    }
}

TEST_F(Toolkit, ScrolledContentRunsOnAndSpringsBack)
{
    FlatUIItem* background = AddButton("Background", {0, 0}, {600, 600});
    SceneObject* content = SceneObject::Create("Content");
    SceneObject* object = SceneObject::Create("View");
    object->SetActive(false);
    auto* view = object->Add<FlatUIScrollView>();
    view->backgroundBtn = background;
    view->contentContainer = content;
    view->contentLength = 1000;
    object->SetActive(true);

    const auto drag = [&](float distance, int32_t restingFrames = 0) {
        Touch(TouchPhase::Began, {0, 0});
        for (int step = 1; step <= 10; step++)
            Touch(TouchPhase::Moved, {0, distance * static_cast<float>(step) / 10});
        for (int i = 0; i < restingFrames; i++)
            Touch(TouchPhase::Moved, {0, distance});
        Touch(TouchPhase::Ended, {0, distance});
        return view->ContentOffsetValue();
    };
    const float released = drag(200);
    EXPECT_GT(released, 100);
    for (int i = 0; i < 200; i++)
        FrameLoop::Advance(frame);
    const float rested = view->ContentOffsetValue();
    EXPECT_GT(rested, released);

    view->ScrollTo(0);
    const float held = drag(200, 20);
    for (int i = 0; i < 200; i++)
        FrameLoop::Advance(frame);
    EXPECT_NEAR(view->ContentOffsetValue(), held, 1) << "a finger that rests before it lifts throws nothing";

    view->ScrollTo(0);
    EXPECT_LT(drag(-250), 0);
    for (int i = 0; i < 200; i++)
        FrameLoop::Advance(frame);
    EXPECT_EQ(view->ContentOffsetValue(), 0);

    for (const float steps : {-1.0f, 5.0f}) // down, and up beyond the beginning
    {
        Input::AddWheel(steps);
        for (int i = 0; i < 200; i++)
            FrameLoop::Advance(frame);
        EXPECT_EQ(view->ContentOffsetValue() > 50, steps < 0) << steps;
        EXPECT_GE(view->ContentOffsetValue(), 0) << steps;
    }
}

TEST_F(Toolkit, ASwipeCarriesAsFarAtEveryFrameRate)
{
    FlatUIItem* background = AddButton("Background", {0, 0}, {600, 600});
    auto* view = SceneObject::Create("View")->Add<FlatUIScrollView>();
    view->SetEnabled(false);
    view->backgroundBtn = background;
    view->contentContainer = SceneObject::Create("Content");
    view->contentLength = 100000;
    view->SetEnabled(true);

    const auto carried = [&](int framesPerSecond, int reportsPerSecond) {
        view->ScrollTo(0);
        Touch(TouchPhase::Began, {0, 0});
        float place = 0;
        for (int frames = 1; frames <= framesPerSecond / 5; frames++)
        {
            place = 1000 * std::floor(static_cast<float>(frames * reportsPerSecond) / framesPerSecond) /
                    static_cast<float>(reportsPerSecond);
            Input::AddTouch(1, TouchPhase::Moved, camera->WorldToScreen(Vector2{0, place}));
            FrameLoop::Advance(1.0f / framesPerSecond);
        }
        Input::AddTouch(1, TouchPhase::Ended, camera->WorldToScreen(Vector2{0, place}));
        FrameLoop::Advance(1.0f / framesPerSecond);
        const float released = view->ContentOffsetValue();
        for (int frames = 0; frames < 10 * framesPerSecond; frames++)
            FrameLoop::Advance(1.0f / framesPerSecond);
        return view->ContentOffsetValue() - released;
    };
    const float usual = carried(50, 50);
    EXPECT_GT(usual, 50);
    EXPECT_NEAR(carried(30, 30), usual, 0.15f * usual);
    EXPECT_NEAR(carried(150, 150), usual, 0.15f * usual);
    EXPECT_NEAR(carried(150, 75), usual, 0.15f * usual) << "a finger that reports every second frame";
}

TEST_F(Toolkit, ScrolledContentKeepsUnderTheFingerInEveryWindow)
{
    for (const float scale : {0.5f, 1.0f, 2.0f}) // the interface's scale in small and large windows
    {
        SceneObject* interface = SceneObject::Create("Interface");
        interface->SetLocalScale({scale, scale, 1});
        FlatUIItem* background = AddButton("Background", {0, 0}, {600, 600}, interface);
        auto* view = SceneObject::Create("View", interface)->Add<FlatUIScrollView>();
        view->SetEnabled(false);
        view->backgroundBtn = background;
        view->contentContainer = SceneObject::Create("Content", interface);
        view->contentLength = 1000;
        view->SetEnabled(true);

        Touch(TouchPhase::Began, {0, 0});
        for (int frames = 0; frames < 20; frames++)
            Touch(TouchPhase::Moved, {0, 10.0f * static_cast<float>(std::min(frames, 10))});
        EXPECT_NEAR(view->contentContainer->Position().y, 90, 1) << scale; // the first move only starts the drag
        Touch(TouchPhase::Ended, {0, 100});
        interface->Destroy();
        FrameLoop::Advance(frame);
    }
}

TEST_F(Toolkit, OnlyCollectionsThatNobodyShowsAreLetGo)
{
    auto* sprite = SceneObject::Create("Coin")->Add<FlatSprite>();
    sprite->SetSprite("interface", "ui/coin");
    auto& collection = FlatSpriteCollectionData::Get("interface");
    auto* resources = ResourceManager::Instance();
    resources->generalSpriteCollections = {{SpriteCollectionType::GUIMenuScreen, {"interface"}}};

    resources->UnloadGeneralSpriteCollections();
    EXPECT_TRUE(collection.IsLoaded());
    sprite->SetSpriteId(100000);
    EXPECT_EQ(sprite->SpriteId(), collection.Count() - 1);

    sprite->Owner()->Destroy();
    FrameLoop::Advance(frame);
    resources->UnloadGeneralSpriteCollections();
    EXPECT_FALSE(collection.IsLoaded());
}

class GameCollections : public GameTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(StartInMenu());
        Run(0.2f); // until the menu has unloaded what it no longer needs
        resources = ResourceManager::Instance();
    }
    static void Load(const std::string& name) { FlatSpriteCollectionData::Get(name).Inst(); }
    static bool IsLoaded(const std::string& name) { return FlatSpriteCollectionData::Get(name).IsLoaded(); }

    ResourceManager* resources = nullptr;
};

TEST_F(GameCollections, AllThatAreListedAreThere)
{
    std::vector<std::string> names = resources->skeletonsSpiteCollections;
    for (const auto& entry : resources->charactersSpriteCollections)
        names.insert(names.end(), entry.spriteCollections.begin(), entry.spriteCollections.end());
    for (const auto& entry : resources->generalSpriteCollections)
        names.insert(names.end(), entry.spriteCollections.begin(), entry.spriteCollections.end());
    EXPECT_GT(names.size(), 300u);
    for (const std::string& name : names)
        EXPECT_TRUE(Files::Exists(Files::AssetPath(name + ".atlas.json"))) << name;
}

TEST_F(GameCollections, EachUnloadTakesItsOwnKindAtItsTime)
{
    using enum CharacterNameType;
    const std::string alien = "fighters/2", beefy = "fighters/4", shared = "fighters/5";
    resources->charactersSpriteCollections.push_back({Alien, {shared}});
    for (const std::string& name : {alien, beefy, shared, std::string("props"), std::string("limbs")})
        Load(name);

    resources->UnloadEachCharacterSpriteCollections({Alien});
    EXPECT_FALSE(IsLoaded(beefy));
    EXPECT_TRUE(IsLoaded(alien) && IsLoaded(shared) && IsLoaded("props"));

    resources->UnloadCharacterSpriteCollections(Alien, 0.5f);
    resources->UnloadSkeletonSpriteCollections(-1);
    FlatSpriteCollectionData::Get("limbs").AddRetainCount(resources);
    EXPECT_TRUE(IsLoaded("limbs"));
    Run(0.4f);
    EXPECT_FALSE(IsLoaded("limbs")) << "whoever holds it";
    FlatSpriteCollectionData::Get("limbs").RemoveRetainCount(resources);
    EXPECT_TRUE(IsLoaded(alien));
    Run(0.2f);
    EXPECT_FALSE(IsLoaded(alien));

    resources->UnloadGeneralSpriteCollections();
    EXPECT_FALSE(IsLoaded("props"));
    EXPECT_TRUE(IsLoaded("interface")) << "the menu shows it";
}

TEST_F(GameCollections, TheMenusPicturesGoAndAMatchHasItsOwnAtHand)
{
    EXPECT_TRUE(IsLoaded("modes") && IsLoaded("medals"));
    EnterMatch();
    Run(1.5f);
    EXPECT_FALSE(IsLoaded("modes") || IsLoaded("medals"));
    const int64_t filesRead = Files::ReadCount();
    Load("treasures");
    Load("popups");
    EXPECT_EQ(Files::ReadCount(), filesRead);
}

TEST_F(GameCollections, AHuntKeepsThoseOfTheLastFiveWeaponsThatItExplained)
{
    StartDuel(CharacterNameType::Lumberjack, CharacterNameType::Shark, GameType::AppleShoot);
    AwaitScreen();
    Run(1.5f);
    using enum WeaponType;
    const WeaponType explained[] = {Card, Mjolnir, NeonDisk, Gamepad, Propeller, Card, Cleaver, Shovel};
    const auto icon = [](WeaponType type) { return "weapon-icons/" + std::to_string(static_cast<int32_t>(type)); };
    for (const WeaponType type : explained)
        Load(icon(type));
    for (const WeaponType type : explained)
    {
        LevelsManager::Instance()->CurrentLevel()->CreateWeapon(type);
        Tutorial::OnTutorialWillAppear();
        Run(0.1f);
    }
    for (const WeaponType type : explained)
        EXPECT_EQ(IsLoaded(icon(type)), type != Mjolnir && type != NeonDisk) << icon(type);
}

TEST_F(Toolkit, EveryAsynchronousLoadAnswersEveryCaller)
{
    struct Asker : public Component
    {
        void Take(std::shared_ptr<Texture> texture) { answers += texture != nullptr; }
        int answers = 0;
    };
    auto* first = SceneObject::Create("First")->Add<Asker>();
    auto* second = SceneObject::Create("Second")->Add<Asker>();
    TextureCache::UnloadTexture("effects.picture");
    TextureCache::LoadTextureAsync("effects.picture", {first, &Asker::Take});
    TextureCache::LoadTextureAsync("effects.picture", {second, &Asker::Take}); // while the first is still loading
    EXPECT_TRUE(TextureCache::HasIncompleteDownloads());
    FrameLoop::Advance(frame);
    FrameLoop::Advance(frame);
    TextureCache::LoadTextureAsync("effects.picture", {second, &Asker::Take});
    EXPECT_EQ(first->answers, 1);
    EXPECT_EQ(second->answers, 2);

    TextureCache::LoadTextureAsync("effects.png", {second, &Asker::Take}, TextureProviderKind::Stream);
    EXPECT_EQ(second->answers, 3) << "a stream answers at once";
    TextureCache::UnloadTexture("effects.png");

    // A load that is stopped calls no callback and keeps no texture.
    TextureCache::UnloadTexture("effects.picture");
    TextureCache::LoadTextureAsync("effects.picture", {first, &Asker::Take});
    TextureCache::GetProviderForPath("effects.picture")->StopLoading();
    FrameLoop::Advance(frame);
    FrameLoop::Advance(frame);
    EXPECT_EQ(first->answers, 1);
    EXPECT_FALSE(TextureCache::GetProviderForPath("effects.picture")->IsLoaded());
}
