#include "GameTest.h"
#include "LocalServer.h"
#include "core/AssetLink.h"
#include "engine/Files.h"
#include "engine/Scene.h"
#include "engine/Template.h"
#include "platform/JSWrapper.h"
#include "platform/bundles/AssetBundles.h"
#include "render/FlatProgressBar.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/TextureManager.h"
#include "session/GameScene.h"
#include "session/LaunchNotice.h"
#include "session/LaunchScene.h"

#include <filesystem>
#include <nlohmann/json.hpp>

using ServerFiles = std::map<std::string, std::string>; // contents by file name

// Tests of a game that downloads its asset bundles from a local server.
class BundlesTest : public GameTest
{
protected:
    void SetUp() override
    {
        std::string pattern = std::filesystem::temp_directory_path() / "bundles-XXXXXX";
        folder = mkdtemp(pattern.data());
    }
    void TearDown() override
    {
        GameTest::TearDown();
        std::filesystem::remove_all(folder);
    }

    static std::string Bundle(const std::string& name, const std::string& file)
    {
        return std::to_string(file.size()) + " " + name + "\n\n" + file;
    }
    static ServerFiles WithManifest(ServerFiles files)
    {
        nlohmann::json manifest = nlohmann::json::object();
        for (const auto& [name, file] : files)
            manifest[name] = AssetBundles::HashOf(file);
        files["AssetBundles"] = manifest.dump();
        return files;
    }
    static ServerFiles WholeGame()
    {
        return WithManifest({{"game", Bundle("Hero.png", *Files::ReadText(Files::AssetPath("ads/pillows.png")))},
                             {"dynassets", "\n"},
                             {"introscene", "\n"}});
    }

    void StartEngine() const
    {
        Log::SetQuiet(true);
        TutorialManager::AreLessonsOn = false;
        ASSERT_TRUE(FrameLoop::Start({.hasWindow = false, .seed = 1, .preferencesFolder = folder}));
    }
    static void UseServer(const LocalServer& server)
    {
        JSWrapper::inst()->ResourceFrom = eResourceFrom::RESURL;
        JSWrapper::inst()->ResUrl = server.Address();
    }
    void Launch(const LocalServer& server) const
    {
        ASSERT_NO_FATAL_FAILURE(StartEngine());
        LaunchGame();
        UseServer(server);
    }
    // Sleeps in each frame, since the server answers in real time.
    static bool Await(const std::function<bool()>& isDone)
    {
        for (int32_t frame = 0; frame < 3000 && !isDone(); frame++)
        {
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            FrameLoop::Advance(0.1f);
        }
        return isDone();
    }
    static bool IsGameThere()
    {
        const GUIScreenManager* screens = GUIScreenManager::InstanceIfExist();
        return screens && screens->ActiveScreen() == GUIScreenType::Main;
    }
    std::vector<std::string> KeptFiles() const
    {
        std::vector<std::string> names;
        std::error_code none;
        for (const auto& file : std::filesystem::directory_iterator(folder + "/bundles", none))
            names.push_back(file.path().filename());
        std::ranges::sort(names);
        return names;
    }

    std::string folder; // for the player's data and the downloaded bundles
};

TEST_F(BundlesTest, ASecondStartAsksForTheManifestAlone)
{
    const LocalServer server(WholeGame());
    for (const int32_t requests : {4, 5})
    {
        ASSERT_NO_FATAL_FAILURE(Launch(server));
        ASSERT_TRUE(Await(IsGameThere));
        EXPECT_EQ(server.RequestCount(), requests);
        EXPECT_EQ(KeptFiles().size(), 3u);
        FrameLoop::Stop();
    }

    // Of a new version, only the manifest and changed or damaged files are downloaded.
    ServerFiles files = WholeGame();
    files.erase("AssetBundles");
    files["introscene"] = Bundle("Sky.png", "");
    const LocalServer newServer(WithManifest(files));
    Files::WriteWhole(folder + "/bundles/game-" + AssetBundles::HashOf(files["game"]), files["game"].substr(0, 100));
    ASSERT_NO_FATAL_FAILURE(Launch(newServer));
    ASSERT_TRUE(Await(IsGameThere));
    EXPECT_EQ(newServer.RequestCount(), 3);
    const std::vector<std::string> kept{"dynassets-" + AssetBundles::HashOf("\n"),
                                        "game-" + AssetBundles::HashOf(files["game"]),
                                        "introscene-" + AssetBundles::HashOf(files["introscene"])};
    EXPECT_EQ(KeptFiles(), kept);

    JSWrapper::inst()->LoadAllAssets("game");
    const AssetLink hero = AssetLink::FromPath("Assets/Resources/AssetBundles/Game/Hero.png");
    ASSERT_TRUE(hero.GetInstance());
    EXPECT_GT(hero.GetInstance()->Get<FlatSpriteFromTexture>()->LocalBounds().Size().x, 100);
    EXPECT_FALSE(AssetLink::FromPath("Assets/Resources/AssetBundles/Game/Villain.png").GetAsset());
}

