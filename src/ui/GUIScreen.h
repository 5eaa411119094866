#pragma once

#include "core/TemplateSocket.h"
#include "ui/GUIControl.h"

ENUM(GUIScreenType, None = 0, Main = 1, Settings = 2, Result = 3, Game = 4, Pause = 5, Roulette = 6, Gift = 7,
     Versus = 8, Achievements = 9, MainScrollView = 10, Shop = 11, MainFennelhop = 12)

// A control that fills the view. Its origin is the lower left corner. GUIScreenManager shows it by its type, for which
// a template is registered:
//     static const ScreenTemplate ADDED(GUIScreenType::Result, &ResultScreen::MakeTemplate);
class GUIScreen : public GUIControl
{
public:
    GUIScreenType Type() const { return type; }
    void SetType(GUIScreenType value) { type = value; } // called by the manager

private:
    GUIScreenType type = GUIScreenType::None;

    REFLECT(GUIScreen, type)
};

using ScreenTemplate = TemplateSocket<GUIScreenType>;
using ScreenSample = SampleSocket<GUIScreenType>;
