#include "engine/Reflect.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

ENUM(Mood, Calm, Angry = 5, Furious)

namespace
{
class Weapon : public Component
{
public:
    std::string log;
    virtual void Tap() { log += "weapon"; }
    void Drop() { log += "drop"; }

private:
    float weight = 1;
    Mood mood = Mood::Angry;
    REFLECT(Weapon, weight, mood)
    REFLECT_METHODS(Weapon, Tap, Drop)
};

class Sling : public Weapon // reflects nothing itself
{
};

class Catapult : public Sling
{
public:
    void Tap() override { log += "catapult"; }
    void Load() { log += "load"; }

private:
    std::map<Mood, std::vector<Vector2>> stones;
    REFLECT(Catapult, stones)
    REFLECT_METHODS(Catapult, Load)
};
} // namespace

TEST(Reflect, FieldsOfTheBasesComeFirst)
{
    auto* catapult = SceneObject::Create("catapult")->Add<Catapult>();
    const ReflectedPart part = Reflected(*catapult);
    EXPECT_EQ(part.type->name, "Catapult");
    std::string names;
    for (const TypeInfo::BoundField& field : part.type->FieldsOf(part.object))
        names += std::string(field.info->name) + " ";
    EXPECT_EQ(names, "weight mood stones ");
    EXPECT_EQ(*static_cast<float*>(part.type->Find(part.object, "weight")->value), 1);
    EXPECT_FALSE(part.type->Find(part.object, "missing"));

    const TypeInfo::BoundField stones = *part.type->Find(part.object, "stones");
    stones.info->type->AtKey(stones.value, "5");
    EXPECT_EQ(stones.info->type->Keys(stones.value), std::vector<std::string>{"5"});
    EXPECT_EQ(TypeInfoOf<Sling>()->name, "Weapon");
    Scene::Clear();
}

TEST(Reflect, MethodsAreCalledByNameAlsoThoseOfTheBase)
{
    auto* catapult = SceneObject::Create("catapult")->Add<Catapult>();
    for (const char* name : {"Tap", "Drop", "Load"})
        EXPECT_TRUE(catapult->CallMethod(name)) << name;
    EXPECT_FALSE(catapult->CallMethod("Fly"));
    EXPECT_EQ(catapult->log, "catapultdropload");
    Scene::Clear();
}

TEST(Reflect, EnumerationsKnowTheirNames)
{
    EXPECT_EQ(EnumName(Mood::Furious), "Furious");
    EXPECT_EQ(EnumName(static_cast<Mood>(3)), "");
    EXPECT_EQ(EnumFromName<Mood>("Furious"), static_cast<Mood>(6));
    EXPECT_FALSE(EnumFromName<Mood>("furious"));
}