TEST_F(BundlesTest, AnAtlasOfTheStreamingAssetsComesFromItsBundle)
{
    const std::string picture = *Files::ReadText(Files::AssetPath("ads/pillows.png"));
    const LocalServer server(
        WithManifest({{"game", "\n"}, {"dynassets", Bundle("City.png", picture)}, {"introscene", "\n"}}));
    ASSERT_NO_FATAL_FAILURE(Launch(server));
    ASSERT_TRUE(Await(IsGameThere));

    const struct
    {
        const char* path;
        bool areFilesRead, isFound;
    } cases[] = {{"FlatTextures/2x/City.png", false, true},
                 {"FlatTextures/2x/City.png", true, false},
                 {"FlatTextures/Desert.png", false, false},
                 {"ads/pillows.png", false, false},
                 {"ads/pillows.png", true, true}};
    for (const auto& [path, areFilesRead, isFound] : cases)
    {
        TextureConfig::LoadFromStreamingAssets = areFilesRead;
        const auto texture = TextureManager::LoadTexture(std::string("Assets/StreamingAssets/") + path, false);
        EXPECT_EQ(texture->Width() > 4, isFound) << path << (areFilesRead ? " as a file" : "");
    }
    TextureConfig::LoadFromStreamingAssets = false;
}

TEST_F(BundlesTest, EveryFailureEndsInAnAnswerAndLeavesNothing)
{
    ServerFiles files =
        WithManifest({{"other", "this"}, {"missing", ""}, {"silence", ""}, {"damaged", "12 Hero.png\n\n"}});
    files["other"] = "that";
    files.erase("missing");
    const LocalServer server(files);
    ASSERT_NO_FATAL_FAILURE(StartEngine());
    UseServer(server);

    bool isThere = false;
    JSWrapper::inst()->DownloadManifest([&isThere](bool value) { isThere = value; });
    ASSERT_TRUE(Await([&isThere] { return isThere; }));
    for (const auto& [name, requests] :
         {std::pair{"other", 3}, {"missing", 3}, {"silence", 3}, {"Damaged", 1}, {"unnamed", 0}})
    {
        const int32_t before = server.RequestCount();
        int32_t answers = 0;
        for (int32_t asker = 0; asker < 2; asker++)
            JSWrapper::inst()->DownloadFile(name,
                                            [&answers](const AssetBundle* bundle) { answers += bundle ? 10 : 1; });
        EXPECT_TRUE(Await([&answers] { return answers > 0; })) << name;
        EXPECT_EQ(answers, 2) << name;
        EXPECT_EQ(server.RequestCount() - before, requests) << name;
    }
    EXPECT_LE(KeptFiles().size(), 1u) << "the damaged one is as it was published";

    std::vector<std::pair<int32_t, int32_t>> progress;
    bool isOver = false;
    JSWrapper::inst()->DownloadFiles(
        {"other", "unnamed"}, [&isOver] { isOver = true; },
        [&progress](int32_t number, int32_t count) { progress.emplace_back(number, count); });
    ASSERT_TRUE(Await([&isOver] { return isOver; }));
    EXPECT_EQ(progress, (std::vector<std::pair<int32_t, int32_t>>{{0, 2}, {1, 2}}));
}

TEST_F(BundlesTest, OneStoreFetchesAFileWithoutAManifestAndDoesNotKeepIt)
{
    const LocalServer server(ServerFiles{{"extra", "\n"}});
    ASSERT_NO_FATAL_FAILURE(StartEngine());
    UseServer(server);
    JSWrapper::inst()->Platform = ePlatforms::VELA;
    std::optional<bool> isThere;
    JSWrapper::inst()->DownloadOneFile("Extra", [&isThere](const AssetBundle* bundle) { isThere = bundle; });
    ASSERT_TRUE(Await([&isThere] { return isThere.has_value(); }));
    EXPECT_TRUE(*isThere);
    EXPECT_EQ(server.RequestCount(), 1);
    EXPECT_TRUE(KeptFiles().empty());
}

