#pragma once

#include "engine/Reflect.h"

// The text and picture of an item in the bank. Not used at present.
class GUIBankItem
{
public:
    const std::string& ItemDescription() const { return itemDescription; } // key of the item's text
    const std::string& IconSpriteName() const { return iconSpriteName; }
    float ScaleFactor() const { return scaleFactor; }

private:
    std::string itemDescription, iconSpriteName;
    float scaleFactor = 1;

    REFLECT(GUIBankItem, itemDescription, iconSpriteName, scaleFactor)
};
