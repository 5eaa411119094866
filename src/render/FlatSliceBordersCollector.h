#pragma once

#include "core/ScriptableSingleton.h"

#include <map>
#include <string>

// The borders that keep their size when a picture is stretched, as shares of its width or height.
struct FlatSliceBorders
{
    float borderTop = 0.5f, borderBottom = 0.5f, borderLeft = 0.5f, borderRight = 0.5f;
    REFLECT(FlatSliceBorders, borderTop, borderBottom, borderLeft, borderRight)
};

// The borders of stretched pictures, by "collection+picture". They replace those from the atlas.
class FlatSliceBordersCollector : public ScriptableSingleton<FlatSliceBordersCollector>
{
public:
    // If the key isn't listed, each border is half of the picture.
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
