#include "engine/Log.h"
#include "engine/PairKerning.h"
#include "engine/Text.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_STROKER_H
#include FT_TRUETYPE_TABLES_H
#include FT_TRUETYPE_TAGS_H

// Installed by Debian's packages fonts-comfortaa and fonts-noto-cjk.
constexpr const char* latinFontPath = "/usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf";
constexpr const char* chineseFontPath = "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc";

// Shares of the letters' size.
constexpr float titleFatRadius = 0.0375f, plainFatRadius = 0.012f;
constexpr float inkRadius = 0.145f;
constexpr float inkDrop = 0.07f; // a title's outline is drawn again this much lower, to thicken its lower edge

constexpr float lineDistance = 1.35f;

// In pixels. A page is a texture with glyphs. Titles need wider pages for their many sizes and their outlines.
constexpr int32_t titlePageWidth = 2048, plainPageWidth = 1024, leastPageHeight = 512;
constexpr size_t mostPages = 4; // this many pages are kept even if no text uses them

static FT_Library Library()
{
    static const FT_Library library = [] {
        FT_Library made = nullptr;
        FT_Init_FreeType(&made);
        return made;
    }();
    return library;
}

// A coverage mask into which several shapes of one glyph are drawn. They join without seams.
class GlyphBitmap
{
public:
    int32_t left = 0, top = 0, width = 0, height = 0; // pixels; `left` counts from the pen, `top` from the base line up
    std::vector<uint8_t> pixels;

    void Add(FT_Glyph shape, FT_Vector offset)
    {
        FT_Glyph drawn = shape;
        if (FT_Glyph_To_Bitmap(&drawn, FT_RENDER_MODE_NORMAL, &offset, 0) != 0)
            return;
        const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(drawn);
        const int32_t columns = static_cast<int32_t>(bitmap->bitmap.width),
                      rows = static_cast<int32_t>(bitmap->bitmap.rows);
        Grow(bitmap->left, bitmap->top, columns, rows);
        for (int32_t y = 0; y < rows; y++)
            for (int32_t x = 0; x < columns; x++)
            {
                uint8_t& pixel = pixels[static_cast<size_t>((top - bitmap->top + y) * width + bitmap->left - left + x)];
                pixel = std::max(pixel, bitmap->bitmap.buffer[y * bitmap->bitmap.pitch + x]);
            }
        FT_Done_Glyph(drawn);
    }

private:
    void Grow(int32_t newLeft, int32_t newTop, int32_t columns, int32_t rows)
    {
        const GlyphBitmap old = std::move(*this);
        const bool isFirst = old.width == 0;
        left = isFirst ? newLeft : std::min(old.left, newLeft);
        top = isFirst ? newTop : std::max(old.top, newTop);
        width = std::max(isFirst ? 0 : old.left + old.width, newLeft + columns) - left;
        height = top - std::min(isFirst ? newTop : old.top - old.height, newTop - rows);
        pixels.assign(static_cast<size_t>(width) * static_cast<size_t>(height), 0);
        for (int32_t y = 0; y < old.height; y++)
            std::copy_n(old.pixels.begin() + y * old.width, old.width,
                        pixels.begin() + (top - old.top + y) * width + old.left - left);
    }
};

