#pragma once

#include "ui/GUIControl.h"

class Banner;

// A line across the view that a tap anywhere dismisses.
class NoticeScreen : public GUIControl
{
public:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;
    void BackButtonPressed() override { Dismiss(); }

protected:
    struct Notice
    {
        std::string_view words, ribbonColour;
    };
    virtual Notice GetNotice() const = 0;
    virtual void Dismiss() = 0;

private:
    void Arrange();

    Ref<Banner> banner;

    REFLECT(NoticeScreen)
};
