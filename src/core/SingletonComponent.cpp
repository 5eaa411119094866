#include "core/SingletonComponent.h"

Transform* AutoSingletonsRoot()
{
    constexpr std::string_view name = "AutoSingletons";
    SceneObject* root = SceneObject::Find(name);
    return root ? root : SceneObject::Create(name);
}
