#include "screens/SocialButtons.h"

#include "platform/JSWrapper.h"
#include "ui/GUIButton.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

void SocialButtons::AddTo(InterfaceParts page)
{
    constexpr float left = 21, top = 100, size = 61, step = 71; // below the back button
    auto* social = page.Group(ScreenPlace(left, top, size, 4 * step), "Social").Add<SocialButtons>();
    social->links = PublisherPages::Instance()->SocialLinks();
    for (float y = top; const SubscribeLink& link : social->links)
    {
        const ScreenPlace place = ScreenPlace(left, y, size, size).Tall(left, y, size, size).Holding(0, 0);
        GUIButton* button = page.Button(place, {.colour = PartColour::Violet, .icon = link.Picture()});
        button->Owner()->SetName(EnumName(link.type));
        social->buttons.emplace_back(button);
        y += step;
    }
}

void SocialButtons::OnEnable()
{
    for (const Ref<GUIButton>& button : buttons)
        ListenWhileEnabled(button->OnClickUIItem, &SocialButtons::Button_OnClick);
}

void SocialButtons::Button_OnClick(FlatUIItem* sender)
{
    const auto pressed = std::find(buttons.begin(), buttons.end(), sender);
    JSWrapper::inst()->OpenURL(links[static_cast<size_t>(pressed - buttons.begin())].id);
}
