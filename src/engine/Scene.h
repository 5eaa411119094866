#pragma once

#include "engine/Component.h"
#include "engine/SceneObject.h"

// The one running scene: its objects, and the calls to their components in each frame.
class Scene
{
public:
    static void CallFirstFrames();
    static void CallFixedStep();
    static void CallFrame();
    static void CallAfterFrame();
    static void CallApplicationPause(bool isPaused);
    static void CallApplicationFocus(bool hasFocus);
    static void CallApplicationQuit();
    static void FreeDestroyed(); // at the end of the frame: calls OnDestroy, then frees the memory

    // Destroys everything, for the next test or the end of the program.
    static void Clear();
    static uint32_t Number() { return number; } // changes with each Clear

    // In the order of creation.
    template <class T>
    static std::vector<T*> FindAll(bool withInactive = false)
    {
        std::vector<T*> all;
        for (Component* component : Components(withInactive))
            if (T* found = component->As<T>())
                all.push_back(found);
        return all;
    }

    static std::vector<SceneObject*> Roots();
    static size_t ObjectCount(); // templates not counted

private:
    friend class Component;
    friend class SceneObject;
    friend class TreeCopy;

    static std::vector<SceneObject*> LiveIn(const Transform::Siblings& siblings);
    static std::vector<Component*> Components(bool withInactive); // in the order of creation

    static void AwaitFirstFrame(Component* component);
    static void EnterPhases(Component* component);
    static void DestroyWhatIsDue();

    static inline uint32_t number = 1;
    static inline uint32_t nextCreationNumber = 0;
    static inline std::vector<SceneObject*> destroyedObjects; // only the top object of each destroyed tree
    static inline std::vector<Component*> destroyedComponents; // destroyed without their objects
    static inline std::vector<Component*> awaitingOnDestroy; // including components of destroyed objects
    static inline bool isPhaseLeft = false; // a destroyed component may still be in a list of components to call

    struct LaterDestruction
    {
        Ref<SceneObject> object;
        double time;
    };
    static inline std::vector<LaterDestruction> laterDestructions;
};
