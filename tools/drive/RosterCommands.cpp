#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"
#include "Sheet.h"
#include "core/GameType.h"
#include "duel/ArrowDragger.h"
#include "duel/CameraController.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "fighters/Character.h"
#include "session/ObjectsSpawner.h"
#include "session/StartGame.h"
#include "weapons/WeaponGeneral.h"

// Saves pictures of all fighters or all their weapons. Each fighter is shown in a duel against itself.

static Level& CurrentLevel() { return *LevelsManager::Instance()->CurrentLevel(); }
static const Camera& DuelCamera() { return *CurrentLevel().GetCameraController()->CachedCamera(); }

static void StartDuelAgainstItself(CharacterNameType fighter)
{
    StartDuel(fighter, fighter, GameType::VSHuman, LocationType::Brooklyn);
    Driver::AwaitScreen();
}

static const std::vector<CharacterNameType>& Fighters() { return ObjectsSpawner::Instance()->CharactersNameTypes(); }

// Shows each fighter twice: aiming, and hit by its own weapon.
static std::string DrawFighters(DriverArguments& arguments)
{
    constexpr float longestFlight = 4, fall = 0.25f; // seconds
    const std::string file = arguments.Text("FILE");
    Sheet sheet(1, 300, 14, Fighters().size() * 2);
    constexpr Vector3 face(0, 60);
    for (const CharacterNameType fighter : Fighters())
    {
        StartDuelAgainstItself(fighter);
        DuelPlayer::AimAtOpponent();
        sheet.Add(DuelCamera(), CurrentLevel().ActiveCharacter()->BodyTransform()->Position() + face);
        DuelPlayer::Release();
        const Character& victim = *CurrentLevel().InactiveViveze();
        for (float time = 0; time < longestFlight && !victim.RootRigidBody(); time += 0.02f)
            Driver::AdvanceFrame();
        Driver::Run(fall);
        sheet.Add(DuelCamera(), victim.BodyTransform()->Position() + face);
    }
    return sheet.Save(file) ? file : throw DriverError("no picture in " + file);
}

// Shows each fighter's weapon three times: in the hand, thrown to the right, and thrown to the left.
static std::string DrawWeapons(DriverArguments& arguments)
{
    constexpr float flight = 0.3f; // seconds
    const std::string file = arguments.Text("FILE");
    Sheet sheet(2, 230, 15, Fighters().size() * 3);
    for (const CharacterNameType fighter : Fighters())
    {
        StartDuelAgainstItself(fighter);
        for (const bool isFirst : {true, false})
        {
            DuelPlayer::AimAtOpponent();
            const WeaponGeneral& weapon = *CurrentLevel().CurrentWeapon();
            if (isFirst)
                sheet.Add(DuelCamera(), weapon.GetTransform()->Position());
            DuelPlayer::Release();
            Driver::Run(flight);
            sheet.Add(DuelCamera(), weapon.GetTransform()->Position());
        }
    }
    return sheet.Save(file) ? file : throw DriverError("no picture in " + file);
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"fighters", "FILE", "saves a sheet of all fighters, aiming and being hit", DrawFighters}),
    DriverCommands::Adder(
        {"weapons", "FILE", "saves a sheet of all weapons, in the hand and thrown to both sides", DrawWeapons}),
};
