#pragma once

#include "engine/Text.h"
#include "render/FlatColoredText.h"

ENUM(LineBreakMode, ScaleDown = 0, LineBreak = 1, ThreeDots = 2, DoNothing = 3)

// What a label says and how it keeps within its box.
struct FlatTextMeshData
{
    std::string text; // a text's key, or the text itself, with colours as in FlatColoredText
    bool isPlain = false; // a name from outside: shown as it is, whatever stands in it

    float fontSize = 32;
    Vector2 scale{1, 1};
    float spacing = 0;     // units between letters, before the scale
    float lineSpacing = 0; // percent of a line's height
    float maxTextLength = 0, maxTextHeight = 0; // units; 0: no limit
    LineBreakMode breakMode = LineBreakMode::ScaleDown;
    bool shouldScaleInCellSize = false; // also up, until it fills the box
    bool disableNumberGrouping = false; // 12 345
    bool useShortNumbers = false;       // 12.3k

    Color color, colorS; // of everything; of what stands outside colour tags
    Color color2;        // at the letters' feet, with useGradient
    bool useGradient = false;
    TextAnchor anchor = TextAnchor::LowerLeft;

    REFLECT(FlatTextMeshData, text, isPlain, fontSize, scale, spacing, lineSpacing, maxTextLength, maxTextHeight,
            breakMode, shouldScaleInCellSize, disableNumberGrouping, useShortNumbers, color, colorS, color2,
            useGradient, anchor)
};

// A label. It is laid out anew whenever something is set.
class FlatTextMesh : public Text
{
public:
    void OnCreate() override;

    const FlatTextMeshData& Data() const { return data; }
    void SetData(const FlatTextMeshData& newData);
    void SetText(const std::string& newText);
    void SetPlainText(const std::string& newText); // a name from outside
    void SetColor(const Color& newColor);
    void SetMaxTextLength(float length);

    const FlatColoredText& FormattedText() const { return formattedText; }
    Vector2 LineBreakScale() const { return {lineBreakScale, lineBreakScale}; }
    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

private:
    void Format();
    void FitWidth(float width);
    void GroupNumbers();
    void BreakLines();
    void CutWithDots();
    float LineWidth(size_t begin, size_t end) const; // at the present scale
    Vector2 TextSize() const;

    FlatTextMeshData data;

    FlatColoredText formattedText;
    float lineBreakScale = 1;
    std::shared_ptr<Font> measure;

    REFLECT(FlatTextMesh, data)
};
