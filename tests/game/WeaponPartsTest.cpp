#include "TestDuel.h"
#include "duel/Ground.h"
#include "fighters/ExplodeComponent.h"
#include "fighters/WeaponActivation.h"
#include "fighters/WeaponGeneral.h"

#include <gtest/gtest.h>
#include <limits>

// What weapons can do besides flying.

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
    using enum WeaponActivationType;
    using enum CollideObjectType;
    weapon->Activations(); // its own, before others are added
    struct
    {
        CallCounter* counter;
        int byTaps, byGround, byFighter, byTime; // calls
    } cases[] = {
        {AddActivation(Tap, CollideObjectType::None, false), 2, 0, 0, 0},
        {AddActivation(Tap, CollideObjectType::None, true), 1, 0, 0, 0},
        {AddActivation(Hit, Character, false), 0, 0, 1, 0},
        {AddActivation(Hit, CollideObjectType::Ground, false), 0, 1, 0, 0},
        {AddActivation(Hit, All, false), 0, 1, 1, 0},
        {AddActivation(Timer, CollideObjectType::None, true), 0, 0, 0, 1},
    };
    const auto expectCalls = [&](const char* when, auto calls) {
        for (auto& one : cases)
        {
            EXPECT_EQ(std::exchange(one.counter->calls, 0), one.*calls) << when << ", case " << &one - cases;
        }
    };
    const Seconds moment{0.04f};

    for (int tap = 0; tap < 2; tap++)
    {
        weapon->Activate(WeaponActivationType::Tap, nullptr);
        duel.Run(moment);
    }
    expectCalls("tapped", &std::remove_reference_t<decltype(cases[0])>::byTaps);

    weapon->Activate(WeaponActivationType::None, duel.TheLevel().Owner()->GetInChildren<::Ground>());
    duel.Run(moment);
    expectCalls("on the ground", &std::remove_reference_t<decltype(cases[0])>::byGround);

    weapon->Activate(WeaponActivationType::None, &duel.Victim());
    duel.Run(moment);
    expectCalls("on a fighter", &std::remove_reference_t<decltype(cases[0])>::byFighter);

    duel.Run(Seconds(0.5f));
    expectCalls("after its time", &std::remove_reference_t<decltype(cases[0])>::byTime);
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

// The other device may send anything.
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
