#pragma once

#include "engine/Reflect.h"

// How the bank shows an item.
class GUIBankItem
{
public:
    const std::string& ItemDescription() const { return itemDescription; } // key of its text
    const std::string& IconSpriteName() const { return iconSpriteName; }
    float ScaleFactor() const { return scaleFactor; }

private:
    std::string itemDescription, iconSpriteName;
    float scaleFactor = 1;

    REFLECT(GUIBankItem, itemDescription, iconSpriteName, scaleFactor)
};
