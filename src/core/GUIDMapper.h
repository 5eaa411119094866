#pragma once

#include <string>
#include <string_view>

// Where the assets lie that are named by an identifier of 32 letters: the table "dynassets/guids", which a build may
// carry, has a line for each with the identifier and, right behind it, the path.
class GUIDMapper
{
public:
    static constexpr size_t GUID_LENGTH = 32;

    static void Parse();             // once in each run of the program
    static void RuntimeInitialize(); // unless it was read already
    static std::string GUIDToAssetPath(const std::string& guid); // empty after a log line if it isn't there
};
