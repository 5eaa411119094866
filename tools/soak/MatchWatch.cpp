#include "MatchWatch.h"

#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/Physics.h"
#include "fighters/Character.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>

void MatchWatch::OnFixedStep()
{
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
    turns += level.IsWeaponReleased() && !wasReleased;
    wasReleased = level.IsWeaponReleased();
    turnsAtLimit = level.CutTurns();
    WatchStillness(level);
}

// The turn waits for a weapon that only rocks on the spot.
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

// Below the floor, beyond its ends, or nowhere.
bool MatchWatch::IsLost(const CharacterBase* fighter, const Level& level)
{
    constexpr float deepest = 150; // units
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
