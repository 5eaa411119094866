#pragma once

#include "ui/GUIScreen.h"

class Banner;

// A line across the view that a tap anywhere dismisses.
class NoticeScreen : public GUIScreen
{
public:
    void OnEnable() override;
    void OnFrame() override;
    void Arrange(Vector2 viewSize) override;
    void BackButtonPressed() override { Dismiss(); }

protected:
    struct Notice
    {
        std::string_view words, ribbonColour;
    };
    virtual Notice GetNotice() const = 0;
    virtual void Dismiss() = 0;

private:
    Ref<Banner> banner;

    REFLECT(NoticeScreen)
};
