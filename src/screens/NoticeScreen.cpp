#include "screens/NoticeScreen.h"

#include "engine/Input.h"
#include "engine/Template.h"
#include "screens/Banner.h"

#include <algorithm>

void NoticeScreen::OnEnable()
{
    if (!banner)
        banner = Instantiate(Banner::MakeTemplate(), GetTransform())->Get<Banner>();
    const auto [words, ribbonColour] = GetNotice();
    banner->Show(words, ribbonColour, 0);
}

void NoticeScreen::Arrange(Vector2 size) { banner->GetTransform()->SetLocalPosition({size.x / 2, size.y * 0.8f}); }

void NoticeScreen::OnFrame()
{
    const auto touches = Input::Touches();
    if (std::any_of(touches.begin(), touches.end(),
                    [](const Touch& touch) { return touch.phase == TouchPhase::Began; }))
        Dismiss();
}
