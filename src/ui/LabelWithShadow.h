#pragma once

#include "engine/Component.h"
#include "render/FlatTextMesh.h"

// A text and its shadow, which always say the same.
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
