#include "meta_ui/LeavingTournamentOnResultScreenPopup.h"

#include "core/LocalisationManager.h"
#include "meta_ui/MiniBankPopup.h"
#include "meta_ui/ShownFighter.h"
#include "platform/AdvertisingManager.h"
#include "progression/ProposalManager.h"
#include "progression/TournamentManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::LeavingTournamentOnResultPopup,
                                 &LeavingTournamentOnResultScreenPopup::MakeTemplate);

SceneObject* LeavingTournamentOnResultScreenPopup::MakeTemplate()
{
    InterfaceParts ui("LeavingTournamentOnResultScreenPopup");
    auto* popup = ui.Add<LeavingTournamentOnResultScreenPopup>();
    InterfaceParts whole = ui.PopupPanel(ScreenPlace(221, 123, 695, 426).Tall(40, 148, 560, 840),
                                         "ui.popup.tournament.leave.header", PartColour::Red);
    InterfaceParts stage = whole.Area(ScreenPlace(243, 145, 300, 390).Tall(155, 185, 330, 429));
    popup->fighter = ShownFighter::AddTo(stage, {393, 469}, 1.07f);
    InterfaceParts panel = whole.Area(ScreenPlace(542, 200, 344, 300).Tall(113, 612, 413, 360));
    panel.Text({714, 234}, 21, "ui.popup.tournament.leave.text", {.width = 320, .isPlain = true});
    constexpr ScreenPlace keepPlace{565, 296, 297, 84};
    popup->saveForVideoButton = panel.Button(keepPlace, {.text = "ui.popup.tournament.leave.keep",
                                                         .colour = PartColour::Amber,
                                                         .icon = "ui/symbol-video",
                                                         .textSize = 37});
    popup->saveForGemsButton = panel.Button(keepPlace, {.text = "ui.main.tournament_mode.save.for.gems.label",
                                                        .colour = PartColour::Amber,
                                                        .icon = "ui/gem",
                                                        .textSize = 37});
    popup->leaveButton = panel.Button({565, 407, 297, 84}, {.text = "ui.button.leave", .textSize = 37});
    popup->closeButton = whole.CloseButton();
    return ui.Object();
}

void LeavingTournamentOnResultScreenPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(leaveButton->OnClick, &LeavingTournamentOnResultScreenPopup::Leave);
    ListenWhileEnabled(saveForVideoButton->OnClick, &LeavingTournamentOnResultScreenPopup::SaveForVideo);
    ListenWhileEnabled(saveForGemsButton->OnClick, &LeavingTournamentOnResultScreenPopup::SaveForGems);
    const bool isVideoAvailable = AdvertisingManager::Instance()->IsRewardVideoAvailable();
    saveForVideoButton->Owner()->SetActive(isVideoAvailable);
    saveForGemsButton->Owner()->SetActive(!isVideoAvailable);
    saveForGemsButton->SetText(LocalisationManager::GetTextByKey("ui.main.tournament_mode.save.for.gems.label") +
                               std::to_string(ProposalManager::Instance()->GemsForSaveTournamentPrice()));
    fighter->Show(TournamentManager::Instance()->PlayerCharacter());
}

void LeavingTournamentOnResultScreenPopup::Leave()
{
    savingState = SavingState::ExitWithoutSave;
    Hide();
}

// After buying gems in the bank, the player has to press the button again.
void LeavingTournamentOnResultScreenPopup::SaveForGems()
{
    if (!TournamentManager::Instance()->KeepTournamentForGems())
    {
        MiniBankPopup::Open(ProposalManager::Instance()->GemsForSaveTournamentPrice(), false);
        return;
    }
    savingState = SavingState::ExitWithSave;
    Hide();
}

void LeavingTournamentOnResultScreenPopup::SaveForVideo()
{
    ProposalManager::Instance()->ShowVideoForSaveTournametResult([self = Ref(this)](bool isWatched) {
        if (isWatched)
            TournamentManager::Instance()->KeepTournament();
        if (!self || !isWatched)
            return;
        self->savingState = SavingState::ExitWithSave;
        self->Hide();
    });
}
