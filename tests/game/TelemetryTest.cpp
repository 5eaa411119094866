#include "DebugButtons.h"
#include "OtherSide.h"
#include "core/GameType.h"
#include "engine/Table.h"
#include "online/GameCenterManager.h"
#include "platform/CVAdsManager.h"
#include "platform/telemetry/CnativeKestromImplementation.h"
#include "platform/telemetry/EngineLogsKestromImplementation.h"
#include "platform/telemetry/GameKestrom.h"
#include "platform/telemetry/GameKestromWebGL.h"
#include "platform/telemetry/KestromSimple.h"
#include "progression/TournamentManager.h"

#include <nlohmann/json.hpp>

class TelemetryTest : public OtherSideTest
{
};

TEST_F(TelemetryTest, AnEventIsSentAsJsonAndItsAnswersComeToTheMainThread)
{
    GameKestrom* reports = GameKestrom::Instance();
    reports->PostEvent("init", {{"wallet", 12}});
    EXPECT_EQ(device.TakeCalls(), "") << "nobody is there to take it";

    auto* service = reports->Owner()->Add<CnativeKestromImplementation>();
    reports->SetImplementation(service);
    reports->PostEvent("init", {{"wallet", 12}, {"fighters", {"shark", "ghost"}}, {"name", "a\"b\xff"}, {"none", {}}});
    EXPECT_EQ(device.TakeCalls(),
              "cvkestrom.PostEvent('init', '{\"fighters\":[\"shark\",\"ghost\"],\"name\":\"a\\\"b\uFFFD\","
              "\"none\":null,\"wallet\":12}')\n");
    reports->SetGlobalParameters({});
    reports->SetGlobalParameters({{"country", "XX"}, {"wins", 3}});
    EXPECT_EQ(device.TakeCalls(), "cvkestrom.SetGlobalParameters(2 texts, 2 texts)\n");

    std::thread::id heardOn;
    std::string heard;
    service->SetTransmissionSuccessCallback([&](const std::string& data, const std::string& request) {
        heardOn = std::this_thread::get_id();
        heard += request + "(" + data + ")";
    });
    std::thread([] {
        KestromImplementation::TransmissionSuccessCallback("received", "first");
        KestromImplementation::TransmissionFailureCallback(404, "nobody listens");
        KestromImplementation::TransmissionSuccessCallback("", "second");
    }).join();
    EXPECT_EQ(heard, "");
    Run(0.02f);
    EXPECT_EQ(heard, "first(received)second()");
    EXPECT_EQ(heardOn, std::this_thread::get_id());
    service->SetTransmissionSuccessCallback(nullptr);
}

TEST_F(TelemetryTest, TheServiceThatOnlyLogsStartsAndStops)
{
    std::string heard;
    auto* service = GameKestrom::Instance()->Owner()->Add<EngineLogsKestromImplementation>();
    service->SetOnStartCallback([&] { heard += "started "; });
    service->SetOnStopCallback([&] { heard += "stopped "; });
    service->SetTransmissionSuccessCallback([&](const std::string& data, const std::string&) { heard += data; });
    service->KestromStart();
    service->KestromStop();
    service->TransmissionSuccessCallback("", "");
    EXPECT_EQ(service->PostEvent("init", {}), -1);
    Run(0.02f);
    EXPECT_EQ(heard, "started stopped _receivedDataString_");

    GameKestrom::Instance()->SetImplementation(service);
    GameKestrom::Instance()->SetCallbacks();
    heard.clear();
    service->KestromStart();
    service->KestromStop();
    service->TransmissionSuccessCallback("", "");
    Run(0.02f);
    EXPECT_EQ(heard, "") << "the manager's own handlers have taken their place";
}

// A session begins whenever the player comes back, unless an advertisement or a sign-in took him away.
TEST_F(TelemetryTest, OnlyAnAdvertisementThatIsShownHoldsTheSession)
{
    const struct
    {
        const char* name;
        void (*happens)();
        bool isSameSession;
    } cases[] = {{"a shown one", [] { CVAdsManager::OnInterstitialShow(true); }, true},
                 {"which ended", [] { CVAdsManager::OnInterstitialFinish(); }, false},
                 {"one that failed", [] { CVAdsManager::OnVideoShow(false); }, false},
                 {"a sign-in", [] { GameCenterManager::OnWillAuthenticate(); }, true},
                 {"which failed", [] { GameCenterManager::OnAuthentication(false); }, false}};
    GameKestrom* session = GameKestrom::Instance();
    for (const auto& [name, happens, isSameSession] : cases)
    {
        happens();
        const int64_t begin = session->SessionBeginDate();
        Run(1);
        session->OnApplicationPause(false);
        EXPECT_EQ(session->SessionBeginDate() == begin, isSameSession) << name;
    }
}

