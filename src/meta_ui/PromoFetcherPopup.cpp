#include "meta_ui/PromoFetcherPopup.h"

#include "platform/JSWrapper.h"
#include "platform/telemetry/EventsNames.h"
#include "progression/StatisticsManager.h"
#include "render/FlatTextMesh.h"
#include "ui/GUIPopupManager.h"
#include "ui/GUIRibbon.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::PromoFetcherPopup, &PromoFetcherPopup::MakeTemplate);

template <NxPromoType Type>
static void ShowSample()
{
    NxPromoFetcher::activeUnit = {"https://overarm.example/post", Type};
    GUIPopupManager::Instance()->ShowPopup(PopupType::PromoFetcherPopup);
}

static const PopupSample ADDED[] = {{PopupType::PromoFetcherPopup, "like", &ShowSample<NxPromoType::Like>},
                                    {PopupType::PromoFetcherPopup, "comment", &ShowSample<NxPromoType::Comment>}};

SceneObject* PromoFetcherPopup::MakeTemplate()
{
    constexpr Color rewardColour = Color::FromHex(0xffe27a);
    InterfaceParts ui("PromoFetcherPopup");
    auto* popup = ui.Add<PromoFetcherPopup>();
    InterfaceParts panel = ui.PopupPanel({316, 128, 504, 382}, "", PartColour::Red);
    popup->fetcherHeader = panel.Object()->GetInChildren<GUIRibbon>(true);
    popup->fetcherTopLabel = panel.Text({568, 215}, 21, "", {.width = 450, .isPlain = true});
    panel.Panel({386, 255, 364, 76}, "inset");
    panel.Picture({440, 293}, "ui/coin");
    popup->coinsLabel = panel.Text({470, 304}, 32, "", {.anchor = TextAnchor::MiddleLeft, .color = rewardColour});
    panel.Picture({620, 293}, "ui/gem");
    popup->gemsLabel = panel.Text({650, 304}, 32, "", {.anchor = TextAnchor::MiddleLeft, .color = rewardColour});
    popup->fetcherBottomLabel = panel.Text({568, 370}, 21, "", {.width = 450, .isPlain = true});
    popup->fetcherButton = panel.NoticeButton(InterfaceParts::noticeMiddle, "ui.popup.promofetcher.like.button",
                                              PartColour::Green, "ui/symbol-thumb");
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

void PromoFetcherPopup::OnEnable()
{
    GUIPopup::OnEnable();
    ListenWhileEnabled(fetcherButton->OnClick, &PromoFetcherPopup::FetcherButton_OnClick);

    promotion = NxPromoFetcher::PromoFetcherActiveUnit();
    constexpr Color purple = Color::FromHex(0xd9b8ff);
    const bool isLike = promotion.promoType == NxPromoType::Like;
    const std::string texts = std::string("ui.popup.promofetcher.") + (isLike ? "like." : "comment.");
    for (FlatTextMesh* label : {fetcherTopLabel.Get(), fetcherBottomLabel.Get()})
        label->SetColor(isLike ? Color::White() : purple);
    fetcherButton->SetIcon(isLike ? "ui/symbol-thumb" : "ui/symbol-speech");
    fetcherHeader->label->SetText(texts + "header");
    fetcherTopLabel->SetText(texts + "top.label");
    fetcherBottomLabel->SetText(texts + "bottom.label");
    fetcherButton->SetText(texts + "button");
    coinsLabel->SetText("+ " + std::to_string(coinsReward));
    gemsLabel->SetText("+ " + std::to_string(gemsReward));
}

void PromoFetcherPopup::FetcherButton_OnClick()
{
    StatisticsManager::Instance()->AddCoins(coinsReward, true);
    StatisticsManager::Instance()->AddGems(gemsReward);
    if (!promotion.promoURL.empty())
    {
        NxPromoFetcher::visitActiveUnit(NxPromoVisitType::Opened);
        StatisticsManager::Instance()->SendEvent(std::string(
            promotion.promoType == NxPromoType::Like ? EventsNames::LIKE_POST_GET : EventsNames::COMMENT_POST_GET));
        JSWrapper::inst()->OpenURL(promotion.promoURL);
    }
    Hide();
}

void PromoFetcherPopup::CloseButton_OnClick()
{
    NxPromoFetcher::visitActiveUnit(NxPromoVisitType::Skipped);
    StatisticsManager::Instance()->SendEvent(std::string(
        promotion.promoType == NxPromoType::Like ? EventsNames::LIKE_POST_DECL : EventsNames::COMMENT_POST_DECL));
    GUIPopup::CloseButton_OnClick();
}
