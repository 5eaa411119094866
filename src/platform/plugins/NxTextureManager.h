#pragma once

#include "render/TextureManager.h"

// Would let the device read pictures in place of the game. Nobody registers its loader: the game reads them itself.
class NxTextureManager
{
public:
    static void RuntimeInitialize() {} // registers no loader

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

        // From the plug-in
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
