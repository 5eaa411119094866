#include "MatchWatch.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Physics.h"
#include "fatalities/FatalityManager.h"
#include "fighters/Character.h"
#include "fighters/CharacterDamageHandler.h"
#include "ui/GUIPopupManager.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

void MatchWatch::OnFixedStep()
{
    watchTime += Clock::fixedStep;
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level)
        return;
    if (filesReadBefore < 0)
        filesReadBefore = Files::ReadCount();
    WatchTurn(*level);
    isFirstBeaten = level->LostCharacter() && level->LostCharacter() == level->CharacterFirst();
    isBodyLost = isBodyLost || IsLost(level->CharacterFirst(), *level) || IsLost(level->CharacterSecond(), *level);
}

int64_t MatchWatch::FilesRead() const { return filesReadBefore < 0 ? 0 : Files::ReadCount() - filesReadBefore; }

void MatchWatch::WatchTurn(const Level& level)
{
    if (wasReleased && !level.IsWeaponReleased())
        EndThrow();
    turns += level.IsWeaponReleased() && !wasReleased;
    if (level.IsWeaponReleased())
        WatchThrow(level);
    wasReleased = level.IsWeaponReleased();
    WatchStillness(level);
    WatchRest(level);
}

// Measures how long the player has to wait after a throw while nothing happens.
void MatchWatch::WatchRest(const Level& level)
{
    constexpr float spot = 5; // units
    std::vector<Vector3> places{level.GetCameraController()->CachedCamera()->GetTransform()->Position()};
    bool isBusy = !level.IsWeaponReleased() || level.IsLevelFinished() || GUIPopupManager::Instance()->ActivePopup();
    for (Character* fighter : {level.CharacterFirst(), level.CharacterSecond()})
    {
        if (!fighter)
            continue;
        const CharacterDamageHandler* harm = fighter->DamageHandler();
        isBusy = isBusy || fighter->IsFatalityRunning() || (harm && harm->IsPeriodicalDamageActive());
        places.push_back(fighter->BodyTransform()->Position());
        for (const RigidBody* body : fighter->RagdollRigidbodies())
            places.push_back(body->GetTransform()->Position());
    }
    for (const Ref<WeaponGeneral>& weapon : level.Weapons())
        if (weapon)
            places.push_back(weapon->GetTransform()->Position());

    const auto isNear = [](Vector3 a, Vector3 b) { return (a - b).Length() < spot; };
    if (isBusy || !std::ranges::equal(places, restPlaces, isNear))
    {
        restPlaces = places;
        restTime = 0;
        return;
    }
    restTime += Clock::fixedStep;
    stillestTurn.KeepLonger(restTime, watchTime, weaponName);
}

void MatchWatch::WatchThrow(const Level& level)
{
    constexpr float nearGround = 110; // units
    if (!wasReleased)
    {
        throwTime = 0;
        hasHit = hasLanded = false;
        target = level.AnotherCharacter(level.ActiveCharacter());
        targetHealth = target ? target->Health() : 0;
    }
    if (!level.IsFatalityRunning() && !GUIPopupManager::Instance()->ActivePopup()) // an offer may lead to a video
        throwTime += Clock::fixedStep;
    if (level.CurrentWeapon())
        weaponName = level.CurrentWeapon()->Owner()->Name();
    if (!level.IsDecided())
        longestTurn.KeepLonger(throwTime, watchTime, weaponName);
    hasHit = hasHit || !target || target->Health() < targetHealth;

    const WeaponGeneral* weapon = level.CurrentWeapon();
    if (!weapon || !weapon->IsActive() || hasLanded || !level.Location())
        return;
    const Vector2 place = weapon->GetTransform()->Position().XY();
    isLandingSeen = level.GetCameraController()->CachedCamera()->WorldView().Contains(place);
    hasLanded = place.y < level.Location()->GetPositionOnFloor(place.x).y + nearGround;
}

void MatchWatch::EndThrow()
{
    constexpr float turnLimit = 15; // seconds; then the game ends the turn
    turnsAtLimit += throwTime > turnLimit;
    throws.time += throwTime;
    throws.longest = std::max(throws.longest, throwTime);
    throws.misses += !hasHit;
    throws.unseenMisses += !hasHit && !isLandingSeen;
}

// Measures how long the turn waits for a weapon that stays on one spot.
void MatchWatch::WatchStillness(const Level& level)
{
    constexpr float longStill = 1, spot = 25; // seconds, units
    const WeaponGeneral* weapon = level.CurrentWeapon();
    const auto lies = [](const Character* fighter) { return fighter && fighter->RootRigidBody(); };
    const Vector3 place = weapon ? weapon->GetTransform()->Position() : Vector3();
    const bool isHeldUp =
        weapon && weapon->IsActive() && !lies(level.CharacterFirst()) && !lies(level.CharacterSecond());
    if (!isHeldUp || (place - stillPlace).Length() > spot)
    {
        stillPlace = place;
        stillTime = 0;
        return;
    }
    const bool wasShort = stillTime <= longStill;
    stillTime += Clock::fixedStep;
    stillThrows += wasShort && stillTime > longStill;
    longestStill = std::max(longestStill, stillTime);
}

// True if a part of the fighter is far below the floor, outside the location, or has no finite position.
bool MatchWatch::IsLost(const CharacterBase* fighter, const Level& level)
{
    constexpr float deepest = 250; // units; no finishing scene sinks a body this deep
    if (!fighter || !level.Location())
        return false;
    const float farthest = level.Location()->Width() / 2;
    std::vector<Vector3> places{fighter->GetTransform()->Position()};
    for (const RigidBody* body : fighter->RagdollRigidbodies())
        if (body->Owner()->IsActive())
            places.push_back(body->GetTransform()->Position());
    return std::any_of(places.begin(), places.end(), [&](Vector3 place) {
        return !IsFinite(place) || std::abs(place.x) > farthest ||
               place.y < level.Location()->GetPositionOnFloor(place.x).y - deepest;
    });
}
