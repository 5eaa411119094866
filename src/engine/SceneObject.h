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
    // In the running scene, active, at the parent's place.
    static SceneObject* Create(std::string_view name, Transform* parent = nullptr);
    // A tree outside the scene that Instantiate copies (Template.h). Below a template everything is one.
    static SceneObject* CreateTemplate(std::string_view name, Transform* parent = nullptr);

    // The first live object of that name, active or not; "Menu/Buttons/Play" walks down from one.
    static SceneObject* Find(std::string_view path);
    SceneObject* FindChild(std::string_view path) const; // by names from here

    const std::string& Name() const { return *name; }
    void SetName(std::string_view newName);

    int32_t Layer() const { return layer; } // physics layer, see Layers.h
    void SetLayer(int32_t newLayer);
    void SetLayerOfTree(int32_t newLayer);

    // The object's own flag, and whether all its parents have theirs on too. Activating creates and enables the
    // components below before it returns.
    bool IsActiveSelf() const { return isActive; }
    bool IsActive() const { return isActiveInScene; }
    void SetActive(bool value);

    bool IsTemplate() const { return isTemplate; }

    // Gone at once: Refs read as empty and its components are disabled. OnDestroy and the memory follow at the end of
    // the frame; until then it still counts among its parent's children.
    void Destroy();
    void DestroyAfter(float seconds); // scaled time

    // Components. T may be a class or an interface.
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

    // Itself first, then children depth first. Inactive objects are passed over unless asked for.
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
    // The nearest, itself included.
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

    // After a change of what decides it. Creates and enables, or disables, all components below.
    void UpdateActive();
    void Activate(ComponentCalls& calls);
    void Deactivate(ComponentCalls& calls);
    void ParentChanged();
    void SetTemplateOfTree(bool value);

    void EndTree(ComponentCalls& calls); // its Refs, and all activity

    // A live object doesn't find what is already destroyed below it.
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

    const std::string* name; // kept for all that bear it
    Component* firstComponent = nullptr;
    Component* lastComponent = nullptr;
    int32_t layer = 0;
    bool hearsContacts = false; // a component of it does, or did
    bool isActive = true;
    bool isActiveInScene = false;
    bool isTemplate = false;
};

inline SceneObject* Transform::Object() { return static_cast<SceneObject*>(this); }
inline const SceneObject* Transform::Object() const { return static_cast<const SceneObject*>(this); }
