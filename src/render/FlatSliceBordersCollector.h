#pragma once

#include "core/ScriptableSingleton.h"

#include <map>
#include <string>

// How far the corners of a stretched picture reach in, in shares of it.
struct FlatSliceBorders
{
    float borderTop = 0.5f, borderBottom = 0.5f, borderLeft = 0.5f, borderRight = 0.5f;
    REFLECT(FlatSliceBorders, borderTop, borderBottom, borderLeft, borderRight)
};

// The borders of all pictures that are stretched, by "collection+picture". What has none here takes those that were
// baked with the picture.
class FlatSliceBordersCollector : public ScriptableSingleton<FlatSliceBordersCollector>
{
public:
    // Halves for a key that isn't there.
    FlatSliceBorders GetBordersForID(const std::string& key) const
    {
        const auto found = borders.find(key);
        return found != borders.end() ? found->second : FlatSliceBorders{};
    }
    bool HasBordersForID(const std::string& key) const { return borders.contains(key); }

    std::map<std::string, FlatSliceBorders> borders;

private:
    REFLECT(FlatSliceBordersCollector, borders)
};
