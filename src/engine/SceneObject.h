#pragma once

#include "engine/Component.h"
#include "engine/Transform.h"

#include <string>
#include <string_view>
#include <vector>

class ComponentCalls;

// A thing in the scene: a name, a place, and components that give it looks and behaviour.
class SceneObject final : public Transform
{
public:
    // Creates an object in the scene, at the parent's place.
    static SceneObject* Create(std::string_view name, Transform* parent = nullptr);
    // Creates an object outside the scene, for Instantiate (Template.h) to copy. Objects below it are templates too.
    static SceneObject* CreateTemplate(std::string_view name, Transform* parent = nullptr);

    // The first live object of that name, active or not. In "Menu/Buttons/Play" each name is a child of the one before.
    static SceneObject* Find(std::string_view path);
    SceneObject* FindChild(std::string_view path) const; // the path begins with a child's name

    const std::string& Name() const { return *name; }
    void SetName(std::string_view newName);

    int32_t Layer() const { return layer; } // see Layers.h
    void SetLayer(int32_t newLayer);
    void SetLayerOfTree(int32_t newLayer);

    // IsActiveSelf is the object's own flag; IsActive also requires all parents to be active. SetActive calls OnCreate,
    // OnEnable and OnDisable of the affected components before it returns.
    bool IsActiveSelf() const { return isActive; }
    bool IsActive() const { return isActiveInScene; }
    void SetActive(bool value);

    bool IsTemplate() const { return isTemplate; }

    // Refs to the object become null and its components are disabled at once. OnDestroy is called and the memory freed
    // at the end of the frame; until then, the object is still among its parent's children.
    void Destroy();
    void DestroyAfter(float seconds); // scaled time

    // Components. For searches, T may also be an interface.
    template <class T>
    T* Add()
    {
        return static_cast<T*>(Add(ComponentType::Of<T>()));
    }
    Component* Add(const ComponentType& type);
    template <class T>
    T* Get() const
    {
        for (Component* component = firstComponent; component; component = component->next)
            if (T* found = component->As<T>())
                return found;
        return nullptr;
    }
    template <class T>
    T* GetOrAdd()
    {
        T* found = Get<T>();
        return found ? found : Add<T>();
    }
    template <class T>
    std::vector<T*> GetAll() const
    {
        std::vector<T*> all;
        for (Component* component = firstComponent; component; component = component->next)
            if (T* found = component->As<T>())
                all.push_back(found);
        return all;
    }

    // The object itself first, then its children, depth first. Inactive children are skipped unless `withInactive`.
    template <class T>
    T* GetInChildren(bool withInactive = false) const
    {
        if (T* found = Get<T>())
            return found;
        for (const Transform* child = FirstChild(); child; child = child->NextSibling())
            if (const SceneObject* object = child->Object(); LooksInto(object, withInactive))
                if (T* found = object->GetInChildren<T>(withInactive))
                    return found;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetAllInChildren(bool withInactive = false) const
    {
        std::vector<T*> all;
        CollectInChildren(all, withInactive);
        return all;
    }
    // The nearest one upwards, beginning with the object itself.
    template <class T>
    T* GetInParents() const
    {
        for (const Transform* at = this; at; at = at->Parent())
            if (T* found = at->Object()->Get<T>())
                return found;
        return nullptr;
    }

    static void* operator new(size_t size) { return Pool::Take(size); }
    static void operator delete(void* memory, size_t size) { Pool::Give(memory, size); }

private:
    friend class Component;
    friend class PhysicsWorld;
    friend class Scene;
    friend class Transform;
    friend class TreeCopy;

    explicit SceneObject(const std::string* name) : name(name) {}
    ~SceneObject() override;

    void Append(Component* component, const ComponentType& type);
    void Remove(Component* component);

    // Updates IsActive in the whole tree after a change, and calls OnCreate and OnEnable, or OnDisable.
    void UpdateActive();
    void Activate(ComponentCalls& calls);
    void Deactivate(ComponentCalls& calls);
    void ParentChanged();
    void SetTemplateOfTree(bool value);

    void EndTree(ComponentCalls& calls); // empties all Refs to the tree and deactivates it

    // Searches skip destroyed children, unless this object is destroyed itself.
    bool LooksInto(const SceneObject* child, bool withInactive) const
    {
        return (withInactive || child->isActive) && (IsDestroyed() || !child->IsDestroyed());
    }

    template <class T>
    void CollectInChildren(std::vector<T*>& all, bool withInactive) const
    {
        for (Component* component = firstComponent; component; component = component->next)
            if (T* found = component->As<T>())
                all.push_back(found);
        for (const Transform* child = FirstChild(); child; child = child->NextSibling())
            if (const SceneObject* object = child->Object(); LooksInto(object, withInactive))
                object->CollectInChildren(all, withInactive);
    }

    const std::string* name; // shared by all objects of this name
    Component* firstComponent = nullptr;
    Component* lastComponent = nullptr;
    int32_t layer = 0;
    bool hearsContacts = false; // has or had a component with contact callbacks
    bool isActive = true;
    bool isActiveInScene = false;
    bool isTemplate = false;
};

inline SceneObject* Transform::Object() { return static_cast<SceneObject*>(this); }
inline const SceneObject* Transform::Object() const { return static_cast<const SceneObject*>(this); }
