#include "platform/bundles/AssetBundles.h"

#include "core/CustomDebug.h"
#include "core/LowerCase.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "engine/PreferencesStore.h"
#include "engine/WebRequest.h"

#include <array>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <openssl/evp.h>

// ---- Names and hashes ----

static bool IsMadeOf(std::string_view letters, std::string_view text)
{
    return !text.empty() && text.find_first_not_of(letters) == text.npos;
}

constexpr std::string_view hexadecimalDigits = "0123456789abcdef";

std::string AssetBundles::HashOf(std::string_view file)
{
    std::array<unsigned char, EVP_MAX_MD_SIZE> sum;
    unsigned int length = 0;
    EVP_Digest(file.data(), file.size(), sum.data(), &length, EVP_sha256(), nullptr);
    std::string hash;
    for (const unsigned char byte : std::span(sum).first(length))
        (hash += hexadecimalDigits[byte >> 4]) += hexadecimalDigits[byte & 15];
    return hash;
}

// The names and hashes are used in file names, so a manifest with unexpected characters in them is rejected.
std::optional<AssetBundles::Hashes> AssetBundles::ReadManifest(const std::string& text)
{
    constexpr std::string_view nameLetters = "abcdefghijklmnopqrstuvwxyz0123456789-_";
    constexpr size_t longestName = 100, hashLength = 64;
    Hashes hashes;
    const auto manifest = nlohmann::json::parse(text, nullptr, false);
    if (!manifest.is_object())
        return {};
    for (const auto& [name, value] : manifest.items())
    {
        const std::string hash = value.is_string() ? value.get<std::string>() : "";
        if (!IsMadeOf(nameLetters, name) || name.size() > longestName || !IsMadeOf(hexadecimalDigits, hash) ||
            hash.size() != hashLength)
            return {};
        hashes[name] = hash;
    }
    return hashes;
}

// ---- Files kept for the next start ----

static std::string FolderOfKept()
{
    const std::string folder = PreferencesStore::Folder();
    return folder.empty() ? "" : folder + "/bundles";
}

static std::optional<std::string> ReadKept(const std::string& name, const std::string& hash)
{
    std::optional<std::string> content = Files::ReadText(FolderOfKept() + "/" + name + "-" + hash);
    return content && AssetBundles::HashOf(*content) == hash ? std::move(content) : std::nullopt;
}

static void Keep(const std::string& name, const std::string& hash, std::string_view content)
{
    const std::string folder = FolderOfKept();
    if (folder.empty())
        return;
    std::error_code failure; // ignored: if the folder is missing, WriteWhole() logs it
    std::filesystem::create_directories(folder, failure);
    for (const auto& file : std::filesystem::directory_iterator(folder, failure))
        if (const std::string old = file.path().filename(); old.substr(0, old.rfind('-')) == name)
            std::filesystem::remove(file, failure);
    Files::WriteWhole(folder + "/" + name + "-" + hash, content);
}

// ---- Downloads ----

struct AssetBundles::Download
{
    std::string url;
    float patience; // the longest time without new data, in unscaled seconds
    std::function<std::string(const std::string&)> problemOf; // what is wrong with a downloaded file; empty: nothing
    std::string content = "";
    std::string error = ""; // of the last attempt; empty: the content is there
};

Routine AssetBundles::Fetch(std::shared_ptr<Download> download)
{
    constexpr int32_t attempts = 3;
    constexpr size_t largestFile = size_t{256} << 20; // bytes
    for (int32_t attempt = 0; attempt < attempts; attempt++)
    {
        if (attempt > 0)
            co_await UnscaledSeconds(static_cast<float>(attempt));

        WebRequest request(download->url, largestFile);
        size_t arrived = 0;
        double lastArrival = Clock::UnscaledTime();
        bool isDone = false;
        while (!isDone && Clock::UnscaledTime() - lastArrival <= download->patience)
        {
            co_await NextFrame();
            isDone = request.IsDone();
            if (std::exchange(arrived, request.Body().size()) != request.Body().size())
                lastArrival = Clock::UnscaledTime();
        }
        download->error = !isDone                    ? "nothing more arrives"
                          : !request.Error().empty() ? request.Error()
                                                     : download->problemOf(request.Body());
        if (download->error.empty())
        {
            download->content = request.Body();
            co_return;
        }
    }
}

