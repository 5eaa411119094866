#include "TestDuel.h"
#include "duel/Ground.h"
#include "weapons/ExplodeComponent.h"
#include "weapons/WeaponActivation.h"
#include "weapons/WeaponDamage.h"
#include "weapons/WeaponGeneral.h"

#include <gtest/gtest.h>
#include <limits>

// Tests what weapons can do besides flying.

class CallCounter : public Component
{
public:
    void OnCall() { calls++; }
    int calls = 0;

private:
    REFLECT(CallCounter)
    REFLECT_METHODS(CallCounter, OnCall)
};

class WeaponParts : public testing::Test
{
protected:
    void SetUp() override
    {
        duel.AwaitAim();
        duel.Throw(80, 1500);
        weapon = &duel.Weapon();
    }

    CallCounter* AddActivation(WeaponActivationType type, CollideObjectType collideType, bool isAutoRemoved)
    {
        auto* counter = weapon->Owner()->Add<CallCounter>();
        auto* activation = weapon->Owner()->Add<WeaponActivation>();
        activation->Init(type, collideType, counter, "OnCall");
        activation->SetActivationTime(0.3f);
        activation->SetIsAutoRemoved(isAutoRemoved);
        weapon->AddActivation(activation);
        return counter;
    }

    TestDuel duel;
    Ref<WeaponGeneral> weapon;
};

TEST_F(WeaponParts, ActivationsAnswerOnlyToTheirTrigger)
{
    using Trigger = WeaponActivationType;
    using Object = CollideObjectType;
    struct
    {
        Trigger type;
        Object collideType;
        bool isAutoRemoved;
        std::array<int, 4> calls; // after: two taps, a hit on the ground, a hit on a fighter, the activation time
        CallCounter* counter = nullptr;
    } cases[] = {
        {Trigger::Tap, Object::None, false, {2, 0, 0, 0}},      {Trigger::Tap, Object::None, true, {1, 0, 0, 0}},
        {Trigger::Hit, Object::Character, false, {0, 0, 1, 0}}, {Trigger::Hit, Object::Ground, false, {0, 1, 0, 0}},
        {Trigger::Hit, Object::All, false, {0, 1, 1, 0}},       {Trigger::Timer, Object::None, true, {0, 0, 0, 1}},
    };
    for (auto& one : cases)
        one.counter = AddActivation(one.type, one.collideType, one.isAutoRemoved);

    const auto activate = [this](Trigger trigger, ICollidable* object) {
        weapon->Activate(trigger, object);
        duel.Run(Seconds(0.04f)); // methods called by name run a little later
    };
    for (size_t moment = 0; moment < 4; moment++)
    {
        if (moment == 0)
        {
            activate(Trigger::Tap, nullptr);
            activate(Trigger::Tap, nullptr);
        }
        else if (moment == 1)
            activate(Trigger::None, duel.TheLevel().Owner()->GetInChildren<Ground>());
        else if (moment == 2)
            activate(Trigger::None, &duel.Victim());
        else
            duel.Run(Seconds(0.5f));
        for (const auto& one : cases)
            EXPECT_EQ(std::exchange(one.counter->calls, 0), one.calls[moment])
                << EnumName(one.type) << " " << EnumName(one.collideType) << " at moment " << moment;
    }
}

TEST_F(WeaponParts, AnExplosionHurtsByItsDistanceAndEndsTheTurn)
{
    const Ref<Character> victim = &duel.Victim();
    const Vector3 place = victim->BodyTransform()->Position();
    auto* bomb = weapon->Owner()->Add<ExplodeComponent>();

    weapon->GetTransform()->SetPosition(place + Vector3{bomb->ExplodeRadius() * 2, 0});
    bomb->Explode(weapon, &duel.TheLevel(), false, false, false, 0);
    EXPECT_EQ(victim->Health(), 100);
    EXPECT_TRUE(weapon->IsActive());

    weapon->GetTransform()->SetPosition(place + Vector3{20, 0});
    bomb->Explode(weapon, &duel.TheLevel(), true, true, false, 0);
    EXPECT_LT(victim->Health(), 100);
    EXPECT_TRUE(duel.RunUntil([&] { return &duel.Shooter() == victim; }, Seconds(14)));
    EXPECT_FALSE(weapon);
}

TEST_F(WeaponParts, AHitHurtsByItsSpeedUpToFullStrength)
{
    const auto harmAt = [this](float strength) {
        CollisionInfo info;
        info.boneName = "body";
        weapon->SetVelocity({weapon->MaxSpeed() * strength, 0});
        const float before = duel.Victim().Health();
        weapon->Owner()->GetInChildren<WeaponDamage>()->OnCollide(weapon, info, &duel.Victim());
        return before - duel.Victim().Health();
    };
    const float full = harmAt(1);
    EXPECT_NEAR(harmAt(0.5f), full / 2, 0.1f);
    EXPECT_NEAR(harmAt(1.5f), full, 0.1f);
}

// In an online match, the other device may send anything.
TEST_F(WeaponParts, AReportedHitIsBelievedOnlyIfItCanBe)
{
    const Ref<Character> victim = &duel.Victim();
    const Vector3 place = victim->BodyTransform()->Position();
    const float nowhere = std::numeric_limits<float>::quiet_NaN();
    weapon->ForceWeaponCollide({{nowhere, 0, 0}, {}}, 0, 0, false, victim);
    EXPECT_EQ(victim->Health(), 100);

    weapon->ForceWeaponCollide({place, {}}, -1, 9999, false, victim);
    EXPECT_LT(victim->Health(), 100);
}

// The level's limits move with the fighters, so a weapon that lies on the ground may end up outside. Pieces that a
// weapon sends out don't count as shots.
TEST_F(WeaponParts, OnlyAShotThatLeavesTheLevelIsAMiss)
{
    for (const auto& [isFlying, isPiece] : {std::pair{true, false}, {false, false}, {true, true}})
    {
        if (!isFlying)
            weapon->Disabled(true);
        weapon->SetIsEmittedWeapon(isPiece);
        const int32_t misses = duel.TheLevel().MissesCount();
        weapon->GetTransform()->SetPosition({1e5f, 0});
        duel.Run(Seconds(0.1f));
        EXPECT_FALSE(weapon);
        EXPECT_EQ(duel.TheLevel().MissesCount(), misses + (isFlying && !isPiece));

        duel.AwaitAim();
        duel.Throw(100, 1500);
        weapon = &duel.Weapon();
    }
}
