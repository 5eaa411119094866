#include "platform/bundles/AssetDelivery.h"

#include "core/AssetLink.h"
#include "core/CustomDebug.h"
#include "core/LowerCase.h"
#include "core/ProjectBuildDefines.h"
#include "platform/JSWrapper.h"
#include "platform/bundles/AssetBundles.h"
#include "render/FlatSpriteFromTexture.h"
#include "render/TextureHelper.h"
#include "render/TextureManager.h"
#include "session/GameScene.h"

bool AssetDelivery::UseLocalResource() const
{
    return ResourceFrom == eResourceFrom::LOCAL || Platform == ePlatforms::VELA || Platform == ePlatforms::PORTAL;
}

AssetBundles& AssetDelivery::Bundles()
{
    auto* bundles = Owner()->GetOrAdd<AssetBundles>();
    bundles->address = GetResUrl();
    bundles->hasManifest = Platform != ePlatforms::VELA;
    return *bundles;
}

void AssetDelivery::DownloadManifest(Action<bool> callback)
{
    if (UseLocalResource())
        callback(true);
    else
        Bundles().DownloadManifest(std::move(callback));
}

Routine AssetDelivery::DownloadFiles(const std::vector<std::string>& fileNames, Action<> onCompleted,
                                     std::function<void(int32_t, int32_t)> onProgress)
{
    if (!UseLocalResource())
        return Bundles().DownloadFiles(fileNames, std::move(onCompleted), std::move(onProgress));
    onCompleted();
    return {};
}

void AssetDelivery::DownloadFile(const std::string& fileName, Action<AssetBundle*> callback)
{
    Bundles().DownloadFile(fileName, std::move(callback));
}

// ---- Assets ----

std::shared_ptr<Texture> AssetDelivery::LoadAsset(const std::string& bundleName, const std::string& assetName)
{
    if (UseLocalResource())
    {
        constexpr std::string_view project = "Assets/";
        const std::string folder = ProjectBuildDefines::BundleNameToPathName(bundleName);
        return folder.empty() ? nullptr
                              : TextureHelper::LoadImageToTexture(folder.substr(project.size()) + "/" + assetName);
    }
    if (AssetBundle* bundle = Bundles().Find(bundleName))
        return bundle->LoadAsset(assetName);
    CustomDebug::Log("#JSWrapper::LoadAsset, assetBundle " + bundleName + " is not downloaded!");
    return nullptr;
}

void AssetDelivery::LoadAllAssets(const std::string& bundleName)
{
    if (UseLocalResource())
        return;
    if (AssetBundle* bundle = Bundles().Find(bundleName))
        bundle->LoadAllAssets();
    else
        CustomDebug::Log("#JSWrapper::LoadAllAssets, assetBundle " + bundleName + " is not downloaded!");
}

// Finds the picture for a link "AssetBundles/BUNDLE/PICTURE". path: "BUNDLE/PICTURE".
static SceneObject* FindInBundles(std::string_view path)
{
    static std::map<std::string, Ref<SceneObject>, std::less<>> found;
    if (const auto known = found.find(path); known != found.end() && known->second)
        return known->second;

    const size_t slash = path.find('/');
    const std::string bundle = LowerCase(std::string(path.substr(0, slash)));
    const std::string asset(path.substr(slash + 1));
    std::shared_ptr<Texture> picture = JSWrapper::inst()->LoadAsset(bundle, asset);
    if (!picture)
        return nullptr;

    auto* sprite = SceneObject::CreateTemplate(asset)->Add<FlatSpriteFromTexture>();
    sprite->texture = std::move(picture);
    sprite->pixelsPerMeter = 2; // the scale of all bundled pictures
    found[std::string(path)] = sprite->Owner();
    return sprite->Owner();
}

static const AssetLink::Source bundles("AssetBundles", FindInBundles);

static const TextureManager::BundleSource bundledTextures([](const std::string& bundle, const std::string& asset) {
    return JSWrapper::inst()->LoadAsset(bundle, asset);
});

// ---- Scenes ----

void AssetDelivery::DownloadScene(const std::string& sceneName, Action<bool> callback)
{
    if (UseLocalResource())
        callback(true);
    else
        DownloadFile(sceneName, [answer = std::move(callback)](const AssetBundle* bundle) mutable { answer(bundle); });
}

void AssetDelivery::LoadScene(const std::string& sceneName, LoadSceneMode mode, Action<bool> onCompleted)
{
    DownloadScene(sceneName, [sceneName, mode, answer = std::move(onCompleted)](bool isThere) mutable {
        answer(isThere);
        if (isThere)
            GameScene::Open(sceneName, mode);
    });
}

void AssetDelivery::LoadSceneAsync(const std::string& sceneName, LoadSceneMode mode,
                                   Action<std::function<bool()>> callback)
{
    DownloadScene(sceneName, [sceneName, mode, answer = std::move(callback)](bool isThere) mutable {
        answer(isThere ? GameScene::Open(sceneName, mode) : nullptr);
    });
}
