/*
 * Reuses scene objects instead of creating and destroying them each time. ObjectPoolHelper::Clone
 * finds a pool, directly or through PoolManager's map of prefab names, and pops an object;
 * ReturnToPool pushes it back. PoolableObjectInfo on the object links it to its pool and records
 * whether it is inside.
 */
#include "core/ObjectPool.h"

#include "engine/Template.h"

#include <stdexcept>

REFLECT_FIELDS(PoolManager)

static SceneObject* NewCopy(const SceneObject* prefab)
{
    SceneObject* copy = Instantiate(prefab);
    // Pools are found by name, so a copy must be called like its prefab to lead to the same pool.
    copy->SetName(prefab->Name());
    return copy;
}

void PoolableObjectInfo::ReturnToPool()
{
    // A second push would put the object on the stack twice, and two later Pops would hand it to
    // two users.
    if (poolReference && !inPool)
        poolReference->Push(Owner());
}

ObjectPool* PoolableObjectInfo::GetPool()
{
    // Looked up by the owner's name once, then remembered.
    if (!poolReference)
        poolReference = PoolManager::Instance()->PoolForObject(Owner());
    return poolReference;
}

// ---- One pool ----

void ObjectPool::OnFirstFrame()
{
    // Push runs the return callbacks, so they must cope with an object that was never popped.
    for (int32_t i = 0; i < preInstantiateCount; i++)
        Push(CreateNewObject());
}

void ObjectPool::Push(SceneObject* object)
{
    constexpr Vector3 farAway{0, 0, -1000};
    // Marked before the callbacks, so that a ReturnToPool call from one of them has no effect.
    object->GetOrAdd<PoolableObjectInfo>()->inPool = true;
    stack.push_back(object);
    // The callbacks run while the object is still where it was used, before it is moved and
    // switched off.
    for (IPoolCallback* callback : object->GetAllInChildren<IPoolCallback>())
        callback->OnReturnToPool();
    for (IPoolCallback* callback : object->GetAll<IPoolCallback>())
        callback->OnPush();
    object->SetPosition(farAway);
    object->SetParent(GetTransform());
    object->SetActive(false);
}

SceneObject* ObjectPool::Pop(const std::function<void(SceneObject*)>& preAction)
{
    // Pooled objects can be destroyed from elsewhere; their empty references must go before back()
    // is used.
    std::erase_if(stack, [](const Ref<SceneObject>& object) { return !object; });
    if (stack.empty() && !autoExtend)
        return nullptr;
    SceneObject* object = stack.empty() ? CreateNewObject() : stack.back().Get();
    // CreateNewObject doesn't touch the stack, so this removes an entry only if the object came
    // from there.
    if (!stack.empty())
        stack.pop_back();

    object->SetActive(true);
    object->GetOrAdd<PoolableObjectInfo>()->inPool = false;
    // Runs before the callbacks, so that they find the object as the caller has set it up.
    if (preAction)
        preAction(object);
    for (IPoolCallback* callback : object->GetAllInChildren<IPoolCallback>())
        callback->OnCreateFromPool();
    for (IPoolCallback* callback : object->GetAll<IPoolCallback>())
        callback->OnPop();
    return object;
}

SceneObject* ObjectPool::CreateNewObject()
{
    if (!prefab)
        throw std::runtime_error("Missing prefab in pool : " + Owner()->Name());
    SceneObject* object = NewCopy(prefab);
    // Lets the object return here even after PoolManager has forgotten this pool.
    object->GetOrAdd<PoolableObjectInfo>()->poolReference = this;
    return object;
}

// ---- All pools ----

void PoolManager::OnCreate()
{
    SingletonComponent::OnCreate();
    for (ObjectPool* pool : Owner()->GetAllInChildren<ObjectPool>())
        if (!pool->prefab)
            CustomDebug::LogError("Missing prefab in pool : " + pool->Owner()->Name());
        else if (!poolMap.emplace(pool->prefab->Name(), pool).second)
            CustomDebug::LogError("Duplicate : " + pool->prefab->Name());
}

ObjectPool* PoolManager::FindPool(const SceneObject* prefab) const
{
    // Only names are compared, so different prefabs with the same name share a pool.
    const auto found = poolMap.find(prefab->Name());
    return found == poolMap.end() ? nullptr : found->second.Get();
}

ObjectPool* PoolManager::PoolForObject(SceneObject* prefab)
{
    if (ObjectPool* known = FindPool(prefab))
        return known;
    auto* pool = SceneObject::Create(prefab->Name() + "Pool", GetTransform())->Add<ObjectPool>();
    pool->prefab = prefab;
    // The new pool is empty, so without this its first Pop would return null.
    pool->autoExtend = true;
    // Assigned and not emplaced, to replace an entry whose pool is gone.
    poolMap[prefab->Name()] = pool;
    return pool;
}

void PoolManager::RemoveObjectPool(const ObjectPool* pool)
{
    // Only the entry goes; the pool and its objects live on.
    std::erase_if(poolMap, [pool](const auto& entry) { return entry.second == pool; });
}

SceneObject* ObjectPoolHelper::Clone(SceneObject* prefab, bool autocreatepool,
                                     const std::function<void(SceneObject*)>& preAction)
{
    auto* info = prefab->Get<PoolableObjectInfo>();
    // A prefab with PoolableObjectInfo uses a pool even if autocreatepool is false.
    ObjectPool* pool = info             ? info->GetPool()
                       : autocreatepool ? PoolManager::Instance()->PoolForObject(prefab)
                                        : nullptr;
    SceneObject* object = pool ? pool->Pop(preAction) : nullptr;
    // An empty pool that may not grow also ends here, with a plain copy for which neither
    // preAction nor the callbacks run.
    return object ? object : NewCopy(prefab);
}

void ObjectPoolHelper::ReturnToPool(SceneObject* object)
{
    if (auto* info = object->Get<PoolableObjectInfo>())
        info->ReturnToPool();
    else
        object->Destroy();
}
