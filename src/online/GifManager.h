#pragma once

#include "core/SingletonComponent.h"
#include "engine/Texture.h"

#include <future>

class Camera;
class Level;

// Records what the match's camera sees around its middle, and makes an animated picture of it. Nobody asks for one yet.
class GifManager : public SingletonComponent<GifManager>
{
public:
    void StartCapturing();
    void AddWatermark(); // to what will be saved
    void Save(); // as MyGif.gif beside the player's progress, by another thread
    void ResultScreen_OnResultScreenHide() { textureList.clear(); }

    void OnAfterFrame() override;
    void OnDestroy() override; // waits for the file

    bool IsCapturing() const { return isCapturing; }
    const std::vector<Image>& TextureList() const { return textureList; }

private:
    Vector2 CachedDimensions() const;
    static Camera* CachedMainCamera(); // none outside the game

    // Template values
    Vector2 gifDimensions{480, 320}; // pixels of the interface
    int32_t framesCount = 100;
    std::string watermarkTexture = "watermark.picture", watermarkTextureRetina = "watermark-large.picture"; // assets
    Vector2 watermarkOffset{8, 8}; // from the lower right corner

    std::vector<Image> textureList;
    Image watermark;
    bool isCapturing = false;
    int32_t cachedFramesCount = 0; // still to come
    std::future<void> writing;

    REFLECT(GifManager, gifDimensions, framesCount, watermarkTexture, watermarkTextureRetina, watermarkOffset)
};
