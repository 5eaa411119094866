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
ENUM(eProductMode, DEBUG = 0, RELEASE = 1)  // whose bundles
ENUM(eResourceFrom, LOCAL = 0, RESURL = 1) // where they are

// Hands out what scenes are made of. That lies beside the program, and then all answer at once, or in bundles on the
// web, which are fetched (AssetBundles.h).
class AssetDelivery : public Component
{
public:
    bool UseLocalResource() const;
    const std::string& GetResUrl() const { return ProductMode == eProductMode::RELEASE ? ResUrl : EditorResUrl; }
    static std::string ActualBundleName(const std::string& bundleName) { return bundleName; }
    void DownloadManifest(Action<bool> callback); // before all others; whether it is there
    Routine DownloadFiles(const std::vector<std::string>& fileNames, Action<> onCompleted = nullptr,
                          std::function<void(int32_t, int32_t)> onProgress = nullptr); // number and count, before each
    void DownloadFile(const std::string& fileName, Action<AssetBundle*> callback); // none if it can't be had
    void DownloadOneFile(const std::string& fileName, Action<AssetBundle*> callback)
    {
        DownloadFile(fileName, std::move(callback));
    }
    std::shared_ptr<Texture> LoadAsset(const std::string& bundleName, const std::string& assetName); // may find none
    void LoadAllAssets(const std::string& bundleName);
    // Those who ask hear whether the scene can be opened before that happens, or get the question whether it is done.
    void LoadScene(const std::string& sceneName, LoadSceneMode mode, Action<bool> onCompleted = nullptr);
    void LoadSceneAsync(const std::string& sceneName, LoadSceneMode mode, Action<std::function<bool()>> callback);

    // Template values
    ePlatforms Platform = ePlatforms::ORBIAPK;
    eProductMode ProductMode = eProductMode::RELEASE;
    eResourceFrom ResourceFrom = eResourceFrom::LOCAL;
    std::string ResUrl, EditorResUrl; // of the bundles' folder, with the last "/"; for each mode

private:
    AssetBundles& Bundles();
    void DownloadScene(const std::string& sceneName, Action<bool> callback);

    REFLECT(AssetDelivery, Platform, ProductMode, ResourceFrom, ResUrl, EditorResUrl)
};
