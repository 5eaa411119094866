#include "TestDuel.h"

#include "core/GlobalSettings.h"
#include "core/WeaponType.h"
#include "fatalities/FatalityManager.h"
#include "fatalities/FatalityMask.h"
#include "render/MaskBase.h"
#include "render/MaskManager.h"
#include "render/MaskSkeleton.h"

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

// The second fighter waits for the last blow. SetUp() gives him finishing scenes.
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
    Strike(WeaponType::Sword, FatalityActivationType::Explode); // must neither start another scene nor restart this one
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

// `worker` names a method that hides or marks parts of the struck fighter. `marks` lists a part once for each mark.
TEST_F(FatalityTest, WorkersMarkTheFighterWhereHeWasStruck)
{
    GlobalSettings::AllowBodyCut = true;
    struct
    {
        std::string worker, struck, hidden, marks;
    } cases[] = {
        {"MaskRemoveAll", "arm_r", "body head arm_l arm_r thigh_l thigh_r", ""},
        {"MaskRemoveHeadByHitHead", "head", "head", ""},
        {"MaskRemoveHeadByHitHead", "arm_r", "", ""},
        {"MaskRemoveBodyByHitBody", "body", "body", ""},
        {"MaskRemoveHeadOrBodyByHitHeadOrBody", "thigh_l", "", ""},
        {"MaskRemovePartByHitPart", "arm_l", "arm_l", ""},
        {"DecalOnAll", "", "", "body head arm_l arm_r thigh_l thigh_r"},
        {"DecalOnBody", "head", "", "body"},
        {"DecalOnBodyX3", "head", "", "body body body"},
        {"DecalOnBodyByHitHead", "arm_r", "", ""},
        {"DecalOnBodyOrHeadByHitBodyOrHead", "head", "", "head"},
        {"DecalOnBodyOrHeadByHitBodyOrHead", "body", "", "body arm_l arm_r thigh_l thigh_r"},
    };
    const FatalityManager* manager = victim.FatalityManager();
    bool isScorched = false;
    for (const auto& [worker, struck, hidden, marks] : cases)
    {
        auto* mask = SceneObject::Create("Scene", manager->GetTransform())->Add<FatalityMask>();
        Field<std::string>(mask, "maskMethodName") = worker; // decalMethodName could name it as well
        Field<DecalType>(mask, "decalType") = isScorched ? DecalType::Scorch : DecalType::Blood;
        isScorched = !isScorched; // a part never gets the same mark twice, so one type alone would run out
        duel.Run(Seconds(0.1f));
        mask->Activate(nullptr, manager->GetUtilityBone(struck));

        std::string seenHidden, seenMarks;
        for (const std::string part : {"body", "head", "arm_l", "arm_r", "thigh_l", "thigh_r"})
        {
            const MaskBase* wounded = victim.MasksManager()->GetMask(part);
            if (wounded->CachedMaskSkeleton()->CachedSlot()->attachment->color.a == 0)
                seenHidden += (seenHidden.empty() ? "" : " ") + part;
            for (size_t mark = 0; mark < wounded->Owner()->GetAllInChildren<Decal>().size(); mark++)
                seenMarks += (seenMarks.empty() ? "" : " ") + part;
        }
        EXPECT_EQ(seenHidden, hidden) << worker << " at " << struck;
        EXPECT_EQ(seenMarks, marks) << worker << " at " << struck;
        mask->Deactivate();
        duel.Run(Seconds(0.1f));
    }
    GlobalSettings::AllowBodyCut = false;
}