TEST_F(TelemetryTest, ATypedEventFillsTheModulesOwn)
{
    using namespace KestromSimple;
    EXPECT_EQ(ClientInit().SetGender("x"), Result::Ok) << "there is no module";
    EXPECT_EQ(device.TakeCalls(), "cvkestrom.ClientInitCreate()\n");

    device.answers = {{"ClientInitCreate", int64_t{7}},
                      {"ClientInitSetEmail", 18},
                      {"ClientInitSetLong", 70}, // an unknown result number
                      {"ClientInitPost", -1}};
    {
        ClientInit event;
        EXPECT_EQ(event.SetDateOfBirth(2001, 2, 3), Result::Ok);
        EXPECT_EQ(event.SetEmail("nobody"), Result::EmailInvalid);
        EXPECT_EQ(event.SetLong("wins", 5), Result::InvalidResult);
        EXPECT_EQ(event.Post(), Result::InvalidResult);
        event.Dispose();
    }
    EXPECT_EQ(device.TakeCalls(), "cvkestrom.ClientInitCreate()\n"
                                  "cvkestrom.ClientInitSetDateOfBirth(7, '2001-02-03')\n"
                                  "cvkestrom.ClientInitSetEmail(7, 'nobody')\n"
                                  "cvkestrom.ClientInitSetLong(7, 'wins', 5)\n"
                                  "cvkestrom.ClientInitPost(7)\n"
                                  "cvkestrom.ClientInitDestroy(7)\n");
}

struct RecordingKestrom : Component, KestromImplementation
{
    int32_t PostEvent(const std::string& type, const Parameters& parameters) override
    {
        heard += type + nlohmann::json(parameters).dump();
        return 0;
    }
    void SetGameName(const std::string& name) override { heard += "game " + name + "; "; }
    void SetEnvironment(const std::string& environment) override { heard += "in " + environment + "; "; }
    void SetSender(const std::string& sender) override { heard += "from " + sender + "; "; }
    std::string heard;
    REFLECT(RecordingKestrom)
};

TEST_F(TelemetryTest, TheServiceIsToldWhoSendsAndWithWhichKey)
{
    const std::string settings = R"({"gameName":"overarm","apikeyDevelopment":"trial","apikeyProduction":"real"})";
    auto* reports = SceneObject::Create("Reports")->Add<KestromManager>();
    ASSERT_TRUE(TableReader::ReadText(settings, Reflected(*reports), "the test"));
    const auto introduce = [reports] {
        reports->SetApiKey();
        reports->SetGameName();
        reports->SetEnvironment();
        reports->SetSender();
    };
    introduce(); // without a service
    EXPECT_EQ(reports->ApiKey(), "trial");

    auto* service = reports->Owner()->Add<RecordingKestrom>();
    reports->SetImplementation(service);
    introduce();
    EXPECT_EQ(service->heard, "game overarm; in development; from client; ");
}

TEST_F(TelemetryTest, ADeveloperIsToldWhyAValueIsMissing)
{
    EXPECT_EQ(KestromManager::GetDbgParameter_str("host", [] { return "here"; }), "host: here");
    EXPECT_EQ(KestromManager::GetDbgParameter_str("host", [] { return ""; }), "host: NULL OR EMPTY");
    EXPECT_EQ(KestromManager::GetDbgParameter_str("host", nullptr), "host: NO GETTER");
    EXPECT_EQ(KestromManager::GetDbgParameter_int("interval", [] { return -1; }), "interval: -1");
    EXPECT_EQ(KestromManager::GetDbgParameter_int("interval", nullptr), "interval: NO GETTER");
}

TEST_F(TelemetryTest, ADeveloperSendsAnEventByHand)
{
    GUIScreenManager::Instance()->Owner()->SetActive(false); // so that taps press only the debug buttons
    auto* byHand = SceneObject::Create("ByHand")->Add<GameKestromWebGL>();
    auto* service = byHand->Owner()->Add<RecordingKestrom>();
    byHand->SetImplementation(service);
    SceneObject::Create("Overlay")->Add<DebugOverlay>();
    Run(0.1f);
    for (const char* button : {"StartKestrom", "StopKestrom", "AddEvent"})
        PressDebugButton(button);
    EXPECT_EQ(service->heard, R"(init{"country":"XX","wallet_nuggets":12,"wallet_passes":34})");
}

TEST_F(TelemetryTest, TextsForTelemetryAreEscaped)
{
    const struct
    {
        std::string text, escaped;
    } cases[] = {{"", ""}, {"a/b", "a\\/b"}, {"\x01\x1f", "\\u0001\\u001F"}, {"\"\\\n", "\\\"\\\\\\n"}, {"мир", "мир"}};
    for (const auto& [text, escaped] : cases)
        EXPECT_EQ(GameKestrom::CleanForJSON(text), escaped);
}

TEST_F(TelemetryTest, WhatIsNoSingleModeIsReportedAsInvalid)
{
    using KestromIds::GameMode;
    const struct
    {
        GameType type;
        TournamentDifficultType difficulty;
        const GameMode& mode;
    } cases[] = {{GameType::BirdsHunt, TournamentDifficultType::Hard, GameMode::BIRDS_HUNT},
                 {GameType::Tournament, TournamentDifficultType::Medium, GameMode::TOURNMENT_NOMAL},
                 {GameType::Tournament, TournamentDifficultType::None, GameMode::INVALID},
                 {GameType::None, TournamentDifficultType::Easy, GameMode::INVALID},
                 // 17: the bits of two modes.
                 {static_cast<GameType>(17), TournamentDifficultType::Easy, GameMode::INVALID}};
    for (const auto& [type, difficulty, mode] : cases)
        EXPECT_EQ(&GameMode::GameTypeToGameMode(type, difficulty), &mode) << static_cast<int32_t>(type);
}
