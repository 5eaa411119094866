#pragma once

#include "core/CustomDebug.h"
#include "engine/Component.h"

// Stores which object is the single instance of a class. Scene::Clear resets it, so that tests and tools can start
// several games in a row.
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

// A manager that exists once in a scene. It registers itself when it is created. If there is none yet, Instance()
// creates one; after its destruction, Instance() returns null.
template <class T>
class SingletonComponent : public Component
{
public:
    static T* Instance() { return static_cast<T*>(registration.Find(ComponentType::Of<T>(), true)); }
    static T* InstanceIfExist() // null if there is none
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
