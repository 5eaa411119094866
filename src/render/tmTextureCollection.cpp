#include "render/tmTextureCollection.h"

#include "core/AssetLink.h"
#include "core/AsyncOperationExtension.h"
#include "render/TextureCache.h"
#include "render/tmManager.h"

#include <algorithm>

Rect tmTextureDefenition::Area() const
{
    const Vector2 middle = uv.Centre() + offset.Centre();
    const float width = uv.width + offset.width, height = uv.height + offset.height;
    return {middle.x - width / 2, middle.y - height / 2, width, height};
}

tmTextureCollectionPlatform::tmTextureCollectionPlatform(const tmTextureCollection& collection,
                                                         const tmTextureCollection::PlatformRef& platform)
    : collectionGuid(collection.collectionGuid), name(platform.atlas), useStreamingAssets(collection.useStreamingAssets)
{
    const auto pictures = Atlas::Load(platform.atlas);
    if (!pictures)
        return;
    assetPath = pictures->GetTexture()->Name();
    for (const AtlasRegion& region : pictures->Regions())
        textureDefenitions.push_back({region.name, region.name, region.uv, {}});
}

static const tmTextureDefenition* Find(const std::vector<tmTextureDefenition>& all,
                                       std::string tmTextureDefenition::* field, std::string_view value)
{
    const auto found =
        std::find_if(all.begin(), all.end(), [&](const tmTextureDefenition& one) { return one.*field == value; });
    return found == all.end() ? nullptr : &*found;
}

const tmTextureDefenition* tmTextureCollectionPlatform::GetTextureDefenitionByID(std::string_view textureGuid) const
{
    return Find(textureDefenitions, &tmTextureDefenition::textureGuid, textureGuid);
}

const tmTextureDefenition* tmTextureCollectionPlatform::GetTextureDefenitionByName(std::string_view textureName) const
{
    return Find(textureDefenitions, &tmTextureDefenition::textureName, textureName);
}

// ---- The atlas ----

void tmTextureCollectionPlatform::Add(const tmTextureRenderBase* render)
{
    if (std::find(renderRefs.begin(), renderRefs.end(), render) != renderRefs.end())
        return;
    renderRefs.push_back(render);
    if (RetainCount() == 1)
        LoadTexture();
}

void tmTextureCollectionPlatform::Remove(const tmTextureRenderBase* render)
{
    if (std::erase(renderRefs, render) > 0 && renderRefs.empty())
        UnloadTexture();
}

void tmTextureCollectionPlatform::LoadTexture()
{
    AsyncOperationExtension::StopCoroutine(unloading);
    if (atlas)
        return;
    const auto kind = useStreamingAssets ? TextureProviderKind::Stream : TextureProviderKind::Resources;
    const std::string path = useStreamingAssets ? std::string(AssetLink::STREAMING_ASSETS_FOLDER) +
                                                      tmManager::stramingAssetsDirectory + "/" + assetPath
                                                : assetPath;
    if (tmSettings::Instance()->isImmediateTextureLoadEnabled)
        TextureDidLoaded(TextureCache::LoadTexture(path, kind));
    else
        TextureCache::LoadTextureAsync(path, {this, &tmTextureCollectionPlatform::TextureDidLoaded}, kind);
}

void tmTextureCollectionPlatform::TextureDidLoaded(std::shared_ptr<Texture> texture)
{
    atlas = std::move(texture);
    if (auto* manager = tmManager::InstanceIfExist())
        manager->TextureLoadedForCollection(this);
}

void tmTextureCollectionPlatform::UnloadTexture()
{
    if (!tmSettings::Instance()->isAtlasesUnloadEnabled || !atlas)
        return;
    unloading = AsyncOperationExtension::StartCoroutine([] { return true; },
                                                        [collection = Ref<tmTextureCollectionPlatform>(this)] {
                                                            if (collection)
                                                                collection->UnloadUnused();
                                                        });
}

void tmTextureCollectionPlatform::UnloadUnused()
{
    if (!atlas || RetainCount() > 0)
        return;
    if (auto* manager = tmManager::InstanceIfExist())
        manager->TextureWillUnloadForCollection(this);
    TextureCache::UnloadTexture(atlas);
    atlas = nullptr;
}
