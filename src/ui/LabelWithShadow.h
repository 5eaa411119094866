#pragma once

#include "engine/Component.h"
#include "render/FlatTextMesh.h"

// A label and its shadow, a second label with the same text.
class LabelWithShadow : public Component
{
public:
    std::string Text() const { return label->Data().text; }
    void SetText(const std::string& text)
    {
        shadow->SetText(text);
        label->SetText(text);
    }

    // Template values
    Ref<FlatTextMesh> label, shadow;

private:
    REFLECT(LabelWithShadow, label, shadow)
};
