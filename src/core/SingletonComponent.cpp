/*
 * Keeps track of the one instance of a class for the current scene. Add and Remove count the
 * living components, and Find returns the registered one or creates it if allowed. Each of them
 * first calls ForgetFormerScene, so nothing carries over from an earlier scene.
 */
#include "core/SingletonComponent.h"

#include "engine/Scene.h"
#include "engine/SceneObject.h"

#include <string>

// The parent of singletons that were created on first use.
static Transform* AutoSingletonsRoot()
{
    constexpr std::string_view name = "AutoSingletons";
    SceneObject* root = SceneObject::Find(name);
    return root ? root : SceneObject::Create(name);
}

void SingletonRegistration::ForgetFormerScene()
{
    if (sceneNumber == Scene::Number())
        return;
    *this = SingletonRegistration();
    // The reset has cleared the number too; without this line, the registration could be reset
    // again on the next call.
    sceneNumber = Scene::Number();
}

Component* SingletonRegistration::Find(const ComponentType& type, bool isCreationAllowed)
{
    ForgetFormerScene();
    if (Component* alive = instance)
        return alive;
    if (!isCreationAllowed || isTornDown)
        return nullptr;

    SceneObject* object = SceneObject::Create(type.name);
    Component* made = object->Add(type);
    object->SetParent(AutoSingletonsRoot());
    CustomDebug::LogWarning("Create singleton : " + std::string(type.name));
    // Set here as well, since a class whose IsSingletonObject() is false doesn't register itself.
    instance = made;
    return made;
}

void SingletonRegistration::Add(Component* component)
{
    ForgetFormerScene();
    if (++instanceCount == 1)
        instance = component;
    else
        CustomDebug::LogWarning("More than one awake of SingletonComponent " + std::string(component->GetType().name));
}

void SingletonRegistration::Remove(const Component* component)
{
    ForgetFormerScene();
    if (instanceCount <= 0)
    {
        CustomDebug::LogWarning("More than one destroy of SingletonComponent " +
                                std::string(component->GetType().name));
        return;
    }
    if (--instanceCount == 0)
    {
        // From now on, Find creates no replacement in this scene, so late callers during teardown
        // get null. A component that is added explicitly still registers.
        isTornDown = true;
        instance = nullptr;
    }
}
