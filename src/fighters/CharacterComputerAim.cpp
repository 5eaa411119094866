#include "duel/Level.h"
#include "duel/Location.h"
#include "engine/Random.h"
#include "fighters/Character.h"
#include "progression/ProposalManager.h"
#include "progression/StatisticsManager.h"
#include "screens/TutorialManager.h"
#include "weapons/WeaponGeneral.h"

#include <cmath>
#include <optional>

// Calculates the computer's shot. The same calculation gives a new player the ideal shot as a hint.

// Finds the row for this shot. The last row is for all shots from its shotCount on.
static const HittingPobability* FindRow(const std::vector<HittingPobability>& table, int32_t shotCount)
{
    for (const HittingPobability& row : table)
    {
        const bool isLast = &row == &table.back();
        if (isLast ? shotCount >= row.shotCount : shotCount <= row.shotCount)
            return &row;
    }
    return nullptr;
}

ShootingInfo Character::GetShootingInfo(bool isPlayerLoses, bool isIndividualProbability)
{
    if (isIndividualProbability) // a hint for the player, not counted as a shot
        return GetShootingInfo(1.0f, false);

    float probability = 0;
    bool mayActivate = false;
    if (isPlayerLoses &&
        StatisticsManager::Instance()->WinsCount() < TutorialManager::Instance()->WinsToDisableEasyMatches())
        probability = Random::Game.Range(0.45f, 0.55f);
    else if (shotsCountWithIndividualHittingAfterRevieve > 0)
    {
        const ProposalManager* proposals = ProposalManager::Instance();
        shotsCountWithIndividualHittingAfterRevieve--;
        probability =
            Random::Game.Range(proposals->MinProbabilityAfterMoreLife(), proposals->MaxProbabilityAfterMoreLife());
    }
    else
    {
        shotsCount++;
        mayActivate = true;
        if (const HittingPobability* row = FindRow(hittingProbabilities, shotsCount))
            probability = Random::Game.Range(row->minProbability, row->maxProbability);
    }

    const Character* target = level->InactiveViveze();
    if (target && target->IsFinishHim())
        probability = 1;
    return GetShootingInfo(probability, mayActivate);
}

ShootingInfo Character::GetShootingInfo(float hittingProbability, bool autoActivate)
{
    constexpr float sureHit = 0.9f;
    const std::optional<Vector3> aimed = level->AimedTarget();
    WeaponGeneral* weapon = level->CurrentWeapon();
    if (!aimed || !weapon)
        return {45, 0, ShootType::None, false};

    float side = Random::Game.Int(0, 2) == 0 ? 1.0f : -1.0f; // above or below the target
    level->ShiftComputerShot(hittingProbability, side);

    const Vector3 target{aimed->x, aimed->y + side * HITTING_OFFSET * (1 - hittingProbability), 0};
    const float angle = ShootingAngle(target);
    const Vector3 start = WeaponReleasePosition(angle);
    const auto atFullForce = [&](Vector3 from) {
        return target.y > from.y ? weapon->GetShootingInfoForApple(from, target, weapon->MaxSpeed())
                                 : weapon->GetShootingInfoForMaxForce(from, target, weapon->MaxSpeed());
    };
    ShootingInfo info;
    if (!isAI && level->IsHintAtFullForce())
        info = atFullForce(WeaponReleasePosition(atFullForce(start).angle)); // twice: the hand moves with the angle
    else
        info = weapon->GetShootingInfo(start, target, angle);
    const float way = target.x - start.x;
    // If the line of sight is too steep, the weapon would fly away from the target.
    if (way * std::cos(info.angle * radiansPerDegree) <= 0)
        info = {way >= 0 ? 45.0f : -225.0f, weapon->MaxSpeed(), ShootType::None, false};

    info.type = hittingProbability >= sureHit ? ShootType::ShootAtTarget
                : side > 0                    ? ShootType::Overshoot
                                              : ShootType::Undershoot;
    info.autoActivation = autoActivate && isAI;
    return info;
}

float Character::ShootingAngle(Vector3 target)
{
    constexpr float lowestLob = 10, highestLob = 50; // degrees above the steepest line of sight

    const Vector3 start = WeaponReleasePosition();
    std::vector<Vector3> obstacles;
    if (level->Location())
        obstacles = level->Location()->GetHighChangePositionsForRange(target.x, start.x);
    obstacles.push_back(target);

    float steepest = 0;
    for (const Vector3& obstacle : obstacles)
    {
        float sight = std::atan2(obstacle.y - start.y, target.x - start.x);
        if (sight > 0 && start.x > target.x)
            sight -= 2 * std::numbers::pi_v<float>;
        if (std::abs(sight) > std::abs(steepest))
            steepest = sight;
    }
    const float degrees = steepest * degreesPerRadian;
    return start.x <= target.x ? Random::Game.Range(degrees + lowestLob, degrees + highestLob)
                               : Random::Game.Range(degrees - highestLob, degrees - lowestLob);
}
