#include "screens/MultiplayerNames.h"

#include "engine/Texture.h"
#include "online/MultiplayerManager.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"

SceneObject* MultiplayerNames::MakeTemplate()
{
    constexpr float longestName = 180;
    InterfaceParts ui("PlayerNames");
    auto* names = ui.Add<MultiplayerNames>();
    InterfaceParts left = ui.Group(ScreenPlace(110, 68, 230, 30).Tall(100, 62, 206, 27).Holding(0, 0), "FirstName");
    names->firstPlayerFlagSprite = left.Picture({130, 83}, "ui/flag-XX");
    names->firstPlayerName = left.Text({157, 91}, 22, "", {.anchor = TextAnchor::MiddleLeft, .width = longestName});
    InterfaceParts right = ui.Group(ScreenPlace(796, 68, 230, 30).Tall(333, 62, 206, 27).Holding(1, 0), "SecondName");
    names->secondPlayerFlagSprite = right.Picture({1006, 83}, "ui/flag-XX");
    names->secondPlayerName = right.Text({979, 91}, 22, "", {.anchor = TextAnchor::MiddleRight, .width = longestName});
    return ui.Object();
}

void MultiplayerNames::ShowFlag(FlatSprite* sprite, const std::string& countryCode)
{
    const std::string atlas = "interface", flag = "ui/flag-" + countryCode;
    sprite->SetSprite(atlas, Atlas::Load(atlas)->Find(flag) ? flag : "ui/flag-XX");
}

void MultiplayerNames::OnFirstFrame()
{
    const LocalPlayerSettings& first = MultiplayerManager::Instance()->LeftPlayerSettings();
    const LocalPlayerSettings& second = MultiplayerManager::Instance()->RightPlayerSettings();
    firstPlayerName->SetPlainText(first.nickname);
    secondPlayerName->SetPlainText(second.nickname);
    ShowFlag(firstPlayerFlagSprite, first.countryCode);
    ShowFlag(secondPlayerFlagSprite, second.countryCode);
}