void AssetBundles::DownloadManifest(Action<bool> callback) { LoadManifest(std::move(callback)); }

Routine AssetBundles::LoadManifest(Action<bool> callback)
{
    constexpr float patience = 10;
    const auto download = std::make_shared<Download>(address + "AssetBundles", patience, [](const std::string& text) {
        return ReadManifest(text) ? "" : "it isn't a manifest";
    });
    CustomDebug::Log("#JSWrapper::DownloadManifestCo, want to download: AssetBundles");
    co_await Fetch(download);
    if (download->error.empty())
        mAssetBundleManifest = *ReadManifest(download->content);
    else
        CustomDebug::LogWarning("#JSWrapper::DownloadManifest failed, error: " + download->error);
    callback(download->error.empty());
}

void AssetBundles::DownloadFile(const std::string& fileName, Action<AssetBundle*> callback)
{
    const std::string name = LowerCase(fileName);
    if (AssetBundle* bundle = Find(name))
    {
        CustomDebug::Log("#JSWrapper::DownloadFile, file " + name + " is downloaded, callback now!");
        callback(bundle);
        return;
    }
    std::vector<Action<AssetBundle*>>& waiting = askers[name];
    waiting.push_back(std::move(callback));
    if (waiting.size() == 1)
        LoadFile(name);
}

Routine AssetBundles::LoadFile(std::string name)
{
    constexpr float patience = 30;
    const double start = Clock::UnscaledTime();
    const std::string hash = mAssetBundleManifest.contains(name) ? mAssetBundleManifest[name] : "";
    const bool isChecked = hasManifest;
    std::optional<std::string> content = isChecked ? ReadKept(name, hash) : std::nullopt;
    std::string error = isChecked && hash.empty() ? "the manifest doesn't name it" : "";
    if (!content && error.empty())
    {
        const auto problemOf = [isChecked, hash](const std::string& file) {
            return isChecked && HashOf(file) != hash ? "its hash is another one" : "";
        };
        const auto download = std::make_shared<Download>(address + name, patience, problemOf);
        CustomDebug::Log("#JSWrapper::DownloadFile from: " + name + (isChecked ? ", " + hash : "--vela"));
        co_await Fetch(download);
        CustomDebug::Log("#JSWrapper::DownloadFile cost " + std::to_string(Clock::UnscaledTime() - start));
        error = download->error;
        if (error.empty())
            content = std::move(download->content);
        if (content && isChecked)
            Keep(name, hash, *content);
    }

    if (std::optional<AssetBundle> bundle = content ? AssetBundle::Open(*content) : std::nullopt)
    {
        CustomDebug::Log("#JSWrapper::DownloadFile " + name + " success!");
        mAssetBundles.emplace(name, std::move(*bundle));
    }
    else
        CustomDebug::LogWarning("#JSWrapper::DownloadFile " + name + ", error: " + error);
    for (Action<AssetBundle*>& asker : std::exchange(askers[name], {}))
        asker(Find(name));
}

Routine AssetBundles::DownloadFiles(std::vector<std::string> fileNames, Action<> onCompleted,
                                    std::function<void(int32_t, int32_t)> onProgress)
{
    const auto count = static_cast<int32_t>(fileNames.size());
    for (int32_t index = 0; index < count; index++)
    {
        if (onProgress)
            onProgress(index, count);
        const auto isDone = std::make_shared<bool>(false);
        DownloadFile(fileNames[static_cast<size_t>(index)], [isDone](AssetBundle*) { *isDone = true; });
        co_await Until{[isDone] { return *isDone; }};
        co_await EndOfFrame();
    }
    onCompleted();
}

AssetBundle* AssetBundles::Find(const std::string& bundleName)
{
    const auto found = mAssetBundles.find(bundleName);
    return found == mAssetBundles.end() ? nullptr : &found->second;
}
