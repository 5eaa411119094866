/*
 * Builds, searches, activates and destroys the tree of objects, and tells components about each
 * change. Each object caches whether it is active in the scene: UpdateActive compares the wanted
 * value with the cached one, and Activate or Deactivate then spread a change downwards. They first
 * set the flags of the whole tree and gather its components in a ComponentCalls; callbacks run
 * only afterwards. Destroy works the same way through EndTree and leaves the top object in a list
 * of Scene, while the destructor frees all that is below it.
 */
#include "engine/SceneObject.h"

#include "engine/Clock.h"
#include "engine/Scene.h"

#include <algorithm>
#include <set>
#include <utility>

// The components to call after an object was activated, deactivated or destroyed. They are collected before the first
// call, since callbacks may change the tree. Such a change adds its own components at the end of the same list. The
// pointers stay valid, since memory is only freed at the end of the frame.
class ComponentCalls
{
public:
    // Instances stack up in the shared list. If an outer change has listed 3 components and a
    // callback starts another change, that one begins at index 3 and cuts the list back to 3 when
    // it ends.
    ComponentCalls() : first(all.size()) {}
    ~ComponentCalls() { all.resize(first); }
    ComponentCalls(const ComponentCalls&) = delete;
    ComponentCalls& operator=(const ComponentCalls&) = delete;

    void Add(Component* component) { all.push_back(component); }
    void AddToDisable(Component* component)
    {
        // Without an override or routines there is nothing to call, so clearing the flag is
        // enough.
        if (component->type->Overrides(ComponentType::Disable) || component->hasRoutines)
            Add(component);
        else
            component->isRunning = false;
    }

    template <class F>
    void ForEach(F call) const
    {
        // The end is read before the first call, and the entries are reached by index, because a
        // nested change in a callback may grow the vector and move its memory.
        for (size_t i = first, last = all.size(); i < last; ++i)
            call(all[i]);
    }

    void Disable() const
    {
        ForEach([](Component* component) {
            component->UpdateRunning();
            component->StopAllRoutines();
        });
    }

private:
    static inline std::vector<Component*> all;
    const size_t first;
};

// Stores each name only once, since many objects share the same few.
static const std::string* Kept(std::string_view name)
{
    // The nodes of a set never move, so the returned pointer stays valid while other names are
    // added. `std::less<>` allows a search by string_view without building a string.
    static std::set<std::string, std::less<>> names;
    const auto known = names.find(name);
    return &*(known != names.end() ? known : names.emplace(name).first);
}

SceneObject* SceneObject::Create(std::string_view name, Transform* parent)
{
    auto* object = new SceneObject(Kept(name));
    // ParentChanged reads the parent, so the link must come first.
    object->Link(parent);
    object->ParentChanged();
    return object;
}

SceneObject* SceneObject::CreateTemplate(std::string_view name, Transform* parent)
{
    auto* object = new SceneObject(Kept(name));
    // Set before ParentChanged, so that UpdateActive leaves the object inactive. Below a parent
    // that is no template, ParentChanged turns the flag off again.
    object->isTemplate = true;
    object->Link(parent);
    object->ParentChanged();
    return object;
}

SceneObject::~SceneObject()
{
    // The exchange steps on to the next component before the delete frees the current one.
    for (Component* component = firstComponent; component;)
        delete std::exchange(component, component->next);
    for (Transform* child = FirstChild(); child;)
        delete std::exchange(child, child->NextSibling())->Object();
}

SceneObject* SceneObject::Find(std::string_view path)
{
    // "Menu/Buttons/Play" splits into "Menu" and "Buttons/Play". Without a slash, the position is
    // limited to the path's length, so `rest` becomes empty instead of substr throwing.
    const size_t slash = std::min(path.find('/'), path.size());
    const std::string_view first = path.substr(0, slash), rest = path.substr(std::min(slash + 1, path.size()));

    const auto findBelow = [&](const auto& self, Transform* siblings) -> SceneObject* {
        for (Transform* at = siblings; at; at = at->NextSibling())
        {
            SceneObject* object = at->Object();
            if (object->IsDestroyed())
                continue;
            // If the rest of the path isn't found here, the search goes on, since another object
            // of the same name may contain it.
            if (object->Name() == first)
                if (SceneObject* found = rest.empty() ? object : object->FindChild(rest))
                    return found;
            if (SceneObject* found = self(self, at->FirstChild()))
                return found;
        }
        return nullptr;
    };
    return findBelow(findBelow, sceneRoots.first);
}

SceneObject* SceneObject::FindChild(std::string_view path) const
{
    const size_t slash = std::min(path.find('/'), path.size());
    const std::string_view first = path.substr(0, slash);
    for (Transform* child = FirstChild(); child; child = child->NextSibling())
    {
        SceneObject* object = child->Object();
        // Inactive children count too.
        if (object->Name() != first || !LooksInto(object, true))
            continue;
        if (slash == path.size())
            return object;
        if (SceneObject* found = object->FindChild(path.substr(slash + 1)))
            return found;
    }
    return nullptr;
}

