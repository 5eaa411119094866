/*
 * Builds the news button and keeps it in step with the news board. AddTo() creates the objects and
 * fills in the references that the other methods use. After that, each OnNewsChanged event makes
 * the button read the count and the availability again, and a click opens the board.
 */
#include "platform/publisher/NotificationButton.h"

#include "platform/publisher/PublisherPages.h"
#include "platform/publisher/TanglewickNewsfeed.h"
#include "render/FlatTextMesh.h"
#include "ui/InterfaceParts.h"

void NotificationButton::AddTo(InterfaceParts page)
{
    // Below the buttons for the publisher's pages on social networks
    const float top = 101 + 71 * static_cast<float>(PublisherPages::Instance()->SocialLinks().size());
    // The place depends on the number of links: with four, top is 101 + 71 * 4 = 385, and with
    // none it is 101. The upright layout uses the same numbers.
    const ScreenPlace place = ScreenPlace(20, top, 64, 61).Tall(20, top, 64, 61).Holding(0, 0);
    const Vector2 corner{80, top + 5};
    InterfaceParts whole = page.Group(place, "News");
    // The component sits on the outer group, while show() switches only the inner cell. A hidden
    // button therefore stays enabled and still hears when messages arrive.
    auto* news = whole.Add<NotificationButton>();
    InterfaceParts cell = whole.Group(place, "Cell");
    news->buttonCellObj = cell.Object();
    news->buttonItem = cell.Button(place, {.icon = "ui/symbol-news"});
    InterfaceParts bubble = cell.Group(ScreenPlace::Point(corner.x, corner.y), "Bubble");
    news->bubbleSprite = bubble.Object();
    news->counterLabel = bubble.Badge(corner);
}

void NotificationButton::OnEnable()
{
    ListenWhileEnabled(TanglewickNewsfeed::OnNewsChanged, &NotificationButton::TanglewickNewsfeed_OnNewsChanged);
    ListenWhileEnabled(buttonItem->OnClick, &NotificationButton::NotificationButton_OnClick);
    // Events that came while the button was disabled were missed, so it reads the present state at
    // once.
    TanglewickNewsfeed_OnNewsChanged();
}

void NotificationButton::TanglewickNewsfeed_OnNewsChanged()
{
    const TanglewickNewsfeed* news = TanglewickNewsfeed::Instance();
    setUnreadMessagesCounter(news->NrOfMessagesAvailable());
    show(news->MessagesAvailability());
}

void NotificationButton::show(bool isShown) { buttonCellObj->SetActive(isShown); }

void NotificationButton::setUnreadMessagesCounter(uint32_t counter)
{
    counterLabel->SetText(std::to_string(counter));
    // At zero only the bubble disappears; the button itself depends on the availability.
    bubbleSprite->SetActive(counter > 0);
}

void NotificationButton::NotificationButton_OnClick() { TanglewickNewsfeed::Instance()->ShowBoard(); }
