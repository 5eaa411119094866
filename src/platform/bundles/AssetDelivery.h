#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"

#include <string>
#include <vector>

class AssetBundle;
class AssetBundles;
class Texture;
enum class LoadSceneMode : int32_t;

ENUM(ePlatforms, ORBI = 0, VELA = 1, WX = 2, PORTAL = 3, ORBIAPK = 4, VELAAPK = 5)
ENUM(eProductMode, DEBUG = 0, RELEASE = 1)  // bundles come from EditorResUrl or ResUrl
ENUM(eResourceFrom, LOCAL = 0, RESURL = 1) // in build/assets, or in bundles on the web

// Loads pictures and opens scenes. Their files lie in build/assets, or in bundles on the web that are downloaded first
// (AssetBundles.h).
class AssetDelivery : public Component
{
public:
    bool UseLocalResource() const;
    const std::string& GetResUrl() const { return ProductMode == eProductMode::RELEASE ? ResUrl : EditorResUrl; }
    static std::string ActualBundleName(const std::string& bundleName) { return bundleName; }
    void DownloadManifest(Action<bool> callback); // call it first; the callback gets false if it fails
    // Before each file, onProgress gets its index and the number of files.
    Routine DownloadFiles(const std::vector<std::string>& fileNames, Action<> onCompleted = nullptr,
                          std::function<void(int32_t, int32_t)> onProgress = nullptr);
    void DownloadFile(const std::string& fileName, Action<AssetBundle*> callback); // null on failure
    void DownloadOneFile(const std::string& fileName, Action<AssetBundle*> callback)
    {
        DownloadFile(fileName, std::move(callback));
    }
    std::shared_ptr<Texture> LoadAsset(const std::string& bundleName, const std::string& assetName); // null if missing
    void LoadAllAssets(const std::string& bundleName);
    // Before the scene opens, onCompleted gets whether it is available.
    void LoadScene(const std::string& sceneName, LoadSceneMode mode, Action<bool> onCompleted = nullptr);
    // `callback` gets a function that returns whether the scene can be seen yet; empty: the scene isn't available.
    void LoadSceneAsync(const std::string& sceneName, LoadSceneMode mode, Action<std::function<bool()>> callback);

    // Template values
    ePlatforms Platform = ePlatforms::ORBIAPK;
    eProductMode ProductMode = eProductMode::RELEASE;
    eResourceFrom ResourceFrom = eResourceFrom::LOCAL;
    std::string ResUrl, EditorResUrl; // addresses for RELEASE and DEBUG mode; each ends with "/"

private:
    AssetBundles& Bundles();
    void DownloadScene(const std::string& sceneName, Action<bool> callback);

    REFLECT(AssetDelivery, Platform, ProductMode, ResourceFrom, ResUrl, EditorResUrl)
};
