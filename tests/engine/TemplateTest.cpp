#include "engine/Template.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace
{
struct Grip
{
    Ref<SceneObject> hand;
    float strength = 1;
    REFLECT(Grip, hand, strength)
};

class Holder : public Component
{
public:
    void OnCreate() override { healthAtCreation = health; }

    int32_t health = 100;
    std::string title;
    Ref<Holder> partner;
    Ref<Transform> place;
    std::vector<Ref<SceneObject>> parts;
    std::map<std::string, Grip> grips;
    std::vector<Grip> spareGrips;
    std::shared_ptr<int> asset;
    int32_t healthAtCreation = 0; // not reflected

private:
    REFLECT(Holder, health, title, partner, place, parts, grips, spareGrips, asset)
};

class LeftHolder : public Holder
{
public:
    bool isLeft = true;

private:
    REFLECT(LeftHolder, isLeft)
};

class Copying : public testing::Test
{
protected:
    void TearDown() override { Scene::Clear(); }
};
} // namespace

TEST_F(Copying, RefsInsideTheTreePointIntoTheCopyAndOthersStay)
{
    SceneObject* outside = SceneObject::Create("outside");
    for (const bool isTemplate : {true, false})
    {
        SceneObject* body = isTemplate ? SceneObject::CreateTemplate("body") : SceneObject::Create("body");
        SceneObject* hand = SceneObject::Create("hand", body);
        EXPECT_EQ(hand->IsTemplate(), isTemplate);
        auto* holder = body->Add<Holder>();
        auto* other = hand->Add<LeftHolder>();
        holder->partner = other;
        other->partner = holder;
        holder->place = hand;
        holder->parts = {hand, outside, nullptr, body};
        holder->grips["right"] = {hand, 5};
        holder->spareGrips = {{outside, 1}, {hand, 2}};

        const SceneObject* copy = Instantiate(body);
        const SceneObject* copiedHand = copy->FindChild("hand");
        const auto* copied = copy->Get<Holder>();
        ASSERT_NE(copiedHand, hand);
        EXPECT_EQ(copied->partner, copiedHand->Get<LeftHolder>());
        EXPECT_EQ(copiedHand->Get<LeftHolder>()->partner, copied);
        EXPECT_EQ(copied->place, copiedHand);
        ASSERT_EQ(copied->parts.size(), 4u);
        EXPECT_EQ(copied->parts[0], copiedHand);
        EXPECT_EQ(copied->parts[1], outside);
        EXPECT_EQ(copied->parts[2], nullptr);
        EXPECT_EQ(copied->parts[3], copy);
        EXPECT_EQ(copied->grips.at("right").hand, copiedHand);
        EXPECT_EQ(copied->grips.at("right").strength, 5);
        EXPECT_EQ(copied->spareGrips[0].hand, outside);
        EXPECT_EQ(copied->spareGrips[1].hand, copiedHand);

        EXPECT_EQ(holder->partner, other) << "the original keeps its own";
        EXPECT_EQ(holder->grips["right"].hand, hand);
    }
}

TEST_F(Copying, TakesThePresentStateOfSeveralComponentsInOrder)
{
    SceneObject* form = SceneObject::CreateTemplate("form");
    form->SetLayer(4);
    form->SetLocalPosition({1, 2, 3});
    auto* first = form->Add<Holder>();
    auto* second = form->Add<LeftHolder>();
    form->Add<Holder>()->SetEnabled(false);
    first->health = 1;
    first->title = "a title that is too long for a short string";
    first->asset = std::make_shared<int>(7);
    second->health = 2;
    second->isLeft = false;
    SceneObject* hidden = SceneObject::CreateTemplate("hidden", form);
    hidden->SetActive(false);

    SceneObject* copy = Instantiate(form);
    const auto holders = copy->GetAll<Holder>();
    ASSERT_EQ(holders.size(), 3u);
    EXPECT_EQ(holders[0]->healthAtCreation, 1) << "values are there before the component is created";
    EXPECT_EQ(holders[0]->title, first->title);
    EXPECT_EQ(holders[0]->asset, first->asset) << "assets are shared";
    EXPECT_EQ(holders[1]->health, 2) << "fields of the base class too";
    EXPECT_FALSE(holders[1]->As<LeftHolder>()->isLeft);
    EXPECT_FALSE(holders[2]->IsEnabled());
    EXPECT_EQ(copy->Name(), "form");
    EXPECT_EQ(copy->Layer(), 4);
    EXPECT_EQ(copy->LocalPosition(), Vector3(1, 2, 3));
    EXPECT_TRUE(copy->IsActive());
    EXPECT_FALSE(copy->FindChild("hidden")->IsActiveSelf());
}

TEST_F(Copying, PlaceIsSetInTheWorldBeforeCallbacks)
{
    class Observer : public Component
    {
    public:
        void OnCreate() override { seen = GetTransform()->Position(); }
        Vector3 seen;
    };
    SceneObject* parent = SceneObject::Create("parent");
    parent->SetPosition({100, 0});
    SceneObject* form = SceneObject::CreateTemplate("form");
    form->Add<Observer>();

    const SceneObject* copy = Instantiate(form, {.position = {30, 40}, .rotation = Quaternion::AboutZ(90)}, parent);
    EXPECT_EQ(copy->Get<Observer>()->seen, Vector3(30, 40));
    EXPECT_EQ(copy->LocalPosition(), Vector3(-70, 40));
}

TEST_F(Copying, TemplateMovedIntoTheSceneComesAlive)
{
    SceneObject* form = SceneObject::CreateTemplate("form");
    SceneObject* part = SceneObject::CreateTemplate("part", form);
    part->Add<Holder>();
    EXPECT_EQ(SceneObject::Find("form"), nullptr);
    EXPECT_EQ(part->Get<Holder>()->healthAtCreation, 0);

    part->SetParent(SceneObject::Create("scene"));
    EXPECT_EQ(part->Get<Holder>()->healthAtCreation, 100);
    EXPECT_EQ(SceneObject::Find("scene/part"), part);

    part->SetParent(form);
    EXPECT_FALSE(part->IsActive());
}
