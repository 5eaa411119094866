#pragma once

#include "engine/Text.h"
#include "render/FlatBaseMesh.h"
#include "render/FlatColoredText.h"
#include "render/ILayoutCellHandler.h"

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
    bool kerning = true;
    float maxTextLength = 0, maxTextHeight = 0; // units; 0: no limit
    LineBreakMode breakMode = LineBreakMode::ScaleDown;
    bool shouldScaleInCellSize = false; // also up, until it fills the box
    bool disableNumberGrouping = false; // 12 345
    bool useShortNumbers = false;       // 12.3k

    Color color, colorS; // of everything; of what stands outside colour tags
    Color color2;        // at the letters' feet, with useGradient
    bool useGradient = false;
    int32_t textureGradient = 0; // row of text_gradients.json
    TextAnchor anchor = TextAnchor::LowerLeft;

    REFLECT_IN_SOURCE(FlatTextMeshData)
};

// A label. Changes are gathered: it is laid out once after the frame, or when somebody asks how it looks.
class FlatTextMesh : public Text, public FlatBaseMesh, public ILayoutCellHandler
{
public:
    void OnCreate() override;
    void OnEnable() override; // from then on it follows the language
    void OnAfterFrame() override { Commit(); }

    const FlatTextMeshData& Data() const { return data; }
    void SetData(const FlatTextMeshData& newData);
    void SetText(const std::string& text);
    void SetPlainText(const std::string& text); // a name from outside
    void SetFont(const std::string& name);
    const std::string& DefaultFontData() const { return defaultFontData; } // the template's
    void SetScale(Vector2 scale) { Set(&FlatTextMeshData::scale, scale); }
    void MakePixelPerfect(); // the letters are as many pixels high as fontSize says
    void SetKerning(bool value) { Set(&FlatTextMeshData::kerning, value); }
    void SetSpacing(float spacing) { Set(&FlatTextMeshData::spacing, spacing); }
    void SetLineSpacing(float percent) { Set(&FlatTextMeshData::lineSpacing, percent); }
    void SetMaxTextLength(float length) { Set(&FlatTextMeshData::maxTextLength, length); }
    void SetMaxTextHeight(float height) { Set(&FlatTextMeshData::maxTextHeight, height); }
    void SetBreakMode(LineBreakMode mode) { Set(&FlatTextMeshData::breakMode, mode); }
    void SetShouldScaleInCellSize(bool value) { Set(&FlatTextMeshData::shouldScaleInCellSize, value); }
    void SetDisableNumberGrouping(bool value) { Set(&FlatTextMeshData::disableNumberGrouping, value); }
    void SetUseShortNumbers(bool value) { Set(&FlatTextMeshData::useShortNumbers, value); }
    void SetColor(const Color& value);
    void SetColor2(const Color& value) { Set(&FlatTextMeshData::color2, value); }
    void SetColorS(const Color& value) { Set(&FlatTextMeshData::colorS, value); }
    void SetUseGradient(bool value);
    void SetTextureGradient(int32_t row) { Set(&FlatTextMeshData::textureGradient, row); }
    void SetAnchor(TextAnchor value) { Set(&FlatTextMeshData::anchor, value); }
    int32_t SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int32_t order) { sortingOrder = order; }

    void ForceBuild(); // now, from scratch
    void RepositionForCell(const LayoutCellInfo& info) override;

    const FlatColoredText& FormattedText();
    Vector2 LineBreakScale(); // what the box takes off the letters
    Bounds CurrentMeshBounds();
    Bounds GetEstimatedMeshBoundsForString(const std::string& text); // that it would take
    std::vector<Vector3> LastLetterVertices(); // from the lower left, clockwise; none without a letter

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

private:
    template <class T>
    void Set(T FlatTextMeshData::* field, const T& value)
    {
        isChanged = isChanged || data.*field != value;
        data.*field = value;
    }
    void ShowColor();
    void LocalisationManager_OnLanguageChanged() { isChanged = true; }
    void Commit();
    void FitBox();
    void FitWidth(float width);
    void GroupNumbers();
    void BreakLines();
    void CutWithDots();
    float LineWidth(size_t begin, size_t end) const; // at the present scale
    Vector2 TextSize() const;

    FlatTextMeshData data;
    std::string defaultFontData;

    bool isChanged = true;
    FlatColoredText formattedText;
    float lineBreakScale = 1;
    std::shared_ptr<Font> measure;

    REFLECT_IN_SOURCE(FlatTextMesh)
};
