#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace
{
class TransformTest : public testing::Test
{
protected:
    void TearDown() override { Scene::Clear(); }

    static void ExpectNear(Vector3 actual, Vector3 expected, const std::string& what = "")
    {
        EXPECT_LT((actual - expected).Length(), 1e-3f)
            << what << ": " << actual.x << " " << actual.y << " " << actual.z;
    }
};
} // namespace

TEST_F(TransformTest, EulerAnglesKeepTheRotationAndTheirRanges)
{
    // The second column is how the same rotation reads back.
    const struct
    {
        Vector3 set, read;
    } cases[] = {{{0, 0, 0}, {0, 0, 0}},
                 {{0, 180, 0}, {0, 180, 0}},
                 {{0, 0, 180}, {0, 0, 180}},
                 {{0, 0, -90}, {0, 0, 270}},
                 {{0, 180, 30}, {0, 180, 30}},
                 {{30, 40, 50}, {30, 40, 50}},
                 {{-30, -40, 370}, {-30, 320, 10}},
                 {{100, 0, 0}, {80, 180, 180}},
                 {{90, 20, 30}, {90, 350, 0}},
                 {{-90, 20, 30}, {-90, 50, 0}}};
    for (const auto& [set, read] : cases)
    {
        const Quaternion rotation = Quaternion::FromEuler(set);
        const Vector3 angles = rotation.ToEuler();
        for (const float turn :
             {DeltaAngle(angles.x, read.x), DeltaAngle(angles.y, read.y), DeltaAngle(angles.z, read.z)})
            EXPECT_NEAR(turn, 0, 0.05f) << set.x << " " << set.y << " " << set.z << " reads " << angles.x << " "
                                        << angles.y << " " << angles.z;
        EXPECT_TRUE(angles.y >= 0 && angles.y < 360 && angles.z >= 0 && angles.z < 360);
        const Quaternion again = Quaternion::FromEuler(angles);
        for (const Vector3 axis : {Vector3(1, 0, 0), Vector3(0, 1, 0)})
            ExpectNear(again * axis, rotation * axis, "the same rotation");
    }
    ExpectNear(Quaternion::FromEuler({0, 90, 90}) * Vector3(1, 0, 0), {0, 1, 0}, "z turns before y");
}

TEST_F(TransformTest, FacingLeftMirrorsWhatIsBelow)
{
    SceneObject* fighter = SceneObject::Create("fighter");
    SceneObject* hand = SceneObject::Create("hand", fighter);
    fighter->SetPosition({500, 0});
    hand->SetLocalPosition({60, 100});
    hand->SetLocalEuler({0, 0, 30});
    fighter->SetEuler({0, 180, 0});
    ExpectNear(hand->Position(), {440, 100});
    ExpectNear(hand->Right(), {-std::cos(30 * radiansPerDegree), 0.5f});

    hand->SetPosition({400, 50});
    ExpectNear(hand->LocalPosition(), {100, 50});
    hand->SetEuler({0, 0, 0});
    ExpectNear(hand->Right(), {1, 0});
}

TEST_F(TransformTest, RightAxisCanPointStraightBack)
{
    SceneObject* weapon = SceneObject::Create("weapon");
    const Vector3 directions[] = {{-5, 0}, {0, 3}, {7, -7}, {1, 0}};
    for (const Vector3 direction : directions)
    {
        weapon->SetRight(direction);
        ExpectNear(weapon->Right(), direction.Normalized());
        ExpectNear(weapon->Forward(), {0, 0, 1}, "turned about z");
    }
    weapon->SetRight({});
    ExpectNear(weapon->Right(), {1, 0}, "no direction changes nothing");
}

TEST_F(TransformTest, ReparentingKeepsTheWorldPlaceOrTheLocalOne)
{
    SceneObject* from = SceneObject::Create("from");
    from->SetPosition({10, 20});
    from->SetEuler({0, 180, 40});
    from->SetLocalScale({2, 2, 1});
    SceneObject* to = SceneObject::Create("to");
    to->SetPosition({-7, 3, 1});
    to->SetEuler({0, 0, 70});
    to->SetLocalScale({0.5f, 0.5f, 1});
    SceneObject* child = SceneObject::Create("child", from);
    child->SetLocalPosition({5, 5});
    child->SetLocalScale({3, -1, 1}); // mirrored

    const Vector3 corner = child->ToWorld({1, 1, 1});
    for (Transform* parent :
         {static_cast<Transform*>(to), static_cast<Transform*>(nullptr), static_cast<Transform*>(from)})
    {
        child->SetParent(parent);
        ExpectNear(child->ToWorld({1, 1, 1}), corner);
    }
    ExpectNear(child->LocalScale(), {3, -1, 1}, "back where it was");
    child->SetParent(to, false);
    ExpectNear(child->LocalPosition(), {5, 5});

    to->SetParent(child);
    EXPECT_EQ(to->Parent(), nullptr) << "nothing hangs below itself";
}

TEST_F(TransformTest, ScaleOfZeroGivesNumbersAndComesBack)
{
    SceneObject* menu = SceneObject::Create("menu");
    SceneObject* button = SceneObject::Create("button");
    menu->SetPosition({5, 5});
    menu->SetLocalScale({0, 0, 1});
    button->SetPosition({100, 50});
    button->SetParent(menu);
    EXPECT_TRUE(IsFinite(button->LocalPosition()) && IsFinite(button->Position()) && IsFinite(button->ToLocal({9, 9})));
    EXPECT_EQ(button->LocalScale(), Vector3::One());

    menu->SetLocalScale(Vector3::One());
    ExpectNear(button->WorldScale(), Vector3::One(), "it grows with the menu");
    menu->SetLocalScale({});
    EXPECT_TRUE(IsFinite(menu->ToLocal({9, 9})));
    button->SetParent(nullptr);
    EXPECT_EQ(button->LocalScale(), Vector3::One());
}

TEST_F(TransformTest, ChangesAreMarkedBelow)
{
    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* child = SceneObject::Create("child", SceneObject::Create("middle", parent));
    for (int i = 0; i < 2; ++i) // twice, without reading the child's position in between
    {
        child->ClearChanged();
        parent->SetLocalPosition({static_cast<float>(i + 1), 0});
        EXPECT_TRUE(child->HasChanged());
    }
    EXPECT_EQ(child->Position(), Vector3(2, 0));
    child->ClearChanged();
    parent->SetLocalPosition({2, 0});
    EXPECT_FALSE(child->HasChanged());
}

TEST_F(TransformTest, SiblingsKeepTheirOrder)
{
    SceneObject* parent = SceneObject::Create("parent");
    SceneObject* a = SceneObject::Create("a", parent);
    SceneObject* b = SceneObject::Create("b", parent);
    SceneObject* c = SceneObject::Create("c", parent);
    const auto order = [parent] {
        std::string names;
        for (size_t i = 0; i < parent->ChildCount(); ++i)
            names += parent->Child(i)->Object()->Name();
        return names;
    };
    c->SetAsFirstSibling();
    EXPECT_EQ(order(), "cab");
    a->SetAsLastSibling();
    EXPECT_EQ(order(), "cba");
    EXPECT_EQ(a->SiblingIndex(), 2u);
    b->SetParent(nullptr);
    EXPECT_EQ(order(), "ca");
    b->SetAsFirstSibling();
    EXPECT_EQ(Scene::Roots(), (std::vector<SceneObject*>{b, parent}));
}
