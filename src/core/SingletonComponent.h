#pragma once

#include "core/CustomDebug.h"
#include "engine/Scene.h"

#include <string>

// The persistent parent of singletons that were made on demand.
Transform* AutoSingletonsRoot();

// A scene-wide manager: the first instance registers itself when it is created; asking for a missing one makes it,
// unless the last one has already been torn down.
template <class T>
class SingletonComponent : public Component
{
public:
    static T* Instance() { return Find(true); }
    static T* InstanceIfExist() { return Find(false); } // during tear-down

    virtual bool IsSingletonObject() const { return true; }

    void OnCreate() override
    {
        if (!IsSingletonObject())
            return;
        Registration& registration = Registered();
        if (++registration.instanceCount > 1)
        {
            CustomDebug::LogWarning("More than one awake of SingletonComponent " + TypeName());
            return;
        }
        registration.instance = static_cast<T*>(this);
    }

    void OnDestroy() override
    {
        if (!IsSingletonObject())
            return;
        Registration& registration = Registered();
        if (registration.instanceCount <= 0)
        {
            CustomDebug::LogWarning("More than one destroy of SingletonComponent " + TypeName());
            return;
        }
        if (--registration.instanceCount == 0)
        {
            registration.isTornDown = true;
            registration.instance = nullptr;
        }
    }

private:
    struct Registration
    {
        uint32_t sceneNumber = 0;
        Ref<T> instance;
        int32_t instanceCount = 0;
        bool isTornDown = false;
    };

    // It holds for one scene, so that tests and tools can start one game after another.
    static Registration& Registered()
    {
        static Registration registration;
        if (registration.sceneNumber != Scene::Number())
            registration = {.sceneNumber = Scene::Number()};
        return registration;
    }

    static std::string TypeName() { return std::string(ComponentType::Of<T>().name); }

    static T* Find(bool isCreationAllowed)
    {
        Registration& registration = Registered();
        if (T* alive = registration.instance)
            return alive;
        if (!isCreationAllowed || registration.isTornDown)
            return nullptr;

        SceneObject* object = SceneObject::Create(TypeName());
        T* made = object->template Add<T>();
        object->SetParent(AutoSingletonsRoot());
        CustomDebug::LogWarning("Create singleton : " + TypeName());
        registration.instance = made;
        return made;
    }
};
