#pragma once

#include "engine/Component.h"
#include "engine/SceneObject.h"

// The one running scene: who lives in it, and whose turn it is within a frame.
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
    static void FreeDestroyed(); // the end of the frame: OnDestroy, then the memory

    // Destroys everything, for the next test or the end of the program.
    static void Clear();
    static uint32_t Number() { return number; } // another one after each Clear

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
    static inline std::vector<SceneObject*> destroyedObjects; // the tops of their trees
    static inline std::vector<Component*> destroyedComponents; // whose objects live on
    static inline std::vector<Component*> awaitingOnDestroy; // of both
    static inline bool isPhaseLeft = false; // by one of them

    struct LaterDestruction
    {
        Ref<SceneObject> object;
        double time;
    };
    static inline std::vector<LaterDestruction> laterDestructions;
};
