#include "engine/FrameLoop.h"
#include "engine/Scene.h"
#include "engine/Template.h"

#include <gtest/gtest.h>

#include <functional>

using Calls = std::vector<std::string>;

namespace
{
Calls calls;

// Records the callbacks below with the object's name, and then calls the test's `reaction`.
class Witness : public Component
{
public:
    static inline std::function<void(Witness&, const std::string& callback)> reaction;

    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnFirstFrame() override { Note("first"); }
    void OnFixedStep() override { Note("step"); }
    void OnFrame() override { Note("frame"); }
    void OnAfterFrame() override { Note("after"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }

private:
    void Note(const std::string& callback)
    {
        calls.push_back(Owner()->Name() + " " + callback);
        if (reaction)
            reaction(*this, callback);
    }
};

class LifeCycle : public testing::Test
{
protected:
    void SetUp() override { FrameLoop::Start({.hasWindow = false}); }
    void TearDown() override
    {
        Witness::reaction = nullptr;
        FrameLoop::Stop();
        calls.clear();
    }

    static SceneObject* Witnessed(const char* name, Transform* parent = nullptr)
    {
        SceneObject* object = SceneObject::Create(name, parent);
        object->Add<Witness>();
        return object;
    }

    // Returns the recorded callbacks and clears the list.
    static Calls Taken() { return std::exchange(calls, {}); }
    static Calls FrameCalls()
    {
        calls.clear();
        FrameLoop::Advance(0.02f);
        return Taken();
    }
    static int Count(const Calls& all, const std::string& wanted)
    {
        return static_cast<int>(std::count(all.begin(), all.end(), wanted));
    }
};
} // namespace

TEST_F(LifeCycle, OneComponentFromAddToMemory)
{
    SceneObject* object = Witnessed("a");
    EXPECT_EQ(Taken(), (Calls{"a create", "a enable"}));
    EXPECT_EQ(FrameCalls(), (Calls{"a first", "a step", "a frame", "a after"}));
    EXPECT_EQ(FrameCalls(), (Calls{"a step", "a frame", "a after"}));
    object->SetActive(false);
    EXPECT_EQ(FrameCalls(), Calls{});
    object->SetActive(true);
    EXPECT_EQ(FrameCalls(), (Calls{"a step", "a frame", "a after"}));
    object->Destroy();
    EXPECT_EQ(Taken(), Calls{"a disable"});
    EXPECT_EQ(FrameCalls(), Calls{"a destroy"});
}

TEST_F(LifeCycle, WholeTreeIsCreatedBeforeAnyIsEnabled)
{
    SceneObject* top = SceneObject::CreateTemplate("top");
    top->Add<Witness>();
    SceneObject* left = SceneObject::CreateTemplate("left", top);
    left->Add<Witness>();
    SceneObject::CreateTemplate("leaf", left)->Add<Witness>();
    SceneObject::CreateTemplate("right", top)->Add<Witness>();
    SceneObject* hidden = SceneObject::CreateTemplate("hidden", top);
    hidden->Add<Witness>();
    hidden->SetActive(false);
    ASSERT_EQ(Taken(), Calls{}) << "a template lives outside the scene";

    SceneObject* copy = Instantiate(top);
    EXPECT_EQ(Taken(), (Calls{"top create", "left create", "leaf create", "right create", "top enable", "left enable",
                              "leaf enable", "right enable"}));
    copy->FindChild("hidden")->SetActive(true);
    EXPECT_EQ(Taken(), (Calls{"hidden create", "hidden enable"}));
    copy->SetActive(false);
    copy->SetActive(true);
    EXPECT_EQ(Count(Taken(), "hidden create"), 0) << "only once";
}

TEST_F(LifeCycle, SwitchedOffWhileCreatedIsNeverEnabled)
{
    Witness::reaction = [](Witness& witness, const std::string& callback) {
        if (callback == "create")
            witness.SetEnabled(false);
    };
    SceneObject* object = Witnessed("a");
    EXPECT_EQ(Taken(), Calls{"a create"});
    EXPECT_EQ(FrameCalls(), Calls{});
    object->Get<Witness>()->SetEnabled(true);
    EXPECT_EQ(Taken(), Calls{"a enable"});
    EXPECT_EQ(FrameCalls().front(), "a first");
}

TEST_F(LifeCycle, PhasesKeepTheOrderOfCreation)
{
    SceneObject* a = Witnessed("a");
    SceneObject* late = Witnessed("late");
    late->SetActive(false);
    Witnessed("c");
    FrameCalls();
    a->SetActive(false);
    late->SetActive(true);
    a->SetActive(true);
    const Calls both = FrameCalls();
    EXPECT_EQ(both, (Calls{"late first", "a step", "late step", "c step", "a frame", "late frame", "c frame", "a after",
                           "late after", "c after"}));
}

TEST_F(LifeCycle, ComesDuringAPhaseAndWaitsForItsFirstFrame)
{
    Witnessed("a");
    FrameCalls();
    Witness::reaction = [](Witness& witness, const std::string& callback) {
        if (callback == "frame" && witness.Owner()->Name() == "a")
            Witnessed("new");
    };
    EXPECT_EQ(FrameCalls(), (Calls{"a step", "a frame", "new create", "new enable", "a after"}));
    Witness::reaction = nullptr;
    EXPECT_EQ(FrameCalls(), (Calls{"new first", "a step", "new step", "a frame", "new frame", "a after", "new after"}));
}

// Tries each deed below in each callback. Clearing the scene afterwards may only call OnDisable and OnDestroy, and must
// leave no object.
TEST_F(LifeCycle, AnythingMayEndOrMoveInAnyCallback)
{
    const struct
    {
        const char* name;
        std::function<void(Witness&)> act;
    } deeds[] = {
        {"destroy itself", [](Witness& witness) { witness.Owner()->Destroy(); }},
        {"destroy the parent", [](Witness& witness) { witness.Owner()->Parent()->Object()->Destroy(); }},
        {"remove itself", [](Witness& witness) { witness.Destroy(); }},
        {"destroy the sibling",
         [](Witness& witness) {
             if (Transform* sibling = witness.Owner()->NextSibling())
                 sibling->Object()->Destroy();
         }},
        {"switch off the parent", [](Witness& witness) { witness.Owner()->Parent()->Object()->SetActive(false); }},
        {"switch off and on",
         [](Witness& witness) {
             witness.Owner()->SetActive(false);
             witness.Owner()->SetActive(true);
         }},
        {"hang at the top", [](Witness& witness) { witness.Owner()->SetParent(nullptr); }},
        {"copy the sibling",
         [](Witness& witness) {
             if (Transform* sibling = witness.Owner()->NextSibling())
                 Instantiate(sibling->Object());
         }},
    };
    for (const auto& [deed, act] : deeds)
        for (const std::string when : {"create", "enable", "first", "step", "frame", "after", "disable", "destroy"})
        {
            bool isDone = false;
            Witness::reaction = [&](Witness& witness, const std::string& callback) {
                if (callback == when && witness.Owner()->Name() == "actor" && !std::exchange(isDone, true))
                    act(witness);
            };
            SceneObject* house = SceneObject::CreateTemplate("house");
            SceneObject::CreateTemplate("actor", house)->Add<Witness>();
            SceneObject::CreateTemplate("sibling", house)->Add<Witness>();
            const Ref<SceneObject> copy = Instantiate(house);
            FrameCalls();
            FrameCalls();
            if (copy)
                copy->Destroy();
            FrameCalls();
            EXPECT_TRUE(isDone) << deed << " in " << when;
            Witness::reaction = nullptr;
            calls.clear();
            Scene::Clear();
            for (const std::string& call : calls)
                EXPECT_TRUE(call.ends_with("disable") || call.ends_with("destroy")) << call << ": " << deed;
            EXPECT_EQ(Scene::ObjectCount(), 0u) << deed << " in " << when;
        }
}

TEST_F(LifeCycle, DestructionEndsRefsOfTheTreeAtOnce)
{
    SceneObject* parent = Witnessed("parent");
    SceneObject* child = Witnessed("child", parent);
    SceneObject* house = SceneObject::Create("house");
    parent->SetParent(house);
    const Ref<Witness> witness = child->Get<Witness>();
    const Ref<Transform> place = child;
    Taken();

    Witness::reaction = [&](Witness&, const std::string&) { EXPECT_FALSE(witness || place); };
    parent->Destroy();
    EXPECT_EQ(Taken(), (Calls{"parent disable", "child disable"}));
    EXPECT_FALSE(witness || place);
    EXPECT_EQ(house->ChildCount(), 1u) << "until the end of the frame";
    EXPECT_EQ(house->FindChild("parent"), nullptr);
    EXPECT_EQ(house->GetInChildren<Witness>(true), nullptr);

    EXPECT_EQ(FrameCalls(), (Calls{"parent destroy", "child destroy"}));
    EXPECT_EQ(house->ChildCount(), 0u);
}

TEST_F(LifeCycle, RemovedComponentLeavesItsObjectAlive)
{
    SceneObject* object = Witnessed("a");
    auto* second = object->Add<Witness>();
    object->Get<Witness>()->Destroy();
    EXPECT_EQ(object->Get<Witness>(), second);
    EXPECT_EQ(Count(FrameCalls(), "a frame"), 1);
    auto* third = object->Add<Witness>();
    second->Destroy();
    third->Destroy();
    EXPECT_EQ(object->GetAll<Witness>().size(), 0u);
    object->Add<Witness>();
    EXPECT_EQ(Count(FrameCalls(), "a frame"), 1);
}

TEST_F(LifeCycle, WhatIsHungOnADestroyedObjectGoesWithIt)
{
    SceneObject* gone = SceneObject::Create("gone");
    const Ref<SceneObject> guest = Witnessed("guest");
    FrameCalls();
    gone->Destroy();
    guest->SetParent(gone);
    EXPECT_FALSE(guest);
    EXPECT_EQ(Taken(), Calls{"guest disable"});
    const Ref<SceneObject> late = SceneObject::Create("late", gone);
    EXPECT_FALSE(late);
    EXPECT_EQ(FrameCalls(), Calls{"guest destroy"});
}

TEST_F(LifeCycle, DestroyAfterCountsScaledTime)
{
    const Ref<SceneObject> object = SceneObject::Create("a");
    object->DestroyAfter(0.05f);
    FrameLoop::Advance(0.02f);
    FrameLoop::Advance(0.02f);
    EXPECT_TRUE(object);
    FrameLoop::Advance(0.02f);
    EXPECT_FALSE(object);
}

TEST_F(LifeCycle, ClearEndsTheSceneAndItsTemplatesAlsoWhenOneReturnsOnce)
{
    const Ref<SceneObject> form = SceneObject::CreateTemplate("form");
    Witnessed("manager");
    Witness::reaction = [](Witness&, const std::string& callback) {
        if (callback == "destroy")
        {
            Witness::reaction = nullptr;
            Witnessed("again");
        }
    };
    Scene::Clear();
    EXPECT_FALSE(form);
    EXPECT_EQ(Scene::ObjectCount(), 0u);
    EXPECT_EQ(Scene::FindAll<Component>(true).size(), 0u);

    Taken();
    Witnessed("next");
    EXPECT_EQ(Taken(), (Calls{"next create", "next enable"}));
    EXPECT_EQ(FrameCalls(), (Calls{"next first", "next step", "next frame", "next after"})) << "a fresh start";
}
