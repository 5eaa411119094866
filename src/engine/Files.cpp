#include "engine/Files.h"

#include "engine/Log.h"

#include <atomic>
#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <sstream>
#include <sys/stat.h>
#include <unistd.h>

static std::string assetFolder;
static std::atomic<int64_t> readCount = 0;

// The folder in OVERARM_ASSETS, or else build/assets in or above the program's folder or the current folder.
static std::string FindAssetFolder()
{
    if (const char* chosen = std::getenv("OVERARM_ASSETS"); chosen && *chosen)
        return chosen;

    std::error_code failure;
    const std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe", failure);
    for (std::filesystem::path start : {program.parent_path(), std::filesystem::current_path(failure)})
        for (; start.has_relative_path(); start = start.parent_path())
            if (std::filesystem::is_directory(start / "build/assets", failure))
                return start / "build/assets";

    Log::Error("The baked assets (build/assets) are missing");
    return "build/assets";
}

std::string Files::AssetPath(std::string_view name)
{
    if (assetFolder.empty())
        assetFolder = FindAssetFolder();
    return assetFolder + "/" + std::string(name);
}

void Files::SetAssetFolder(std::string folder) { assetFolder = std::move(folder); }

std::optional<std::string> Files::ReadText(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0)
        return {};
    readCount++;

    struct stat status{};
    fstat(file, &status);
    std::string content(static_cast<size_t>(status.st_size), '\0');
    size_t length = 0;
    ssize_t count = 0;
    while (length < content.size() && (count = read(file, content.data() + length, content.size() - length)) > 0)
        length += static_cast<size_t>(count);
    close(file);

    if (count < 0 || !S_ISREG(status.st_mode))
        return {};
    content.resize(length);
    return content;
}

std::optional<std::string> Files::ReadAsset(std::string_view name)
{
    auto content = ReadText(AssetPath(name));
    if (!content)
        Log::Error("Can't read the asset " + std::string(name));
    return content;
}

bool Files::Exists(const std::string& path) { return access(path.c_str(), F_OK) == 0; }

// tools/bake writes contents.txt with a line for each file: its length, a space and its name.
std::vector<std::string> Files::DamagedAssets()
{
    std::vector<std::string> damaged;
    std::istringstream lines(ReadText(AssetPath("contents.txt")).value_or(""));
    // Looking up hundreds of names is faster relative to an open folder.
    const int folder = open(AssetPath("").c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    std::string length;
    for (std::string name; lines >> length && std::getline(lines >> std::ws, name);)
    {
        struct stat status{};
        if (fstatat(folder, name.c_str(), &status, 0) != 0 || std::to_string(status.st_size) != length)
            damaged.push_back(name);
    }
    if (folder >= 0)
        close(folder);
    return damaged;
}

static bool WriteAndSync(const std::string& path, std::string_view content)
{
    const int file = open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
    if (file < 0)
        return false;

    bool isGood = true;
    while (isGood && !content.empty())
    {
        const ssize_t count = write(file, content.data(), content.size());
        isGood = count > 0 || errno == EINTR;
        content.remove_prefix(count > 0 ? static_cast<size_t>(count) : 0);
    }
    isGood = isGood && fsync(file) == 0;

    const int reason = errno;
    const bool isClosed = close(file) == 0;
    if (!isGood)
        errno = reason; // of the first failure
    return isGood && isClosed;
}

bool Files::WriteWhole(const std::string& path, std::string_view content)
{
    const std::string fresh = path + ".new";
    if (!WriteAndSync(fresh, content) || rename(fresh.c_str(), path.c_str()) != 0)
    {
        Log::Error("Can't write " + path + ": " + std::strerror(errno));
        unlink(fresh.c_str());
        return false;
    }

    // The new name is safely on the disk only after the folder has been synced.
    const std::string folder = std::filesystem::path(path).parent_path();
    if (const int file = open(folder.empty() ? "." : folder.c_str(), O_RDONLY | O_CLOEXEC); file >= 0)
    {
        fsync(file);
        close(file);
    }
    return true;
}

int64_t Files::ReadCount() { return readCount; }
