#pragma once

#include "core/SingletonComponent.h"
#include "engine/Texture.h"

#include <future>

class Camera;
class Level;

// Records the middle of the match camera's view and saves it as an animated GIF. Not used yet.
class GifManager : public SingletonComponent<GifManager>
{
public:
    void StartCapturing();
    void AddWatermark(); // to the frames that Save writes
    void Save(); // writes MyGif.gif to PreferencesStore::Folder(), on another thread
    void ResultScreen_OnResultScreenHide() { textureList.clear(); }

    void OnAfterFrame() override;
    void OnDestroy() override; // waits until the file is written

    bool IsCapturing() const { return isCapturing; }
    const std::vector<Image>& TextureList() const { return textureList; }

private:
    Vector2 CachedDimensions() const;
    static Camera* CachedMainCamera(); // null without a match camera

    // Template values
    Vector2 gifDimensions{480, 320}; // pixels, doubled on high-resolution screens
    int32_t framesCount = 100;
    std::string watermarkTexture = "watermark.picture", watermarkTextureRetina = "watermark-large.picture"; // assets
    Vector2 watermarkOffset{8, 8}; // from the lower right corner

    std::vector<Image> textureList;
    Image watermark;
    bool isCapturing = false;
    int32_t cachedFramesCount = 0; // frames still to be recorded
    std::future<void> writing;

    REFLECT(GifManager, gifDimensions, framesCount, watermarkTexture, watermarkTextureRetina, watermarkOffset)
};
