#pragma once

#include "engine/Action.h"
#include "engine/Component.h"
#include "engine/Routine.h"
#include "platform/bundles/AssetBundle.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

// Fetches bundles of assets from the web, where a manifest says which there are: a JSON record from their names to the
// SHA-256 sums of their files. Those are kept in the player's folder for the next start. Everybody who asks is
// answered, also if nothing can be had.
class AssetBundles : public Component
{
public:
    std::string address; // to which a file's name is added
    bool hasManifest = true; // without one, a file is taken as it comes and isn't kept

    void DownloadManifest(Action<bool> callback); // whether it is there
    // One that is being fetched already is fetched once. None, after log lines, if that fails.
    void DownloadFile(const std::string& fileName, Action<AssetBundle*> callback);
    // One after the other, each with its number and their count beforehand. One that fails is passed over.
    Routine DownloadFiles(std::vector<std::string> fileNames, Action<> onCompleted,
                          std::function<void(int32_t, int32_t)> onProgress);
    AssetBundle* Find(const std::string& bundleName);
    static std::string HashOf(std::string_view file); // as the manifest has it

private:
    using Hashes = std::map<std::string, std::string>;
    static std::optional<Hashes> ReadManifest(const std::string& text);
    struct Download;
    Routine Fetch(std::shared_ptr<Download> download);
    Routine LoadManifest(Action<bool> callback);
    Routine LoadFile(std::string name);

    Hashes mAssetBundleManifest;
    std::map<std::string, AssetBundle> mAssetBundles;               // for the whole run
    std::map<std::string, std::vector<Action<AssetBundle*>>> askers; // for those that are under way

    REFLECT(AssetBundles, address, hasManifest)
};
