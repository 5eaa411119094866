#pragma once

#include "core/SingletonComponent.h"

#include <functional>

// Pools for objects that come and go often, where a scene places them or somebody clones by ObjectPoolHelper.

class ObjectPool;

// For components that want to hear what happens to their object.
class IPoolCallback
{
public:
    virtual ~IPoolCallback() = default;
    virtual void OnCreateFromPool() {}
    virtual void OnReturnToPool() {}
    virtual void OnPop() {}
    virtual void OnPush() {}
};

// On an object that belongs to a pool.
class PoolableObjectInfo : public Component
{
public:
    void ReturnToPool(); // unless it is there already
    ObjectPool* GetPool();

    Ref<ObjectPool> poolReference;
    bool inPool = false;

private:
    REFLECT(PoolableObjectInfo)
};

class ObjectPool : public Component
{
public:
    void OnFirstFrame() override;

    void Push(SceneObject* object);
    SceneObject*
    Pop(const std::function<void(SceneObject*)>& preAction = nullptr); // none if it is empty and can't grow
    SceneObject* CreateNewObject(); // throws without a template
    size_t GetObjectsCount() const { return stack.size(); }

    // Template values
    Ref<SceneObject> prefab;
    int32_t preInstantiateCount = 0;
    bool autoExtend = false;

private:
    std::vector<Ref<SceneObject>> stack;

    REFLECT(ObjectPool, prefab, preInstantiateCount, autoExtend)
};

class PoolManager : public SingletonComponent<PoolManager>
{
public:
    void OnCreate() override; // takes over the pools below it

    ObjectPool* PoolForObject(SceneObject* prefab); // made if there is none of that name
    ObjectPool* FindPool(const SceneObject* prefab) const;
    void RemoveObjectPool(const ObjectPool* pool);

private:
    std::map<std::string, Ref<ObjectPool>> poolMap; // by the template's name

    REFLECT_IN_SOURCE(PoolManager)
};

class ObjectPoolHelper
{
public:
    static SceneObject* Clone(SceneObject* prefab, bool autocreatepool,
                              const std::function<void(SceneObject*)>& preAction = nullptr);
    static void ReturnToPool(SceneObject* object); // destroys what belongs to no pool
};
