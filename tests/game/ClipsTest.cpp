#include "GameTest.h"
#include "engine/Files.h"
#include "online/GifEncoder.h"
#include "online/GifManager.h"

#include <filesystem>

// Decodes a GIF's pictures. It only understands files that the game has written.
class GifReader
{
public:
    explicit GifReader(std::string bytes) : bytes(std::move(bytes)) {}

    std::vector<Image> Read()
    {
        std::vector<Image> pictures;
        at = 13; // after the header
        while (Byte() == 0x21 || bytes[at - 1] == 0x2c)
            if (bytes[at - 1] == 0x2c)
                pictures.push_back(ReadPicture());
            else
                at++, TakeBlocks();
        return pictures;
    }

private:
    int32_t Byte() { return static_cast<uint8_t>(bytes.at(at++)); }
    int32_t Number()
    {
        const int32_t low = Byte();
        return low | Byte() << 8;
    }
    std::string TakeBlocks()
    {
        std::string data;
        for (int32_t size = Byte(); size > 0; size = Byte())
        {
            data += bytes.substr(at, static_cast<size_t>(size));
            at += static_cast<size_t>(size);
        }
        return data;
    }

    Image ReadPicture()
    {
        at += 4;
        Image image{Number(), 0, {}};
        image.height = Number();
        at++;
        const std::string colours = bytes.substr(at, 768);
        at += 769; // the colours, and the byte with the code length
        for (const uint8_t colour : Unpack(TakeBlocks()))
        {
            for (size_t part = 0; part < 3; part++)
                image.pixels.push_back(static_cast<uint8_t>(colours[colour * 3u + part]));
            image.pixels.push_back(255);
        }
        return image;
    }

    static std::string Unpack(const std::string& data)
    {
        std::vector<std::string> rows;
        std::string colours, former;
        uint32_t length = 9;
        size_t position = 0; // in bits
        const auto next = [&] {
            uint32_t code = 0;
            for (uint32_t bit = 0; bit < length; bit++, position++)
                code |= static_cast<uint32_t>(data.at(position / 8) >> position % 8 & 1) << bit;
            return code;
        };
        for (uint32_t code = next(); code != 257; code = next())
        {
            if (code == 256)
            {
                rows.resize(258);
                for (size_t colour = 0; colour < 256; colour++)
                    rows[colour] = std::string(1, static_cast<char>(colour));
                length = 9;
                former.clear();
                continue;
            }
            if (!former.empty() && rows.size() < 4096)
                rows.push_back(former + (code < rows.size() ? rows[code] : former)[0]);
            former = rows.at(code);
            colours += former;
            if (rows.size() == 1u << length && length < 12)
                length++;
        }
        return colours;
    }

    std::string bytes;
    size_t at = 0;
};

TEST(Clips, APictureSurvivesItsPacking)
{
    for (const int32_t size : {1, 2, 300}) // 300: fills the LZW code table several times
    {
        Image image{size, size, {}};
        uint32_t chance = 1;
        for (int32_t pixel = 0; pixel < size * size; pixel++)
        {
            chance = chance * 1664525 + 1013904223;
            const auto level = static_cast<uint8_t>((chance >> 24) / 16 * 17); // 16 levels, so all colours fit in a GIF
            image.pixels.insert(image.pixels.end(), {level, 0, 255, 255});
        }
        const std::vector<Image> read = GifReader(GifEncoder{.quality = 1}.Encode(std::array{image, image})).Read();
        ASSERT_EQ(read.size(), 2u);
        ASSERT_EQ(read[1].pixels.size(), image.pixels.size());
        int32_t farthest = 0;
        for (size_t part = 0; part < image.pixels.size(); part++)
            farthest = std::max(farthest, std::abs(read[1].pixels[part] - image.pixels[part]));
        EXPECT_LE(farthest, 8) << size; // the encoder keeps 5 bits of each colour channel
    }
}

class ClipsTest : public GameTest
{
};

TEST_F(ClipsTest, AMatchIsRecordedAroundItsMiddle)
{
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / ("clip" + std::to_string(getpid()));
    ASSERT_NO_FATAL_FAILURE(StartTheGame({.hasWindow = false, .seed = 3, .preferencesFolder = folder}));
    Run(0.1f);
    EnterMatch();
    GifManager* clips = GifManager::Instance();
    clips->StartCapturing();
    Run(0.1f);
    EXPECT_TRUE(clips->IsCapturing());
    ASSERT_GE(clips->TextureList().size(), 4u);
    EXPECT_EQ(clips->TextureList().front().width, 480);
    EXPECT_EQ(clips->TextureList().front().height, 320);
    const size_t count = clips->TextureList().size();
    const std::vector<uint8_t> before = clips->TextureList().front().pixels;
    clips->AddWatermark();
    EXPECT_NE(clips->TextureList().front().pixels, before);
    clips->Save();
    clips->Owner()->Destroy(); // OnDestroy() waits until the file is written
    Run(0.1f);
    const auto file = Files::ReadText(folder / "MyGif.gif");
    ASSERT_TRUE(file);
    EXPECT_EQ(GifReader(*file).Read().size(), (count + 1) / 2);
    FrameLoop::Stop(); // otherwise the game could still save to the folder
    std::filesystem::remove_all(folder);
}
