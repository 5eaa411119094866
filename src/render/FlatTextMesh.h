#pragma once

#include "engine/Text.h"
#include "render/FlatBaseMesh.h"
#include "render/FlatColoredText.h"
#include "render/ILayoutCellHandler.h"

ENUM(LineBreakMode, ScaleDown = 0, LineBreak = 1, ThreeDots = 2, DoNothing = 3)

// The text of a label, its style, and how it is fitted into its box.
struct FlatTextMeshData
{
    std::string text; // a text key, or the text itself with colours as in FlatColoredText
    bool isPlain = false; // true: no translation, colour codes or number format, such as for a player's name

    float fontSize = 32;
    Vector2 scale{1, 1};
    float spacing = 0;     // units between letters, before scaling
    float lineSpacing = 0; // added between lines, in percent of a line's height
    bool kerning = true;
    float maxTextLength = 0, maxTextHeight = 0; // units; 0: no limit
    LineBreakMode breakMode = LineBreakMode::ScaleDown;
    bool shouldScaleInCellSize = false; // true: enlarged or reduced to fill the box
    bool disableNumberGrouping = false; // true: 12345 instead of 12 345
    bool useShortNumbers = false;       // true: 12.3k instead of 12 345

    Color color, colorS; // colorS also tints the text outside colour tags, if there are any
    Color color2;        // lower edge of the letters, with useGradient
    bool useGradient = false;
    int32_t textureGradient = 0; // row of text_gradients.json
    TextAnchor anchor = TextAnchor::LowerLeft;

    REFLECT_IN_SOURCE(FlatTextMeshData)
};

// A label. After changes, its layout is computed at the end of the frame, or earlier if it is requested.
class FlatTextMesh : public Text, public FlatBaseMesh, public ILayoutCellHandler
{
public:
    void OnCreate() override;
    void OnEnable() override; // starts to follow changes of the language
    void OnAfterFrame() override { Commit(); }

    const FlatTextMeshData& Data() const { return data; }
    void SetData(const FlatTextMeshData& newData);
    void SetText(const std::string& text);
    void SetPlainText(const std::string& text); // see FlatTextMeshData::isPlain
    void SetFont(const std::string& name);
    const std::string& DefaultFontData() const { return defaultFontData; } // the font that the template sets
    void SetScale(Vector2 scale) { Set(&FlatTextMeshData::scale, scale); }
    void MakePixelPerfect(); // fontSize is then in screen pixels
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

    void ForceBuild(); // computes the layout anew, at once
    void RepositionForCell(const LayoutCellInfo& info) override;

    const FlatColoredText& FormattedText();
    Vector2 LineBreakScale(); // how much the text is scaled to fit its box
    Bounds CurrentMeshBounds();
    Bounds GetEstimatedMeshBoundsForString(const std::string& text); // if the label showed `text`
    std::vector<Vector3> LastLetterVertices(); // four corners, clockwise from the lower left; empty for an empty text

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
    float LineWidth(size_t begin, size_t end) const; // at the current scale
    Vector2 TextSize() const;

    FlatTextMeshData data;
    std::string defaultFontData;

    bool isChanged = true;
    FlatColoredText formattedText;
    float lineBreakScale = 1;
    std::shared_ptr<Font> measure;

    REFLECT_IN_SOURCE(FlatTextMesh)
};
