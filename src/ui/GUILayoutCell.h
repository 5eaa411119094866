#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class SceneObject;

ENUM(GUILayoutCellType, FixedSize = 0, Flexible = 1, RelativeFixedSize = 2)

// A place in a GUILayouter's row or column. What is listed as its handlers fits itself into it.
class GUILayoutCell : public Component
{
public:
    void OnCreate() override;

    void Reposition(GUILayouterType direction, const Rect& rect); // by its layouter
    void InitHandlerObjects(); // after a change of the list

    // Before the next pass of its layouter
    GUILayoutCellType Type() const { return type; }
    void SetType(GUILayoutCellType value) { type = value; }
    float SizeValue() const { return sizeValue; }
    void SetSizeValue(float value); // pixels of an ordinary display
    void SetFixedSizeValue(float value) { sizeValue = value; } // pixels of this one

    AnchorType CellContentAnchor() const { return cellContentAnchor; }
    void SetCellContentAnchor(AnchorType value) { cellContentAnchor = value; }
    std::vector<Ref<SceneObject>>& LayoutHandlerObjects() { return layoutHandlerObjects; }
    const Rect& RecievedRect() const { return recievedRect; }
    GUILayouterType RecievedType() const { return recievedType; }

private:
    // Template values
    GUILayoutCellType type{};
    std::vector<Ref<SceneObject>> layoutHandlerObjects;
    float sizeValue = 0; // pixels, or a share of the view's side, or a weight for what is left
    AnchorType cellContentAnchor = AnchorType::Center;

    Rect recievedRect;
    GUILayouterType recievedType{};
    std::vector<Ref<SceneObject>> layoutHandlers; // each once
    std::string cachedName;                       // without the mark of a missing handler

    REFLECT_IN_SOURCE(GUILayoutCell)
};
