#pragma once

#include <string>
#include <string_view>

// Maps an asset's identifier of 32 characters to its path. The table "dynassets/guids", which a build may contain, has
// a line for each asset: the identifier, directly followed by the path.
class GUIDMapper
{
public:
    static constexpr size_t GUID_LENGTH = 32;

    static void Parse();             // reads the table
    static void RuntimeInitialize(); // reads the table if that hasn't been done yet
    static std::string GUIDToAssetPath(const std::string& guid); // empty if unknown, which is logged
};
