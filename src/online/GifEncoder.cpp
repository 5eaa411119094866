#include "online/GifEncoder.h"

#include <algorithm>

static void AppendNumber(std::string& bytes, int32_t number) // 16 bits, low byte first
{
    bytes += static_cast<char>(number);
    bytes += static_cast<char>(number >> 8);
}

// ---- Colours ----

// Chooses up to 256 colours for a picture. Its shades, with 5 bits each for red, green and blue, are divided into
// groups of similar shades, and each group's average becomes a colour.
class Palette
{
public:
    using Colour = std::array<uint8_t, 3>;
    static constexpr size_t size = 256;

    Palette(const Image& image, int32_t quality)
    {
        std::vector<uint32_t> counts(shades);
        const size_t step = 4 * static_cast<size_t>(std::max(quality, 1));
        for (size_t at = 0; at < image.pixels.size(); at += step)
            counts[ShadeOf(&image.pixels[at])]++;
        std::vector<uint16_t> found;
        for (size_t shade = 0; shade < shades; shade++)
            if (counts[shade] > 0)
                found.push_back(static_cast<uint16_t>(shade));

        std::vector<std::span<uint16_t>> groups{found};
        while (groups.size() < size && HalveWidest(groups))
            ;
        for (size_t index = 0; index < groups.size(); index++)
            colours[index] = Average(groups[index], counts);
        used = groups.size();
    }

    const std::array<Colour, size>& Colours() const { return colours; }

    uint8_t IndexOf(const uint8_t* pixel) // of the nearest colour
    {
        int16_t& index = indices[ShadeOf(pixel)];
        if (index < 0)
            index = FindNearest(pixel);
        return static_cast<uint8_t>(index);
    }

private:
    static constexpr size_t shades = 1 << 15;
    static size_t ShadeOf(const uint8_t* pixel)
    {
        return static_cast<size_t>(pixel[0] >> 3 << 10 | pixel[1] >> 3 << 5 | pixel[2] >> 3);
    }
    static int32_t PartOf(uint16_t shade, int32_t part) { return shade >> (10 - 5 * part) & 31; }

    struct Extent
    {
        int32_t width = 0, part = 0;
    };
    static Extent WidestPart(std::span<const uint16_t> group)
    {
        Extent widest;
        for (int32_t part = 0; part < 3; part++)
        {
            const auto [least, most] =
                std::ranges::minmax(group, {}, [part](uint16_t shade) { return PartOf(shade, part); });
            if (const int32_t width = PartOf(most, part) - PartOf(least, part); width > widest.width)
                widest = {width, part};
        }
        return widest;
    }
    static bool HalveWidest(std::vector<std::span<uint16_t>>& groups)
    {
        const auto found = std::ranges::max_element(groups, {}, [](std::span<uint16_t> group) {
            return group.size() < 2 ? 0 : WidestPart(group).width * static_cast<int32_t>(group.size());
        });
        const std::span<uint16_t> group = *found;
        if (group.size() < 2)
            return false;
        const auto middle = static_cast<ptrdiff_t>(group.size() / 2);
        const int32_t part = WidestPart(group).part;
        std::ranges::nth_element(group, group.begin() + middle, {},
                                 [part](uint16_t shade) { return PartOf(shade, part); });
        *found = group.first(static_cast<size_t>(middle));
        groups.push_back(group.subspan(static_cast<size_t>(middle)));
        return true;
    }

    static Colour Average(std::span<const uint16_t> group, const std::vector<uint32_t>& counts)
    {
        Colour colour{};
        for (int32_t part = 0; part < 3; part++)
        {
            uint64_t sum = 0, count = 0;
            for (const uint16_t shade : group)
            {
                sum += static_cast<uint64_t>(PartOf(shade, part)) * 255 / 31 * counts[shade];
                count += counts[shade];
            }
            colour[static_cast<size_t>(part)] = static_cast<uint8_t>(sum / std::max<uint64_t>(count, 1));
        }
        return colour;
    }

    int16_t FindNearest(const uint8_t* pixel) const
    {
        const auto distance = [pixel](const Colour& colour) {
            const int32_t red = colour[0] - pixel[0], green = colour[1] - pixel[1], blue = colour[2] - pixel[2];
            return red * red + green * green + blue * blue;
        };
        const auto end = colours.begin() + static_cast<ptrdiff_t>(used);
        return static_cast<int16_t>(std::ranges::min_element(colours.begin(), end, {}, distance) - colours.begin());
    }

