#include "platform/native_ads/NativeAD.h"

#include "core/CustomDebug.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/WebRequest.h"
#include "platform/JSWrapper.h"
#include "platform/native_ads/NativeADSet.h"

Routine NativeAD::DownloadImages()
{
    CustomDebug::Log("DownloadImages");
    co_await Download(Data.icon);
    IconTexture = downloaded;
    co_await Download(Data.logoUrl);
    LogoTexture = downloaded;
    for (const std::string& address : Data.imgUrlList)
    {
        co_await Download(address);
        if (downloaded)
            ImageTextures.push_back(downloaded);
    }
    CustomDebug::Log("DownloadImages end");
    IsFinished = true;
    Owner()->GetInParents<NativeADSet>()->OnNativeADFinished();
}

// Checks the size in the header of a PNG file. A large picture could fill the memory, and a very tall one could cover
// the view.
static bool IsFit(const std::string& file)
{
    constexpr uint32_t largestSide = 2048, mostHeights = 4; // largestSide: pixels; mostHeights: height / width
    constexpr size_t widthAt = 16, heightAt = 20, end = 24;
    if (file.size() < end)
        return false;
    const auto number = [&file](size_t at) {
        uint32_t value = 0;
        for (size_t i = at; i < at + 4; i++)
            value = value << 8 | static_cast<uint8_t>(file[i]);
        return value;
    };
    const uint32_t width = number(widthAt), height = number(heightAt);
    return width <= largestSide && height <= largestSide && height <= mostHeights * width;
}

Routine NativeAD::Download(std::string address)
{
    constexpr double patience = 10;              // seconds
    constexpr size_t largestFile = size_t{4} << 20; // bytes
    downloaded = nullptr;
    if (!address.starts_with("http://") && !address.starts_with("https://"))
        co_return;

    const auto request = std::make_shared<WebRequest>(address, largestFile);
    const double latest = Clock::UnscaledTime() + patience;
    co_await Until{[=] { return request->IsDone() || Clock::UnscaledTime() > latest; }};
    const std::string problem = !request->IsDone()          ? "it takes too long"
                                : !request->Error().empty() ? request->Error()
                                : !IsFit(request->Body())   ? "it isn't a PNG file of a fit size"
                                                            : "";
    if (!problem.empty())
    {
        CustomDebug::Log("An advertisement goes without a picture: " + problem);
        co_return;
    }
    const std::string& file = request->Body();
    if (const Image image = Image::Decode({reinterpret_cast<const uint8_t*>(file.data()), file.size()});
        !image.pixels.empty())
        downloaded = Texture::Create(image, Texture::Filter::Mipmaps);
}

void NativeAD::ReportShow() const { JSWrapper::inst()->ReportNativeADShowCall(this); }
void NativeAD::ReportClick() const { JSWrapper::inst()->ReportNativeADClickCall(this); }
void NativeAD::Cleanup() { Owner()->Destroy(); }
