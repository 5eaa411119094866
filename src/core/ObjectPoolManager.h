#pragma once

#include "core/ObjectFromPool.h"
#include "core/SingletonComponent.h"

#include <map>

// The pool of one prefab: inactive copies that are kept for their next use.
class ObjectPoolRoot : public Component
{
public:
    void Push(ObjectFromPool* object);
    ObjectFromPool* Pop(); // the object that was put back last, or a new one
    ObjectFromPool* CreateNewObject();

    Ref<ObjectFromPool> prefab;

private:
    std::vector<Ref<ObjectFromPool>> stack;

    REFLECT(ObjectPoolRoot, prefab)
};

// Pools for objects that are needed again and again: PoolForObject(prefab)->Pop(). When an object returns to its pool,
// drop all references to it, since it will be used again for another purpose.
class ObjectPoolManager : public SingletonComponent<ObjectPoolManager>
{
public:
    ObjectPoolRoot* PoolForObject(ObjectFromPool* prefab); // created if there is none for the prefab's name
    ObjectPoolRoot* FindPool(const ObjectFromPool* prefab) const; // null if there is none

private:
    std::map<std::string, Ref<ObjectPoolRoot>> poolRoots; // by the prefab's name

    REFLECT_IN_SOURCE(ObjectPoolManager)
};
