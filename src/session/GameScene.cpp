/*
 * Keeps a table of scenes by name and opens one on request. In Single mode, the scenes opened
 * before are destroyed once the new one reports that it is shown.
 */
#include "session/GameScene.h"

#include "core/AsyncOperationExtension.h"
#include "core/CustomDebug.h"
#include "engine/SceneObject.h"

#include <map>

// Filled by static objects of other files, so it is made when first needed.
static std::map<std::string, GameScene>& Scenes()
{
    static std::map<std::string, GameScene> scenes;
    return scenes;
}

GameScene::GameScene(const std::string& name, SceneObject* (*open)(), bool (*isShown)()) : open(open), isShown(isShown)
{
    // If a name is registered twice, emplace keeps the first scene.
    Scenes().emplace(name, *this);
}

std::function<bool()> GameScene::Open(const std::string& name, LoadSceneMode mode)
{
    static std::vector<Ref<SceneObject>> opened;
    const auto scene = Scenes().find(name);
    if (scene == Scenes().end())
    {
        CustomDebug::LogError("There is no scene " + name);
        return nullptr;
    }
    const auto [open, isShown] = scene->second;
    // The old list is taken before the new holder is added, so the new scene survives. Holders
    // that are already gone are skipped.
    if (mode == LoadSceneMode::Single)
        AsyncOperationExtension::StartCoroutine(isShown, [before = std::exchange(opened, {})] {
            for (SceneObject* holder : before)
                if (holder)
                    holder->Destroy();
        });
    opened.push_back(open());
    return isShown;
}
