#pragma once

#include "render/TextureManager.h"

// Would let the device load the game's pictures, but its loader is never registered.
class NxTextureManager
{
public:
    static void RuntimeInitialize() {}

    class NxTextureLoader : public ITextureLoader
    {
    public:
        void Init(OnTextureLoad onLoad, OnTextureFail onFail) override
        {
            loadCallback = std::move(onLoad);
            failCallback = std::move(onFail);
        }
        void Deinit() override { Init(nullptr, nullptr); }

        TextureInfo GetInfo(const std::string&) override { return {}; }
        Image LoadTexture(const std::string&, bool) override { return {}; }
        int64_t LoadTextureAsync(const std::string&, bool) override { return 0; }
        void ReleaseTexture(int64_t) override {}

        // Callbacks for the plug-in
        static void OnTextureLoad(int64_t textureID, Image image)
        {
            if (loadCallback)
                loadCallback(textureID, std::move(image));
        }
        static void OnTextureFail(int64_t textureID)
        {
            if (failCallback)
                failCallback(textureID);
        }

    private:
        static inline ITextureLoader::OnTextureLoad loadCallback;
        static inline ITextureLoader::OnTextureFail failCallback;
    };
};
