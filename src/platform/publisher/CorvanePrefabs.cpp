#include "platform/publisher/CorvanePrefabs.h"

#include "engine/SceneObject.h"
#include "engine/Table.h"
#include "platform/mediation/CVMoPubManager.h"
#include "platform/publisher/CompanyInfoManager.h"
#include "platform/publisher/CorvaneManager.h"
#include "platform/publisher/GameRate.h"
#include "platform/publisher/RateMeManager.h"
#include "platform/publisher/TanglewickNewsfeed.h"
#include "platform/telemetry/GameKestrom.h"

template <class... Types>
static SceneObject* MakeManagers()
{
    SceneObject* managers = SceneObject::CreateTemplate("CorvaneManagers");
    const auto add = [managers]<class T>(const T*) {
        SceneObject* object = SceneObject::CreateTemplate(ComponentType::Of<T>().name, managers);
        TableReader::ReadOwnRecord(Reflected(*object->template Add<T>()));
    };
    (add(static_cast<const Types*>(nullptr)), ...);
    return managers;
}

CorvanePrefabs* CorvanePrefabs::Instance()
{
    static Ref<CorvanePrefabs> instance;
    if (!instance)
    {
        instance = SceneObject::CreateTemplate("CorvaneHelper")->Add<CorvanePrefabs>();
        instance->corvaneManagers = MakeManagers<CorvaneManager, GameKestrom, TanglewickNewsfeed, CompanyInfoManager,
                                                 GameRate, RateMeManager, CVMoPubManager>();
    }
    return instance;
}
