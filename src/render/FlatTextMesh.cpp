#include "render/FlatTextMesh.h"

#include "core/LocalisationManager.h"

#include <algorithm>

// Stands for the space within a number until the lines are broken: they never break there.
constexpr char32_t groupSpace = 0x11;

void FlatTextMesh::OnCreate() { Format(); }

void FlatTextMesh::SetData(const FlatTextMeshData& newData)
{
    data = newData;
    Format();
}

void FlatTextMesh::SetText(const std::string& newText)
{
    if (data.text == newText && !data.isPlain)
        return;
    data.text = newText;
    data.isPlain = false;
    Format();
}

void FlatTextMesh::SetPlainText(const std::string& newText)
{
    data.text = newText;
    data.isPlain = true;
    Format();
}

void FlatTextMesh::SetColor(const Color& newColor)
{
    data.color = newColor;
    Format();
}

void FlatTextMesh::SetMaxTextLength(float length)
{
    if (data.maxTextLength == length)
        return;
    data.maxTextLength = length;
    Format();
}

// ---- Measures ----

float FlatTextMesh::LineWidth(size_t begin, size_t end) const
{
    float width = 0;
    for (size_t i = begin; i < end; i++)
    {
        const char32_t character = formattedText[i] == groupSpace ? U' ' : formattedText[i];
        width += measure->Advance(character) * data.fontSize + data.spacing;
        if (i > begin)
            width += measure->Kerning(formattedText[i - 1], character) * data.fontSize;
    }
    return width * data.scale.x * lineBreakScale;
}

Vector2 FlatTextMesh::TextSize() const
{
    Vector2 size;
    const float lineHeight = measure->LineHeight() * data.fontSize * data.scale.y * lineBreakScale;
    for (size_t begin = 0;;)
    {
        const size_t end = std::min(formattedText.IndexOf('\n', begin), formattedText.Length());
        size.x = std::max(size.x, LineWidth(begin, end));
        size.y += lineHeight;
        if (end == formattedText.Length())
            return size;
        size.y += lineHeight * data.lineSpacing / 100;
        begin = end + 1;
    }
}

// ---- Formatting ----

void FlatTextMesh::Format()
{
    if (!measure)
        measure = Font::Load(fontName);
    lineBreakScale = 1;
    formattedText = data.isPlain
                        ? FlatColoredText::Plain(data.text)
                        : FlatColoredText::Parse(LocalisationManager::LocalizedStringOrSource(data.text), data.colorS);
    if (data.useShortNumbers && !data.isPlain)
        formattedText.ApplyShortNumber();
    if (!data.disableNumberGrouping && !data.isPlain)
        GroupNumbers();

    const Vector2 whole = TextSize();
    if (data.shouldScaleInCellSize && whole.x > 0)
        lineBreakScale = std::min(data.maxTextLength / whole.x, data.maxTextHeight / whole.y);
    else
    {
        if (data.maxTextLength > 0 && whole.x > data.maxTextLength)
            FitWidth(whole.x);
        if (const float height = TextSize().y; data.maxTextHeight > 0 && height > data.maxTextHeight)
            lineBreakScale = std::min(lineBreakScale, lineBreakScale * data.maxTextHeight / height);
    }
    formattedText.Replace(groupSpace, U' ');

    text = formattedText.ToString();
    tints = formattedText.Tints();
    if (tints.empty() && data.useGradient)
        tints = {{0, data.color, data.color2}};
    color = data.useGradient ? Color::White().WithAlpha(data.color.a) : data.color;
    size = data.fontSize * data.scale.y * lineBreakScale;
    letterSpacing = data.spacing * data.scale.x * lineBreakScale;
    lineSpacing = data.lineSpacing / 100;
    anchor = data.anchor;
}

void FlatTextMesh::FitWidth(float width)
{
    switch (data.breakMode)
    {
    case LineBreakMode::ScaleDown: lineBreakScale = data.maxTextLength / width; break;
    case LineBreakMode::LineBreak: BreakLines(); break;
    case LineBreakMode::ThreeDots: CutWithDots(); break;
    case LineBreakMode::DoNothing: break;
    }
}

// Threes from the right.
void FlatTextMesh::GroupNumbers()
{
    size_t digits = 0;
    for (size_t i = formattedText.Length(); i-- > 0;)
    {
        const bool isDigit = formattedText[i] >= '0' && formattedText[i] <= '9';
        digits = isDigit ? digits + 1 : 0;
        if (digits <= 3)
            continue;
        formattedText.Insert(i + 1, std::u32string_view(&groupSpace, 1));
        digits = 1;
    }
}

// At spaces; a word that is too long alone keeps a line for itself.
void FlatTextMesh::BreakLines()
{
    size_t lineStart = 0, lastSpace = 0;
    for (size_t at = 0; at < formattedText.Length();)
    {
        const size_t end = std::min(formattedText.IndexOf(' ', at), formattedText.Length());
        const size_t lineFeed = formattedText.IndexOf('\n', at);
        if (lineFeed < end)
        {
            lineStart = lastSpace = at = lineFeed + 1;
            continue;
        }
        if (LineWidth(lineStart, end) > data.maxTextLength)
        {
            const size_t breakAt = lastSpace > lineStart ? lastSpace : end;
            if (breakAt >= formattedText.Length())
                return;
            formattedText[breakAt] = '\n';
            lineStart = lastSpace = at = breakAt + 1;
            continue;
        }
        lastSpace = end;
        at = end + 1;
    }
}

void FlatTextMesh::CutWithDots()
{
    formattedText.Append(U"...");
    while (formattedText.Length() > 3 && TextSize().x > data.maxTextLength)
        formattedText.Remove(formattedText.Length() - 4, 1);
}