void SceneObject::SetName(std::string_view newName) { name = Kept(newName); }

void SceneObject::SetLayer(int32_t newLayer) { layer = newLayer; }

void SceneObject::SetLayerOfTree(int32_t newLayer)
{
    SetLayer(newLayer);
    for (Transform* child = FirstChild(); child; child = child->NextSibling())
        child->Object()->SetLayerOfTree(newLayer);
}

void SceneObject::SetActive(bool value)
{
    isActive = value;
    UpdateActive();
}

void SceneObject::UpdateActive()
{
    const bool isParentActive = !Parent() || Parent()->Object()->isActiveInScene;
    const bool value = isActive && isParentActive && !isTemplate && !IsDestroyed();
    // SetActive(true) below an inactive parent ends here: only the object's own flag has changed,
    // and Activate reads it once the parent becomes active.
    if (value == isActiveInScene)
        return;

    ComponentCalls calls;
    if (value)
    {
        Activate(calls);
        // Two passes, so that the whole tree has gone through Create before the first
        // UpdateRunning.
        calls.ForEach([](Component* component) { component->Create(); });
        calls.ForEach([](Component* component) { component->UpdateRunning(); });
    }
    else
    {
        Deactivate(calls);
        calls.Disable();
    }
}

void SceneObject::Activate(ComponentCalls& calls)
{
    isActiveInScene = true;
    for (Component* component = firstComponent; component; component = component->next)
    {
        if (component->type->calls)
            calls.Add(component);
        else // nothing to call later
        {
            component->isCreated = true;
            component->isRunning = component->isEnabled;
        }
    }
    // A child that is switched off itself keeps its whole tree inactive.
    for (Transform* child = FirstChild(); child; child = child->NextSibling())
        if (SceneObject* object = child->Object(); object->isActive && !object->IsDestroyed())
            object->Activate(calls);
}

void SceneObject::Deactivate(ComponentCalls& calls)
{
    isActiveInScene = false;
    for (Component* component = firstComponent; component; component = component->next)
        calls.AddToDisable(component);
    // Trees that are already inactive were disabled earlier and are skipped.
    for (Transform* child = FirstChild(); child; child = child->NextSibling())
        if (SceneObject* object = child->Object(); object->isActiveInScene)
            object->Deactivate(calls);
}

// The object becomes a template or a normal object like its new parent, and is destroyed if the parent already is.
void SceneObject::ParentChanged()
{
    if (const Transform* parent = Parent())
    {
        // After Destroy, UpdateActive below finds the object already inactive and changes nothing.
        if (parent->IsDestroyed())
            Destroy();
        // Activate doesn't look at the template flag of children, so the whole tree must agree
        // before UpdateActive runs.
        if (parent->Object()->isTemplate != isTemplate)
            SetTemplateOfTree(!isTemplate);
    }
    UpdateActive();
}

void SceneObject::SetTemplateOfTree(bool value)
{
    isTemplate = value;
    for (Transform* child = FirstChild(); child; child = child->NextSibling())
        child->Object()->SetTemplateOfTree(value);
}

void SceneObject::Destroy()
{
    // Keeps the object from entering the list twice.
    if (IsDestroyed())
        return;
    Scene::destroyedObjects.push_back(this);
    ComponentCalls calls;
    // The Refs to the whole tree are emptied before the first callback can run.
    EndTree(calls);
    calls.Disable();
}

// The entry holds a Ref, which becomes null if the object is destroyed before its time.
void SceneObject::DestroyAfter(float seconds) { Scene::laterDestructions.push_back({this, Clock::Time() + seconds}); }

void SceneObject::EndTree(ComponentCalls& calls)
{
    EndRefs();
    const bool wasActive = std::exchange(isActiveInScene, false);
    for (Component* component = firstComponent; component; component = component->next)
    {
        if (wasActive)
            calls.AddToDisable(component);
        component->End();
    }
    for (Transform* child = FirstChild(); child; child = child->NextSibling())
        if (SceneObject* object = child->Object(); !object->IsDestroyed())
            object->EndTree(calls);
}

Component* SceneObject::Add(const ComponentType& type)
{
    Component* component = type.construct();
    Append(component, type);
    // EndTree has already passed this object and won't reach the new component, so its Refs are
    // ended here.
    if (IsDestroyed())
        component->EndRefs();
    component->Create();
    component->UpdateRunning();
    return component;
}

void SceneObject::Append(Component* component, const ComponentType& type)
{
    component->type = &type;
    component->owner = this;
    component->creationNumber = Scene::nextCreationNumber++;
    (lastComponent ? lastComponent->next : firstComponent) = component;
    lastComponent = component;
    hearsContacts |= type.Overrides(ComponentType::Contact);
}

// The component keeps its `next`, so that a loop that has reached it can go on.
void SceneObject::Remove(Component* component)
{
    // The component must belong to this object: the walk doesn't test for the end of the list.
    Component* before = nullptr;
    for (Component* at = firstComponent; at != component; at = at->next)
        before = at;
    (before ? before->next : firstComponent) = component->next;
    if (lastComponent == component)
        lastComponent = before;
}
