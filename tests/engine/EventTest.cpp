#include "engine/Event.h"
#include "engine/Action.h"
#include "engine/Scene.h"

#include <gtest/gtest.h>

namespace
{
Event<int> onHit;

class Listener : public Component
{
public:
    int sum = 0;
    void Add(int value) { sum += value; }
    virtual void AddTwice(int value) { sum += 2 * value; }
    void Leave(int) { onHit -= {this, &Listener::Leave}; }
    void EndOther(int) { other->Owner()->Destroy(); }
    void OnDisable() override { onHit -= {this, &Listener::Add}; }

    Ref<Listener> other;
};

class LateListener : public Listener
{
public:
    void AddTwice(int value) override { sum += 200 * value; }
};

class EventTest : public testing::Test
{
protected:
    void TearDown() override
    {
        onHit.Clear();
        Scene::Clear();
    }
    template <class T = Listener>
    static T* Make()
    {
        return SceneObject::Create("listener")->Add<T>();
    }
};
} // namespace

TEST_F(EventTest, HandlersAreComparedByObjectAndMethod)
{
    Listener *a = Make(), *b = Make<LateListener>();
    onHit += {a, &Listener::Add};
    onHit += {a, &Listener::Add};
    onHit += {a, &Listener::AddTwice};
    onHit += {b, &Listener::AddTwice};
    onHit(1);
    EXPECT_EQ(a->sum, 4);
    EXPECT_EQ(b->sum, 200) << "the override is called";

    onHit -= {a, &Listener::Add};
    onHit -= {b, &Listener::Add}; // never subscribed
    onHit(1);
    EXPECT_EQ(a->sum, 7) << "one of the two is left";
}

TEST_F(EventTest, HandlersMayLeaveAndEndOthersDuringARaise)
{
    Listener *a = Make(), *b = Make(), *c = Make();
    a->other = b;
    onHit += {a, &Listener::Leave};
    onHit += {a, &Listener::EndOther};
    onHit += {b, &Listener::Add};
    onHit += {c, &Listener::Add};
    onHit(5);
    EXPECT_EQ(b->sum, 0) << "destroyed before its turn";
    EXPECT_EQ(c->sum, 5);

    c->Owner()->Destroy();
    a->Owner()->Destroy();
    EXPECT_FALSE(onHit.HasSubscribers());
}

TEST(Action, IsCalledOnceHoweverOftenAndWhereverItWentMeanwhile)
{
    int count = 0;
    Action<int> first = [&count](int value) { count += value; };
    Action<int> second = std::move(first);
    EXPECT_FALSE(first);
    first(100);
    second(1);
    second(1);
    EXPECT_EQ(count, 1);

    Action<> again;
    again = [&] {
        again(); // does nothing, since an Action runs only once
        ++count;
    };
    again();
    EXPECT_EQ(count, 2);
}
