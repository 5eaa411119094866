#pragma once

#include "core/CustomDebug.h"
#include "engine/Component.h"

// Which object of a class counts as the one. It holds for one scene, so that tests and tools can start one game after
// another.
class SingletonRegistration
{
public:
    Component* Find(const ComponentType& type, bool isCreationAllowed);
    void Add(Component* component);
    void Remove(const Component* component);

private:
    void ForgetFormerScene();

    uint32_t sceneNumber = 0;
    Ref<Component> instance;
    int32_t instanceCount = 0;
    bool isTornDown = false;
};

// A scene-wide manager: the first instance registers itself when it is created; asking for a missing one makes it,
// unless the last one has already been torn down.
template <class T>
class SingletonComponent : public Component
{
public:
    static T* Instance() { return static_cast<T*>(registration.Find(ComponentType::Of<T>(), true)); }
    static T* InstanceIfExist() // during tear-down
    {
        return static_cast<T*>(registration.Find(ComponentType::Of<T>(), false));
    }

    virtual bool IsSingletonObject() const { return true; }

    void OnCreate() override
    {
        if (IsSingletonObject())
            registration.Add(this);
    }

    void OnDestroy() override
    {
        if (IsSingletonObject())
            registration.Remove(this);
    }

private:
    static inline SingletonRegistration registration;
};
