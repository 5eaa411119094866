/*
 * Collects cut-outs from the middle of the match camera's view, one per frame while capturing, and
 * writes every second one to a GIF. StartCapturing sets a countdown, OnAfterFrame appends to
 * textureList until it runs out, and Save hands copies of the frames at even indices to a
 * background task. AddWatermark changes those same frames in place, so it must run before Save for
 * the mark to reach the file. Pixels take 4 bytes each with the top row first, while cut-out
 * positions count from the bottom.
 */
#include "online/GifManager.h"

#include "duel/CameraController.h"
#include "engine/Camera.h"
#include "engine/Files.h"
#include "engine/Graphics.h"
#include "engine/PictureRows.h"
#include "engine/PreferencesStore.h"
#include "online/GifEncoder.h"
#include "render/FlatSystem.h"
#include "session/GameManager.h"
#include "ui/ScreenDimentions.h"

#include <algorithm>

void GifManager::OnDestroy()
{
    // The future is valid only once Save has run, and waiting on an invalid one is undefined
    // behaviour.
    if (writing.valid())
        writing.wait();
    SingletonComponent::OnDestroy();
}

Vector2 GifManager::CachedDimensions() const { return FlatSystem::IsRetina() ? gifDimensions * 2 : gifDimensions; }

Camera* GifManager::CachedMainCamera()
{
    const CameraController* controller = GameManager::Instance()->CameraController();
    return controller ? controller->Owner()->GetInChildren<Camera>() : nullptr;
}

// ---- Pictures ----

static size_t PixelAt(const Image& image, int32_t x, int32_t y) // x and y from the upper left corner
{
    return 4 * (static_cast<size_t>(y) * static_cast<size_t>(image.width) + static_cast<size_t>(x));
}

static Image Load(const std::string& asset)
{
    const std::string path = Files::AssetPath(asset);
    Image image;
    if (!PictureRows::ReadSize(path, image.width, image.height))
    {
        CustomDebug::LogError("There is no picture " + asset);
        return {};
    }
    // The offset of the row just past the last one is the byte count of the whole picture: 480 x
    // 320 needs 614400 bytes.
    image.pixels.resize(PixelAt(image, 0, image.height));
    PictureRows file(Files::ReadText(path).value_or(""), image.width, image.height);
    for (int32_t y = 0; y < image.height; y += PictureRows::rowsAtOnce)
        file.Read(&image.pixels[PixelAt(image, 0, y)], std::min(PictureRows::rowsAtOnce, image.height - y));
    return image;
}

// Cuts a part out of `whole`. `left` and `bottom` are measured from the lower left corner.
static Image CutOut(const Image& whole, int32_t left, int32_t bottom, Vector2 size)
{
    // A cut-out that starts left of or below the picture is moved to its edge, but one that runs
    // over the right or top edge gets smaller. GifEncoder drops such a frame if its size differs
    // from the first one's.
    left = std::clamp(left, 0, whole.width);
    bottom = std::clamp(bottom, 0, whole.height);
    Image part{std::min(static_cast<int32_t>(size.x), whole.width - left),
               std::min(static_cast<int32_t>(size.y), whole.height - bottom),
               {}};
    // Turns the distance from the bottom into a row from the top: height 768, bottom 224 and 320
    // rows give 768 - 224 - 320 = 224.
    const int32_t top = whole.height - bottom - part.height;
    for (int32_t row = 0; row < part.height; row++)
    {
        const auto start = whole.pixels.begin() + static_cast<ptrdiff_t>(PixelAt(whole, left, top + row));
        part.pixels.insert(part.pixels.end(), start, start + 4 * part.width);
    }
    return part;
}

// The part of the mark that doesn't fit into the frame is left out.
static void Stamp(Image& frame, const Image& mark, Vector2 offset)
{
    const int32_t left = frame.width - static_cast<int32_t>(offset.x) - mark.width;
    const int32_t top = frame.height - static_cast<int32_t>(offset.y) - mark.height;
    for (int32_t y = std::max(0, -top); y < mark.height && top + y < frame.height; y++)
        for (int32_t x = std::max(0, -left); x < mark.width && left + x < frame.width; x++)
        {
            const uint8_t* from = &mark.pixels[PixelAt(mark, x, y)]; // premultiplied
            uint8_t* to = &frame.pixels[PixelAt(frame, left + x, top + y)];
            // The mark's colour already contains its alpha, so only the frame's colour is scaled:
            // 100 with alpha 128 over 200 gives 100 + 200 * 127 / 255 = 199. The frame's own alpha
            // is kept.
            for (int part = 0; part < 3; part++)
                to[part] = static_cast<uint8_t>(from[part] + to[part] * (255 - from[3]) / 255);
        }
}

// ---- Recording ----

void GifManager::StartCapturing()
{
    isCapturing = true;
    cachedFramesCount = framesCount;
    watermark = Load(watermarkTexture); // loaded now, so that no file is read while recording
}

void GifManager::OnAfterFrame()
{
    // Frames without a match camera aren't counted, so the recording pauses until there is one.
    Camera* camera = isCapturing ? CachedMainCamera() : nullptr;
    if (!camera)
        return;
    if (cachedFramesCount <= 0)
    {
        isCapturing = false;
        return;
    }
    cachedFramesCount--;
    const Vector2 size = CachedDimensions();
    const Image whole = Graphics::ReadPicture(ScreenDimentions::Width(), ScreenDimentions::Height(), 1, camera);
    const Vector2 middle = camera->WorldToViewport(camera->GetTransform()->Position());
    // Steps back half a cut from the middle: share 0.5 of 1024 pixels with a cut of 480 starts at
    // 512 - 240 = 272.
    const auto edge = [](float share, int32_t length, float cut) {
        return static_cast<int32_t>(share * static_cast<float>(length) - cut / 2);
    };
    Image frame = CutOut(whole, edge(middle.x, whole.width, size.x), edge(middle.y, whole.height, size.y), size);
    // Counting down from 100 into an empty list, the first picture leaves 99 and gets no mark, the
    // second leaves 98 and gets one. The even indices that Save writes are thus left to
    // AddWatermark.
    if (cachedFramesCount % 2 == 0)
        Stamp(frame, watermark, watermarkOffset);
    textureList.push_back(std::move(frame));
}

void GifManager::AddWatermark()
{
    const bool isLarge = FlatSystem::IsRetina();
    const Image mark = Load(isLarge ? watermarkTextureRetina : watermarkTexture);
    for (size_t index = 0; index < textureList.size(); index += 2)
        Stamp(textureList[index], mark, isLarge ? watermarkOffset * 2 : watermarkOffset);
}

void GifManager::Save()
{
    std::vector<Image> frames;
    for (size_t index = 0; index < textureList.size(); index += 2)
        frames.push_back(textureList[index]);
    // The task owns its frames and path, so textureList may be cleared while it runs.
    const auto write = [frames = std::move(frames), path = PreferencesStore::Folder() + "/MyGif.gif"] {
        if (Files::WriteWhole(path, GifEncoder().Encode(frames)))
            CustomDebug::Log("A clip was written: " + path);
    };
    // Both tasks would write the same path. Assigning to the future isn't enough, since std::async
    // starts the new task before the old future is waited for.
    if (writing.valid())
        writing.wait();
    writing = std::async(std::launch::async, write);
}
