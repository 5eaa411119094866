#pragma once

#include "engine/Reflect.h"

#include <string>
#include <string_view>

class SceneObject;

// A template that a row or another template names by its identifier, such as "effects/HitSlash": the folder tells who
// makes it, and it is made when it is first asked for.
class AssetLink
{
public:
    AssetLink() = default;
    explicit AssetLink(std::string assetGUID) : assetGUID(std::move(assetGUID)) {}

    bool IsEmpty() const { return assetGUID.empty(); }
    SceneObject* GetAsset() const;    // the template; none after a log line if nobody knows it
    SceneObject* GetInstance() const; // a copy in the scene

    std::string assetGUID;

    // Whoever makes the templates of a folder says so with a static object.
    struct Source
    {
        Source(std::string_view folder, SceneObject* (*find)(std::string_view name)); // may find none
    };

private:
    REFLECT(AssetLink, assetGUID)
};
