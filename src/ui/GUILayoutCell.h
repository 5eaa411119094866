#pragma once

#include "engine/Component.h"
#include "render/ILayoutCellHandler.h"

class SceneObject;

ENUM(GUILayoutCellType, FixedSize = 0, Flexible = 1, RelativeFixedSize = 2)

// A place in a GUILayouter's row or column. The objects in layoutHandlerObjects fit themselves into it.
class GUILayoutCell : public Component
{
public:
    void OnCreate() override;

    void Reposition(GUILayouterType direction, const Rect& rect); // called by its layouter
    void InitHandlerObjects(); // call it after changing LayoutHandlerObjects()

    // Changes take effect when the layouter places its cells again.
    GUILayoutCellType Type() const { return type; }
    void SetType(GUILayoutCellType value) { type = value; }
    float SizeValue() const { return sizeValue; }
    void SetSizeValue(float value); // doubles a fixed size if FlatSystem::IsRetina()
    void SetFixedSizeValue(float value) { sizeValue = value; } // never doubled

    AnchorType CellContentAnchor() const { return cellContentAnchor; }
    void SetCellContentAnchor(AnchorType value) { cellContentAnchor = value; }
    std::vector<Ref<SceneObject>>& LayoutHandlerObjects() { return layoutHandlerObjects; }
    const Rect& RecievedRect() const { return recievedRect; }
    GUILayouterType RecievedType() const { return recievedType; }

private:
    // Template values
    GUILayoutCellType type{};
    std::vector<Ref<SceneObject>> layoutHandlerObjects;
    float sizeValue = 0; // FixedSize: pixels; Flexible: weight; RelativeFixedSize: share of the view's width or height
    AnchorType cellContentAnchor = AnchorType::Center;

    Rect recievedRect;
    GUILayouterType recievedType{};
    std::vector<Ref<SceneObject>> layoutHandlers; // objects from layoutHandlerObjects with an ILayoutCellHandler
    std::string cachedName; // the object's original name

    REFLECT_IN_SOURCE(GUILayoutCell)
};
