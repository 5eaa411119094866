#pragma once

#include "core/CharacterNameType.h"
#include "core/GameType.h"
#include "duel/CameraController.h"
#include "duel/Level.h"
#include "engine/Routine.h"
#include "engine/Scene.h"
#include "fighters/Character.h"

#include <functional>

// A real match without a window, on a clock that the test drives. The first fighter stands on the left.
class TestDuel
{
public:
    struct Settings
    {
        ::GameType mode = GameType::VSHuman;
        CharacterNameType first = CharacterNameType::Lumberjack, second = CharacterNameType::Shark;
        uint64_t seed = 1;
    };
    TestDuel() : TestDuel(Settings()) {}
    explicit TestDuel(const Settings& settings);
    ~TestDuel();

    Level& TheLevel() const { return *level; }
    bool IsOver() const { return !level; }
    Character& First() const { return *level->CharacterFirst(); }
    Character& Second() const { return *level->CharacterSecond(); }
    Character& Shooter() const { return *level->ActiveCharacter(); }
    Character& Victim() const { return *level->InactiveViveze(); }
    WeaponGeneral& Weapon() const { return *level->CurrentWeapon(); }

    void Run(Seconds time);
    // Runs until isTrue() returns true. Returns false if that takes longer than `longest`.
    bool RunUntil(const std::function<bool()>& isTrue, Seconds longest = {30});

    // Waits until the shooter has a weapon and may aim.
    void AwaitAim();
    // The same, and then puts this weapon into the shooter's hand.
    void AwaitAimWith(WeaponType weapon);
    // Aims and releases as a player does, and waits until the weapon has left the hand.
    void Throw(float angle, float speed, bool autoActivation = false);
    // Throws at this angle, with the speed that makes the weapon reach the target.
    void ThrowAt(Vector3 target, float angle);
    // The angle is steep enough to clear a hill.
    void ThrowAtVictim() { ThrowAt(Victim().BodyTransform()->Position(), Shooter().IsFlipped() ? 125 : 55); }

private:
    class Driver;

    Ref<Level> level;
};
