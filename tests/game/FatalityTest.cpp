#include "TestDuel.h"

#include "core/WeaponType.h"
#include "fatalities/FatalityManager.h"

#include <gtest/gtest.h>

template <class T>
static T& Field(Component* component, std::string_view name)
{
    const ReflectedPart fields = component->GetType().fields(component);
    return *static_cast<T*>(fields.type->Find(fields.object, name)->value);
}

class Hesitant : public FatalityBase
{
public:
    void StartFatality(const CollisionInfo& blow) override
    {
        if (isReady)
            FatalityBase::StartFatality(blow);
    }
    static inline bool isReady = false;

private:
    REFLECT(Hesitant)
};

// The right fighter waits for its last blow and can die in these scenes.
class FatalityTest : public testing::Test
{
protected:
    struct Scene
    {
        WeaponType weapon;
        FatalityActivationType activation;
        float time;
    };

    void SetUp() override
    {
        constexpr Scene scenes[] = {
            {WeaponType::Sword, FatalityActivationType::Explode, 1},
            {WeaponType::Sword, FatalityActivationType::Collision, 2},
            {WeaponType::Shield, FatalityActivationType::AnyType, 20},
            {WeaponType::Flag, FatalityActivationType::AnyType, 1},
        };
        auto* list = victim.Owner()->Add<Fatalities>();
        for (const auto& [weapon, activation, time] : scenes)
        {
            SceneObject* object = SceneObject::CreateTemplate("Scene");
            FatalityBase* scene = weapon == WeaponType::Flag ? object->Add<Hesitant>() : object->Add<FatalityBase>();
            Field<WeaponType>(scene, "typeWeapon") = weapon;
            Field<FatalityActivationType>(scene, "activationType") = activation;
            Field<float>(scene, "time") = time;
            Field<std::vector<Ref<FatalityBase>>>(list, "fatalityPrefabs").push_back(scene);
        }
        Field<Ref<Fatalities>>(victim.FatalityManager(), "fatalities") = list;
        duel.AwaitAim();
        victim.SetIsFinishHim(true);
    }

    void Strike(WeaponType weapon, FatalityActivationType activation)
    {
        CollisionInfo blow;
        blow.otherCollider = victim.HeadCollider();
        blow.fatality = weapon;
        blow.fatalityActvationType = activation;
        victim.OnCollision(blow);
    }

    TestDuel duel;
    Character& victim = duel.Second();
};

TEST_F(FatalityTest, BlowPlaysTheSceneOfItsWeaponAndKind)
{
    Strike(WeaponType::Sword, FatalityActivationType::None);
    Strike(WeaponType::Sword, FatalityActivationType::Periodical);
    EXPECT_FALSE(victim.FatalityManager()->ActiveFatality());
    EXPECT_TRUE(victim.IsFinishHim());

    Strike(WeaponType::Sword, FatalityActivationType::Collision);
    const FatalityBase* scene = victim.FatalityManager()->ActiveFatality();
    ASSERT_TRUE(scene);
    EXPECT_EQ(duel.TheLevel().TurnActiveActions(), 1);

    duel.Run(Seconds(1.5f));
    Strike(WeaponType::Sword, FatalityActivationType::Explode); // neither a second scene nor a new start
    Strike(WeaponType::Card, FatalityActivationType::AnyType);
    EXPECT_EQ(victim.FatalityManager()->ActiveFatality(), scene);
    EXPECT_FALSE(duel.TheLevel().IsLevelFinished());

    duel.Run(Seconds(0.6f));
    EXPECT_FALSE(victim.FatalityManager()->ActiveFatality());
    EXPECT_FALSE(victim.IsFinishHim());
    EXPECT_EQ(duel.TheLevel().LostCharacter(), &victim);
    EXPECT_EQ(duel.TheLevel().TurnActiveActions(), 1) << "no turn begins after the end";
}

TEST_F(FatalityTest, WeaponWithoutASceneKillsAtOnce)
{
    Strike(WeaponType::Card, FatalityActivationType::Collision);
    EXPECT_EQ(duel.TheLevel().LostCharacter(), &victim);
    EXPECT_EQ(duel.TheLevel().TurnActiveActions(), 0);
    EXPECT_TRUE(victim.RootRigidBody());
}

TEST_F(FatalityTest, TurnWaitsForASceneLongerThanAnyFlight)
{
    duel.Throw(100, 300);
    Strike(WeaponType::Shield, FatalityActivationType::Collision);
    duel.Run(Seconds(19));
    EXPECT_TRUE(victim.FatalityManager()->ActiveFatality());
    EXPECT_FALSE(duel.TheLevel().IsLevelFinished());
    duel.Run(Seconds(2));
    EXPECT_EQ(duel.TheLevel().LostCharacter(), &victim);
}

TEST_F(FatalityTest, SceneThatDeclinesLeavesTheFighterToTheNextBlow)
{
    Strike(WeaponType::Flag, FatalityActivationType::Collision);
    EXPECT_FALSE(victim.FatalityManager()->ActiveFatality());
    EXPECT_EQ(duel.TheLevel().TurnActiveActions(), 0);
    EXPECT_TRUE(victim.IsFinishHim());

    Hesitant::isReady = true;
    Strike(WeaponType::Flag, FatalityActivationType::Collision);
    duel.Run(Seconds(1.2f));
    EXPECT_EQ(duel.TheLevel().LostCharacter(), &victim);
}
