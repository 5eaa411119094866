/*
 * Runs the calls that components receive during a frame and frees what has been destroyed. An
 * enabled component first waits in awaitingFirstFrame, then CallFirstFrames puts it into the list
 * of each phase it overrides, and the phase calls walk those lists in order of creation.
 * FreeDestroyed is the one place here that deletes: it calls OnDestroy, takes dead components out
 * of the lists and only then frees the memory, so no list is left with a dangling pointer. Clear
 * repeats this until no roots remain, and the queries at the end skip objects that are destroyed
 * but not yet freed.
 */
#include "engine/Scene.h"

#include "engine/Application.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Routine.h"

#include <algorithm>
#include <utility>

static bool IsOlder(const Component* a, const Component* b) { return a->CreationNumber() < b->CreationNumber(); }

// The components to call in each phase, in the order of creation. They are added before their OnFirstFrame and removed
// when they are freed, so a list never changes during its phase. Disabled components are skipped.
static std::vector<Component*> inFixedStep, inFrame, inAfterFrame;
static std::vector<Component*> awaitingFirstFrame;

void Scene::AwaitFirstFrame(Component* component)
{
    // A component that is disabled and enabled again before its first frame would otherwise be
    // queued twice.
    if (component->awaitsFirstFrame)
        return;
    component->awaitsFirstFrame = true;
    awaitingFirstFrame.push_back(component);
}

void Scene::EnterPhases(Component* component)
{
    const auto enter = [component](ComponentType::Call call, std::vector<Component*>& phase) {
        // Creation order must hold even if an old component is enabled late: number 5 goes between
        // 3 and 8, not at the end. Components that don't override the call stay out of the list.
        if (component->type->Overrides(call))
            phase.insert(std::upper_bound(phase.begin(), phase.end(), component, IsOlder), component);
    };
    enter(ComponentType::FixedStep, inFixedStep);
    enter(ComponentType::Frame, inFrame);
    enter(ComponentType::AfterFrame, inAfterFrame);
}

void Scene::CallFirstFrames()
{
    // OnFirstFrame may enable more components, which are called in the next round.
    for (size_t next = 0; next < awaitingFirstFrame.size();)
    {
        // Each round covers only what was queued when it began and sorts just that part. Indices
        // are used because OnFirstFrame may make the vector grow and move.
        const size_t end = awaitingFirstFrame.size();
        std::sort(awaitingFirstFrame.begin() + static_cast<ptrdiff_t>(next), awaitingFirstFrame.end(), IsOlder);
        for (; next < end; ++next)
        {
            Component* component = awaitingFirstFrame[next];
            // Cleared before the test below, so a component that is disabled now can queue again
            // when it is next enabled.
            component->awaitsFirstFrame = false;
            if (!component->isRunning)
                continue;
            component->hadFirstFrame = true;
            EnterPhases(component);
            if (component->type->Overrides(ComponentType::FirstFrame))
                component->OnFirstFrame();
        }
    }
    awaitingFirstFrame.clear();
}

void Scene::CallFixedStep()
{
    for (Component* component : inFixedStep)
        if (component->isRunning)
            component->OnFixedStep();
}

void Scene::CallFrame()
{
    for (Component* component : inFrame)
        if (component->isRunning)
            component->OnFrame();
}

void Scene::CallAfterFrame()
{
    for (Component* component : inAfterFrame)
        if (component->isRunning)
            component->OnAfterFrame();
}

void Scene::CallApplicationPause(bool isPaused)
{
    // Stores the new state and compares the former one in a single step.
    if (std::exchange(Application::isInBackground, isPaused) == isPaused)
        return; // no change, for example when a visible window is maximised
    // Components() returns a new vector, so objects created by a callback don't disturb the loop
    // and aren't called in it.
    for (Component* component : Components(false))
        if (component->isRunning)
            component->OnApplicationPause(isPaused);
}

void Scene::CallApplicationFocus(bool hasFocus)
{
    for (Component* component : Components(false))
        if (component->isRunning)
            component->OnApplicationFocus(hasFocus);
}

void Scene::CallApplicationQuit()
{
    for (Component* component : Components(false))
        if (component->isRunning)
            component->OnApplicationQuit();
}

