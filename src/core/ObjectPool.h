#pragma once

#include "core/SingletonComponent.h"

#include <functional>

// Pools for objects that are often needed for a short time.

class ObjectPool;

// For components that react when their object is taken from a pool or put back.
class IPoolCallback
{
public:
    virtual ~IPoolCallback() = default;
    virtual void OnCreateFromPool() {}
    virtual void OnReturnToPool() {}
    virtual void OnPop() {}
    virtual void OnPush() {}
};

// A component of every object that belongs to an ObjectPool.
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
    SceneObject* Pop(const std::function<void(SceneObject*)>& preAction = nullptr); // null if empty and not autoExtend
    SceneObject* CreateNewObject(); // throws if there is no prefab
    size_t GetObjectsCount() const { return stack.size(); }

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
    void OnCreate() override; // registers the ObjectPools below this object

    ObjectPool* PoolForObject(SceneObject* prefab); // created if there is none for the prefab's name
    ObjectPool* FindPool(const SceneObject* prefab) const;
    void RemoveObjectPool(const ObjectPool* pool);

private:
    std::map<std::string, Ref<ObjectPool>> poolMap; // by the prefab's name

    REFLECT_IN_SOURCE(PoolManager)
};

class ObjectPoolHelper
{
public:
    static SceneObject* Clone(SceneObject* prefab, bool autocreatepool,
                              const std::function<void(SceneObject*)>& preAction = nullptr);
    static void ReturnToPool(SceneObject* object); // destroys an object without PoolableObjectInfo
};
