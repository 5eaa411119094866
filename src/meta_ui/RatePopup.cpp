#include "meta_ui/RatePopup.h"

#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Rate, &RatePopup::MakeTemplate);

SceneObject* RatePopup::MakeTemplate()
{
    InterfaceParts ui("RatePopup");
    auto* popup = ui.Add<RatePopup>();
    InterfaceParts panel = ui.Notice("rate_descr", "", "rate_invite");
    for (const auto& [place, size] : {std::pair{Vector2{442, 253}, 0.8f},
                                      {{506, 246}, 0.8f},
                                      {{630, 246}, 0.8f},
                                      {{694, 253}, 0.8f},
                                      {{568, 236}, 1.0f}})
        panel.Picture(place, "ui/star", size);
    popup->buttonNoThanks = panel.NoticeButton(InterfaceParts::noticeLeft, "rate_later", PartColour::Blue);
    popup->buttonRateIt = panel.NoticeButton(InterfaceParts::noticeRight, "rate_ok");
    return ui.Object();
}

void RatePopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(buttonNoThanks->OnClick, &RatePopup::CloseButton_OnClick);
    ListenWhileEnabled(buttonRateIt->OnClick, &RatePopup::RateIt);
}

void RatePopup::RateIt()
{
    if (rateDelegate)
        rateDelegate();
    Hide();
}
