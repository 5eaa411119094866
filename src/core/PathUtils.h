#pragma once

#include <string>
#include <string_view>

// Functions for paths, with "/" between folders.
class PathUtils
{
public:
    static std::string GetDataRoot(); // the folder of the baked assets
    static std::string GetStreamingAssetsFile(std::string_view name, std::string_view extension = "");
    static std::string GetStreamingAssetsCSV(std::string_view name) { return GetStreamingAssetsFile(name, "csv"); }
    static std::string GetStreamingAssetsPNG(std::string_view name) { return GetStreamingAssetsFile(name, "png"); }
    static std::string GetStreamingAssetsCAF(std::string_view name) { return GetStreamingAssetsFile(name, "caf"); }

    static std::string AppendPathComponent(std::string_view path, std::string_view component);
    static std::string AppendPathExtention(std::string_view path, std::string_view extension);
    static std::string AppendWWWFilePrefix(std::string_view path); // unless the path has it already
    static std::string AppendWWWJARPrefix(std::string_view path);
    static std::string RemoveLastPathComponent(std::string_view path); // empty if it is the only one
    static std::string RemovePathExtention(std::string_view path);     // empty if the path has no extension
    static std::string ShellString(std::string_view text);
};