TEST_F(BundlesTest, AManifestCannotNameFilesElsewhere)
{
    const std::string hash = AssetBundles::HashOf("");
    for (const std::string& manifest :
         {"{\"../game\":\"" + hash + "\"}", "{\"Game\":\"" + hash + "\"}", "{\"game\":\"/" + hash.substr(1) + "\"}",
          std::string("{\"game\":7}"), std::string("[]"), std::string("half a mani")})
    {
        const LocalServer server({{"AssetBundles", manifest}});
        ASSERT_NO_FATAL_FAILURE(StartEngine());
        UseServer(server);
        std::optional<bool> answer;
        JSWrapper::inst()->DownloadManifest([&answer](bool value) { answer = value; });
        EXPECT_TRUE(Await([&answer] { return answer.has_value(); }));
        EXPECT_EQ(answer, false) << manifest;
        FrameLoop::Stop();
    }
}

TEST_F(BundlesTest, ThePlayerCanTryAgain)
{
    ServerFiles withoutScene = WholeGame();
    withoutScene.erase("introscene");
    const LocalServer nothing({}), half(withoutScene), whole(WholeGame());
    ASSERT_NO_FATAL_FAILURE(Launch(nothing));
    for (const LocalServer* next : {&half, &whole})
    {
        ASSERT_TRUE(Await([] { return !Scene::FindAll<LaunchNotice>().empty(); }));
        EXPECT_FALSE(GUIScreenManager::InstanceIfExist());
        UseServer(*next);
        GUIButton* button = ButtonIn(Scene::FindAll<LaunchNotice>().front()->Owner(), "ui.button.again");
        ASSERT_TRUE(button);
        button->SimulateClick();
        FrameLoop::Advance(0.1f);
    }
    EXPECT_TRUE(Await(IsGameThere));
}

TEST_F(BundlesTest, TheBarShowsHowMuchHasCome)
{
    const LocalServer server(WholeGame());
    ASSERT_NO_FATAL_FAILURE(Launch(server));
    FrameLoop::Advance(0.1f);
    std::vector<int64_t> shown; // percent
    ASSERT_TRUE(Await([&shown] {
        for (const LoadingBar* bar : Scene::FindAll<LoadingBar>())
            shown.push_back(std::lround(bar->progress->FillAmount() * 100));
        return IsGameThere();
    }));
    EXPECT_TRUE(std::ranges::is_sorted(shown));
    // The bar's values while the manifest, the first and the second file are loaded, and at the end.
    for (const int64_t stage : {0, 30, 50, 100})
        EXPECT_TRUE(std::ranges::binary_search(shown, stage)) << stage;
}

TEST_F(BundlesTest, OneStoreHasAClockInPlaceOfTheBar)
{
    for (const ePlatforms platform : {ePlatforms::ORBIAPK, ePlatforms::VELA})
    {
        ASSERT_NO_FATAL_FAILURE(StartEngine());
        Instantiate(JSWrapper::MakeTemplate())->Get<JSWrapper>()->Platform = platform;
        GameScene::Open("LaunchTest", LoadSceneMode::Single);
        EXPECT_EQ(Scene::FindAll<LoadingBar>().empty(), platform == ePlatforms::VELA);
        EXPECT_EQ(SceneObject::Find("Clock")->IsActive(), platform == ePlatforms::VELA);
        EXPECT_TRUE(Await(IsGameThere));
        FrameLoop::Stop();
    }
}

TEST_F(BundlesTest, ASceneSaysWhetherItIsThere)
{
    const LocalServer server(WithManifest({{"game", "\n"}}));
    ASSERT_NO_FATAL_FAILURE(StartEngine());
    UseServer(server);
    bool isReady = false;
    JSWrapper::inst()->DownloadManifest([&isReady](bool value) { isReady = value; });
    ASSERT_TRUE(Await([&isReady] { return isReady; }));

    std::function<bool()> isOpen = [] { return false; };
    const auto load = [&isOpen](const std::string& scene) {
        JSWrapper::inst()->LoadSceneAsync(scene, LoadSceneMode::Single,
                                          [&isOpen](std::function<bool()> answer) { isOpen = std::move(answer); });
    };
    load("IntroScene");
    EXPECT_FALSE(isOpen) << "the manifest doesn't name it";
    load("Game");
    ASSERT_TRUE(Await([&isOpen] { return isOpen && isOpen(); }));
    EXPECT_TRUE(IsGameThere());
}