    std::array<Colour, size> colours{};
    size_t used = 0;
    // For each shade the index of its colour; -1: not searched yet.
    std::vector<int16_t> indices = std::vector<int16_t>(shades, -1);
};

// ---- Packing ----

// Writes codes of varying bit length, in blocks of at most 255 bytes.
class CodeWriter
{
public:
    explicit CodeWriter(std::string& bytes) : bytes(bytes) {}

    void Write(uint32_t code, uint32_t length)
    {
        bits |= code << bitCount;
        for (bitCount += length; bitCount >= 8; bitCount -= 8, bits >>= 8)
            Take(static_cast<char>(bits));
    }
    void End()
    {
        if (bitCount > 0)
            Take(static_cast<char>(bits));
        EndBlock();
        bytes += '\0';
    }

private:
    void Take(char byte)
    {
        constexpr size_t longest = 255;
        block += byte;
        if (block.size() == longest)
            EndBlock();
    }
    void EndBlock()
    {
        if (!block.empty())
            bytes += static_cast<char>(block.size()) + std::exchange(block, {});
    }

    std::string& bytes;
    std::string block;
    uint32_t bits = 0, bitCount = 0;
};

// Packs the colours by LZW: each code stands for one colour, or for an earlier code and the colour after it.
static void AppendPacked(std::string& bytes, std::span<const uint8_t> colours)
{
    constexpr uint32_t depth = 8, clear = 1 << depth, end = clear + 1, mostCodes = 4096;
    bytes += static_cast<char>(depth);
    CodeWriter writer(bytes);
    // For each code and next colour, the code of both together; 0: none yet.
    std::vector<uint16_t> longer(mostCodes << depth);
    uint32_t nextCode = end + 1, length = depth + 1, row = colours.front();
    writer.Write(clear, length);
    for (const uint8_t colour : colours.subspan(1))
    {
        uint16_t& known = longer[row << depth | colour];
        if (known)
        {
            row = known;
            continue;
        }
        writer.Write(row, length);
        row = colour;
        if (nextCode < mostCodes)
        {
            if (nextCode == 1u << length)
                length++;
            known = static_cast<uint16_t>(nextCode++);
            continue;
        }
        writer.Write(clear, length);
        std::ranges::fill(longer, 0);
        nextCode = end + 1;
        length = depth + 1;
    }
    writer.Write(row, length);
    if (nextCode == 1u << length && length < 12)
        length++; // from here on, decoders expect longer codes
    writer.Write(end, length);
    writer.End();
}

// ---- The file ----

std::string GifEncoder::Encode(std::span<const Image> frames) const
{
    if (frames.empty() || frames.front().pixels.empty())
        return {};
    const Image& first = frames.front();
    std::string bytes = "GIF89a";
    AppendNumber(bytes, first.width);
    AppendNumber(bytes, first.height);
    bytes += std::string("\x70\0\0", 3); // no shared colours: each picture has its own
    bytes += std::string("\x21\xff\x0bNETSCAPE2.0\3\1", 16);
    AppendNumber(bytes, repeat);
    bytes += '\0';

    for (const Image& frame : frames)
    {
        if (frame.width != first.width || frame.height != first.height)
            continue;
        bytes += std::string("\x21\xf9\4\0", 4);
        AppendNumber(bytes, delay / 10);
        bytes += std::string("\0\0\x2c\0\0\0\0", 7);
        AppendNumber(bytes, frame.width);
        AppendNumber(bytes, frame.height);
        bytes += '\x87'; // 256 colours follow

        Palette palette(frame, quality);
        for (const Palette::Colour& colour : palette.Colours())
            bytes.append(colour.begin(), colour.end());
        std::vector<uint8_t> colours(frame.pixels.size() / 4);
        for (size_t pixel = 0; pixel < colours.size(); pixel++)
            colours[pixel] = palette.IndexOf(&frame.pixels[pixel * 4]);
        AppendPacked(bytes, colours);
    }
    return bytes + '\x3b';
}
