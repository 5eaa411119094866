/*
 * Reuses copies of prefabs. PoolForObject looks up a pool by the name of the prefab's object, or
 * creates one under the manager. Pop then activates a stored copy or makes a new one, and Push
 * deactivates a copy and keeps it under the pool.
 */
#include "core/ObjectPoolManager.h"

#include "engine/Template.h"

REFLECT_FIELDS(ObjectPoolManager)

void ObjectPoolRoot::Push(ObjectFromPool* object)
{
    constexpr Vector3 farAway{0, 0, -1000};
    object->inPool = true;
    stack.push_back(object);
    object->OnReturnToPool();
    object->OnPush();
    object->GetTransform()->SetPosition(farAway);
    object->GetTransform()->SetParent(GetTransform());
    object->Owner()->SetActive(false);
}

ObjectFromPool* ObjectPoolRoot::Pop()
{
    // References to copies that have been destroyed are null by now. Dropping them first makes
    // back() a live object.
    std::erase_if(stack, [](const Ref<ObjectFromPool>& object) { return !object; });
    ObjectFromPool* object = stack.empty() ? CreateNewObject() : stack.back().Get();
    if (!stack.empty())
        stack.pop_back();

    object->Owner()->SetActive(true);
    object->inPool = false;
    object->OnCreateFromPool();
    object->OnPop();
    return object;
}

ObjectFromPool* ObjectPoolRoot::CreateNewObject()
{
    ObjectFromPool* object = Instantiate(prefab.Get());
    // The name is the key in poolRoots, so FindPool gets the same pool from a copy as from its
    // prefab.
    object->Owner()->SetName(prefab->Owner()->Name());
    object->poolReference = this;
    return object;
}

ObjectPoolRoot* ObjectPoolManager::FindPool(const ObjectFromPool* prefab) const
{
    const auto found = poolRoots.find(prefab->Owner()->Name());
    return found == poolRoots.end() ? nullptr : found->second.Get();
}

ObjectPoolRoot* ObjectPoolManager::PoolForObject(ObjectFromPool* prefab)
{
    if (ObjectPoolRoot* known = FindPool(prefab))
        return known;
    const std::string& name = prefab->Owner()->Name();
    auto* pool = SceneObject::Create(name, GetTransform())->Add<ObjectPoolRoot>();
    pool->prefab = prefab;
    poolRoots[name] = pool;
    return pool;
}