void Scene::DestroyWhatIsDue()
{
    for (size_t i = 0; i < laterDestructions.size(); ++i)
        if (laterDestructions[i].time <= Clock::Time())
            if (SceneObject* object = laterDestructions[i].object)
                object->Destroy();
    // Tests the object and not the time, so an entry whose object is already gone is dropped
    // before it is due.
    std::erase_if(laterDestructions, [](const LaterDestruction& later) { return !later.object; });
}

void Scene::FreeDestroyed()
{
    if (!laterDestructions.empty())
        DestroyWhatIsDue();

    // These calls may destroy more components, which then join the list.
    for (size_t i = 0; i < awaitingOnDestroy.size(); ++i)
        awaitingOnDestroy[i]->OnDestroy();
    awaitingOnDestroy.clear();

    // This must come before the deletions below, because IsDestroyed() reads the component.
    if (std::exchange(isPhaseLeft, false))
        for (std::vector<Component*>* list : {&inFixedStep, &inFrame, &inAfterFrame, &awaitingFirstFrame})
            std::erase_if(*list, [](const Component* component) { return component->IsDestroyed(); });

    // What destructors add to destroyedComponents and destroyedObjects is freed in the next frame.
    const ptrdiff_t componentCount = std::ssize(destroyedComponents), objectCount = std::ssize(destroyedObjects);
    // Components are deleted before the objects in this batch, so their owners haven't been freed
    // by it yet.
    for (ptrdiff_t i = 0; i < componentCount; ++i)
        delete destroyedComponents[i];
    // Removes only the counted entries: if 3 were counted and a destructor added one, that one
    // stays for the next call.
    destroyedComponents.erase(destroyedComponents.begin(), destroyedComponents.begin() + componentCount);

    // An object may be below another one, so all are unlinked before the first is freed.
    for (ptrdiff_t i = 0; i < objectCount; ++i)
        destroyedObjects[i]->Unlink();
    for (ptrdiff_t i = 0; i < objectCount; ++i)
        delete destroyedObjects[i];
    destroyedObjects.erase(destroyedObjects.begin(), destroyedObjects.begin() + objectCount);
}

void Scene::Clear()
{
    laterDestructions.clear();

    // OnDestroy may create new objects, so this is repeated, but not for ever.
    for (int round = 0; round < 10 && (Transform::sceneRoots.first || Transform::templateRoots.first); ++round)
    {
        // LiveIn returns a separate vector, so destroying a root can't upset the walk along the
        // siblings.
        for (const Transform::Siblings& roots : {Transform::sceneRoots, Transform::templateRoots})
            for (SceneObject* root : LiveIn(roots))
                root->Destroy();
        FreeDestroyed();
    }
    // Roots can remain here only if objects were still being created in the tenth round.
    if (const Transform* left = Transform::sceneRoots.first)
        Log::Error("is made anew whenever the scene is cleared", left->Object());

    RoutineRunner::StopAll();
    Application::isInBackground = false;
    nextCreationNumber = 0;
    ++number;
}

std::vector<SceneObject*> Scene::LiveIn(const Transform::Siblings& siblings)
{
    std::vector<SceneObject*> live;
    // Destroyed objects stay linked until FreeDestroyed unlinks them, so they have to be skipped
    // here.
    for (Transform* at = siblings.first; at; at = at->NextSibling())
        if (!at->IsDestroyed())
            live.push_back(at->Object());
    return live;
}

std::vector<SceneObject*> Scene::Roots() { return LiveIn(Transform::sceneRoots); }

size_t Scene::ObjectCount()
{
    // The lambda receives itself as `self`, since it can't call itself by name. It counts the top
    // and its live descendants: a root with two children, one of which has a child, gives 4.
    // Nothing below a destroyed child is counted.
    const auto countTree = [](const auto& self, const Transform* top) -> size_t {
        size_t count = 1;
        for (const Transform* child = top->FirstChild(); child; child = child->NextSibling())
            if (!child->IsDestroyed())
                count += self(self, child);
        return count;
    };
    size_t count = 0;
    for (const SceneObject* root : Roots())
        count += countTree(countTree, root);
    return count;
}

std::vector<Component*> Scene::Components(bool withInactive)
{
    std::vector<Component*> all;
    for (const SceneObject* root : Roots())
        if (withInactive || root->IsActiveSelf())
            root->CollectInChildren(all, withInactive);
    // The walk collects tree by tree, while callers such as CallApplicationQuit rely on this sort
    // to reach older components first.
    std::sort(all.begin(), all.end(), IsOlder);
    return all;
}
