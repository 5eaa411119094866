#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "platform/bundles/AssetBundle.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

// Downloads bundles of assets from the web. A manifest there lists them: a JSON object that maps each bundle's name to
// the SHA-256 hash of its file. The files are kept in the player's folder for the next start. Every callback is called,
// even if the download fails.
class AssetBundles : public Component
{
public:
    std::string address; // of the bundles' folder; ends with "/"
    bool hasManifest = true; // false: files are neither checked nor kept for the next start

    void DownloadManifest(Action<bool> callback); // true: it was downloaded
    // The callback gets null on failure. A file that is already being downloaded isn't requested again.
    void DownloadFile(const std::string& fileName, Action<AssetBundle*> callback);
    // Downloads the files one after the other and skips those that fail. Before each file, onProgress gets its index
    // and the number of files.
    Routine DownloadFiles(std::vector<std::string> fileNames, Action<> onCompleted,
                          std::function<void(int32_t, int32_t)> onProgress);
    AssetBundle* Find(const std::string& bundleName);
    static std::string HashOf(std::string_view file); // SHA-256, as in the manifest

private:
    using Hashes = std::map<std::string, std::string>;
    static std::optional<Hashes> ReadManifest(const std::string& text);
    struct Download;
    Routine Fetch(std::shared_ptr<Download> download);
    Routine LoadManifest(Action<bool> callback);
    Routine LoadFile(std::string name);

    Hashes mAssetBundleManifest;
    std::map<std::string, AssetBundle> mAssetBundles; // by name, kept until the game ends
    std::map<std::string, std::vector<Action<AssetBundle*>>> askers; // callbacks of the downloads in progress

    REFLECT(AssetBundles, address, hasManifest)
};
