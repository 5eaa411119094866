#include "session/LaunchNotice.h"

#include "core/AsyncOperationExtension.h"
#include "core/LocalisationManager.h"
#include "engine/Template.h"
#include "progression/StatisticsManager.h"
#include "render/FlatUIManager.h"
#include "ui/InterfaceParts.h"

// The game's managers don't exist yet, so the notice creates managers of its own for touches and texts.
void LaunchNotice::Show(Transform* firstPicture, Action<> onTryAgain)
{
    auto* notice = SceneObject::Create("LaunchNotice", firstPicture)->Add<LaunchNotice>();
    notice->onTryAgain = std::move(onTryAgain);
    notice->Owner()->Add<LocalisationManager>()->ChangeLanguage(StatisticsManager::CurrentLanguage());
    notice->Owner()->Add<FlatUIManager>();

    InterfaceParts ui("Words");
    ui.LeaveRoom(100); // so that the notice is drawn over the first picture
    InterfaceParts panel = ui.Panel({316, 184, 504, 326});
    panel.Halo({568, 283}, 60);
    panel.Picture({568, 283}, "popup/offline", 0.8f);
    panel.Text({568, 380}, 22, "ui.start.missing.text", {.width = 450, .isPlain = true});
    GUIButton* button = panel.NoticeButton({446, 421, 243, 69}, "ui.button.again");
    button->soundType = UISoundType::None;
    panel.Ribbon({568, 184}, "ui.start.missing.header");
    InstantiateOnce(ui.Object(), notice->GetTransform())->GetInChildren<GUIButton>()->OnClick +=
        {notice, &LaunchNotice::Button_OnClick};
}

void LaunchNotice::Button_OnClick()
{
    Owner()->Destroy();
    AsyncOperationExtension::StartCoroutine([] { return true; }, std::move(onTryAgain));
}
