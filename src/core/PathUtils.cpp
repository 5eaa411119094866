/*
 * Builds and cuts paths as plain text, without looking at the disk. Asset paths start at
 * GetDataRoot() and are joined by the two Append functions, which add their separator even if the
 * path already ends with one.
 */
#include "core/PathUtils.h"

#include "engine/Files.h"

std::string PathUtils::GetDataRoot() { return Files::AssetPath("."); }

std::string PathUtils::GetStreamingAssetsFile(std::string_view name, std::string_view extension)
{
    const std::string path = AppendPathComponent(GetDataRoot(), name);
    return extension.empty() ? path : AppendPathExtention(path, extension);
}

std::string PathUtils::AppendPathComponent(std::string_view path, std::string_view component)
{
    return (std::string(path) += '/') += component;
}

std::string PathUtils::AppendPathExtention(std::string_view path, std::string_view extension)
{
    return (std::string(path) += '.') += extension;
}

static std::string WithPrefix(std::string_view prefix, std::string_view path)
{
    return path.find(prefix) == path.npos ? std::string(prefix) += path : std::string(path);
}

std::string PathUtils::AppendWWWFilePrefix(std::string_view path) { return WithPrefix("file://", path); }
std::string PathUtils::AppendWWWJARPrefix(std::string_view path) { return WithPrefix("jar:", path); }

// The text before the last mark; empty if there is none. A mark at the very end doesn't count.
static std::string BeforeLast(char mark, std::string_view path)
{
    // The search starts at the last character but one, so "a/b/" gives "a". Shorter texts are
    // handled apart because size() - 2 would wrap around.
    const size_t at = path.size() < 2 ? path.npos : path.rfind(mark, path.size() - 2);
    return at == path.npos ? "" : std::string(path.substr(0, at));
}

std::string PathUtils::RemoveLastPathComponent(std::string_view path) { return BeforeLast('/', path); }
std::string PathUtils::RemovePathExtention(std::string_view path) { return BeforeLast('.', path); }
std::string PathUtils::ShellString(std::string_view text) { return (std::string("\"") += text) += '"'; }
