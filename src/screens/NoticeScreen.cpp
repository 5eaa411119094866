#include "screens/NoticeScreen.h"

#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/Template.h"
#include "screens/Banner.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

void NoticeScreen::OnEnable()
{
    if (!banner)
        banner = Instantiate(Banner::MakeTemplate(), GetTransform())->Get<Banner>();
    Screen::OnResized += {this, &NoticeScreen::Arrange};
    Arrange();
    const auto [words, ribbonColour] = GetNotice();
    banner->Show(words, ribbonColour, 0);
}

void NoticeScreen::OnDisable() { Screen::OnResized -= {this, &NoticeScreen::Arrange}; }

void NoticeScreen::Arrange()
{
    const Vector2 size = InterfaceParts::ScreenSize();
    banner->GetTransform()->SetLocalPosition({size.x / 2, size.y * 0.8f});
}

void NoticeScreen::OnFrame()
{
    const auto touches = Input::Touches();
    if (std::any_of(touches.begin(), touches.end(),
                    [](const Touch& touch) { return touch.phase == TouchPhase::Began; }))
        Dismiss();
}
