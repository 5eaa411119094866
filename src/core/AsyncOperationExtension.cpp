#include "core/AsyncOperationExtension.h"

#include "engine/Scene.h"

class AsyncOperationBehaviour : public Component
{
public:
    Routine Run(std::function<bool()> isDone, Action<> callback)
    {
        co_await NextFrame();
        co_await Until{std::move(isDone)};
        callback();
    }

private:
    REFLECT(AsyncOperationBehaviour)
};

Routine AsyncOperationExtension::StartCoroutine(std::function<bool()> isDone, Action<> callback)
{
    static Ref<AsyncOperationBehaviour> behaviour;
    if (!behaviour)
        behaviour = SceneObject::Create("AsyncOperationExtension_Couroutine")->Add<AsyncOperationBehaviour>();
    return behaviour->Run(std::move(isDone), std::move(callback));
}
