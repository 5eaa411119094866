#pragma once

#include "core/ObjectFromPool.h"
#include "core/SingletonComponent.h"

#include <map>

// The copies of one template that wait, switched off, for their next use.
class ObjectPoolRoot : public Component
{
public:
    void Push(ObjectFromPool* object);
    ObjectFromPool* Pop(); // the last that came back, or a new one
    ObjectFromPool* CreateNewObject();

    Ref<ObjectFromPool> prefab;

private:
    std::vector<Ref<ObjectFromPool>> stack;

    REFLECT(ObjectPoolRoot, prefab)
};

// Pools for those who need the same thing again and again: PoolForObject(prefab)->Pop(). Whoever holds what came from
// one must let go of it when it returns, for it lives on as somebody else's.
class ObjectPoolManager : public SingletonComponent<ObjectPoolManager>
{
public:
    ObjectPoolRoot* PoolForObject(ObjectFromPool* prefab);      // made if there is none of that name
    ObjectPoolRoot* FindPool(const ObjectFromPool* prefab) const; // may be none

private:
    std::map<std::string, Ref<ObjectPoolRoot>> poolRoots; // by the template's name

    REFLECT_IN_SOURCE(ObjectPoolManager)
};