// Adds the shape, grown by `radius` on all sides.
static void AddStroke(GlyphBitmap& bitmap, FT_Glyph shape, float radius, FT_Vector offset)
{
    FT_Stroker stroker = nullptr;
    if (FT_Stroker_New(Library(), &stroker) != 0)
        return;
    FT_Stroker_Set(stroker, std::lround(radius * 64), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph grown = shape;
    if (FT_Glyph_StrokeBorder(&grown, stroker, false, false) == 0)
    {
        bitmap.Add(grown, offset);
        FT_Done_Glyph(grown);
    }
    FT_Stroker_Done(stroker);
}

struct Font::Face
{
    FT_Face face = nullptr;
    PairKerning kerning;
    float unitsPerEm = 1000;
    std::unordered_map<char32_t, float> advances;

    Face(const std::string& path, FT_Long index)
    {
        if (FT_New_Face(Library(), path.c_str(), index, &face) != 0)
        {
            Log::Error("Can't read the font " + path);
            face = nullptr;
            return;
        }
        unitsPerEm = face->units_per_EM;
        FT_ULong length = 0;
        if (FT_Load_Sfnt_Table(face, TTAG_GPOS, 0, nullptr, &length) == 0)
        {
            std::vector<uint8_t> table(length);
            FT_Load_Sfnt_Table(face, TTAG_GPOS, 0, table.data(), &length);
            kerning = PairKerning(std::move(table));
        }
    }
    ~Face() { FT_Done_Face(face); }
    Face(const Face&) = delete;
    Face& operator=(const Face&) = delete;

    uint32_t GlyphOf(char32_t character) const { return face ? FT_Get_Char_Index(face, character) : 0; }

    float Advance(char32_t character)
    {
        const auto [place, isNew] = advances.try_emplace(character, 0.0f);
        if (isNew && face && FT_Load_Glyph(face, GlyphOf(character), FT_LOAD_NO_SCALE) == 0)
            place->second = static_cast<float>(face->glyph->metrics.horiAdvance) / unitsPerEm;
        return place->second;
    }
};

Font::Font() = default;
Font::~Font() = default;

std::shared_ptr<Font> Font::Load(const std::string& name)
{
    static std::unordered_map<std::string, std::weak_ptr<Font>> loaded;
    std::weak_ptr<Font>& known = loaded[name];
    if (auto font = known.lock())
        return font;

    const std::shared_ptr<Font> font(new Font);
    const bool isFile = name.find('/') != std::string::npos;
    font->isTitle = name == "title";
    font->fatRadius = font->isTitle ? titleFatRadius : isFile ? 0 : plainFatRadius;
    font->lineHeight = lineDistance;
    font->face = std::make_unique<Face>(isFile ? name : latinFontPath, 0);
    if (const FT_Face face = font->face->face)
    {
        font->ascent = static_cast<float>(face->ascender) / font->face->unitsPerEm;
        font->descent = static_cast<float>(-face->descender) / font->face->unitsPerEm;
    }
    known = font;
    return font;
}

Font::Face& Font::FaceFor(char32_t character)
{
    if (character < 0x80 || face->GlyphOf(character))
        return *face;
    constexpr FT_Long simplifiedChinese = 2; // its index in the font collection
    if (!fallback)
        fallback = std::make_unique<Face>(chineseFontPath, simplifiedChinese);
    return fallback->GlyphOf(character) ? *fallback : *face;
}

float Font::Advance(char32_t character) { return FaceFor(character).Advance(character); }

float Font::Kerning(char32_t left, char32_t right)
{
    const Face& leftFace = FaceFor(left);
    if (&leftFace != face.get() || &FaceFor(right) != face.get())
        return 0;
    return static_cast<float>(face->kerning.Get(face->GlyphOf(left), face->GlyphOf(right))) / face->unitsPerEm;
}

float Font::Width(std::string_view text, float size)
{
    float width = 0;
    char32_t last = 0;
    while (!text.empty())
    {
        const char32_t character = NextCharacter(text);
        width += Advance(character) + (last ? Kerning(last, character) : 0);
        last = character;
    }
    return width * size;
}

void Font::FindGlyphs(std::vector<Letter>& letters, int32_t pixelSize, std::shared_ptr<Page>& page)
{
    if (page && FindOn(*page, letters, pixelSize))
        return;
    const auto kept =
        std::ranges::find_if(pages, [&](const auto& known) { return FindOn(*known, letters, pixelSize); });
    if (kept != pages.end())
    {
        page = *kept;
        return;
    }
    if (pages.size() == mostPages)
        pages.erase(pages.begin());
    const int32_t width = isTitle ? titlePageWidth : plainPageWidth;
    for (int32_t height = leastPageHeight;; height *= 2) // a single text may need a higher page
    {
        page = pages.emplace_back(std::make_shared<Page>());
        page->texture = Texture::Create(
            {width, height, std::vector<uint8_t>(static_cast<size_t>(width) * static_cast<size_t>(height) * 4)});
        if (FindOn(*page, letters, pixelSize))
            return;
        pages.pop_back();
    }
}

bool Font::FindOn(Page& page, std::vector<Letter>& letters, int32_t pixelSize)
{
    return std::ranges::all_of(letters, [&](Letter& letter) {
        letter.glyph = Find(page, letter.character, pixelSize, letter.quarters);
        return letter.glyph != nullptr;
    });
}

const Font::Glyph* Font::Find(Page& page, char32_t character, int32_t pixelSize, int32_t quarters)
{
    const uint64_t key = static_cast<uint64_t>(character) << 32 | static_cast<uint64_t>(pixelSize) << 8 |
                         static_cast<uint64_t>(quarters);
    if (const auto found = page.glyphs.find(key); found != page.glyphs.end())
        return &found->second;
    if (&page != pages.back().get())
        return nullptr;

    Face& source = FaceFor(character);
    Glyph glyph;
    FT_Glyph shape = nullptr;
    const bool isDrawn =
        source.face && FT_Set_Pixel_Sizes(source.face, 0, static_cast<FT_UInt>(pixelSize)) == 0 &&
        FT_Load_Glyph(source.face, source.GlyphOf(character), FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) == 0 &&
        FT_Get_Glyph(source.face->glyph, &shape) == 0;
    if (isDrawn)
    {
        const float size = static_cast<float>(pixelSize);
        const FT_Vector offset{quarters * 16, 0}; // in 1/64 pixel
        GlyphBitmap fill, rim;
        fill.Add(shape, offset);
        if (isTitle)
        {
            AddStroke(rim, shape, inkRadius * size, offset);
            AddStroke(rim, shape, inkRadius * size, {offset.x, -std::lround(inkDrop * size * 64)});
        }
        if (fatRadius > 0 && &source == face.get()) // not Chinese glyphs, which are dense enough
            AddStroke(fill, shape, fatRadius * size, offset);
        FT_Done_Glyph(shape);

        const auto keptRim = Keep(page, rim, size), keptFill = Keep(page, fill, size);
        if (!keptRim || !keptFill)
            return nullptr;
        glyph.rimUv = keptRim->uv;
        glyph.rimBox = keptRim->box;
        glyph.uv = keptFill->uv;
        glyph.box = keptFill->box;
    }
    return &page.glyphs.emplace(key, glyph).first->second;
}

// Copies a bitmap into the texture, one pixel away from other bitmaps. Returns nothing if the texture is full.
std::optional<Font::Picture> Font::Keep(Page& page, const GlyphBitmap& bitmap, float pixelSize)
{
    if (bitmap.width == 0)
        return Picture{};
    Texture& texture = *page.texture;
    if (page.shelfX + bitmap.width + 1 > texture.Width())
    {
        page.shelfX = 0;
        page.shelfY += page.shelfHeight;
        page.shelfHeight = 0;
    }
    if (page.shelfY + bitmap.height + 1 > texture.Height())
        return {};

    const int32_t x = page.shelfX + 1, y = page.shelfY + 1;
    Image white{bitmap.width, bitmap.height, std::vector<uint8_t>(bitmap.pixels.size() * 4)};
    for (size_t i = 0; i < white.pixels.size(); i++)
        white.pixels[i] = bitmap.pixels[i / 4];
    texture.Update(x, y, white);
    page.shelfX = x + bitmap.width;
    page.shelfHeight = std::max(page.shelfHeight, bitmap.height + 1);

    const float across = static_cast<float>(texture.Width()), down = static_cast<float>(texture.Height());
    const float width = static_cast<float>(bitmap.width), height = static_cast<float>(bitmap.height);
    return Picture{{static_cast<float>(x) / across, static_cast<float>(y) / down, width / across, height / down},
                   {static_cast<float>(bitmap.left) / pixelSize, (static_cast<float>(bitmap.top) - height) / pixelSize,
                    width / pixelSize, height / pixelSize}};
}
