#include "online/Emojis.h"

#include "engine/Clock.h"
#include "online/MultiplayerManager.h"
#include "ui/InterfaceParts.h"

#include <algorithm>

SceneObject* Emojis::MakeTemplate()
{
    InterfaceParts whole("Emojis");
    auto* emojis = whole.Add<Emojis>();
    InterfaceParts ui = whole.Still();
    emojis->left = AddSpeaker(ui.Group(ScreenPlace(106, 128, 154, 172).Tall(32, 238, 154, 172).Holding(0, 0), "Left"),
                              {152, 300}, "left");
    emojis->right = AddSpeaker(
        ui.Group(ScreenPlace(876, 128, 154, 172).Tall(453, 238, 154, 172).Holding(1, 0), "Right"), {984, 300}, "right");

    constexpr ScreenPlace place = ScreenPlace(17, 549, 64, 63).Tall(17, 1046, 64, 63).Holding(0, 1);
    const Vector2 middle = place.wide.Centre();
    InterfaceParts dock = ui.Group(place, "Dock");
    emojis->dockButton = dock.Button(place, {.colour = PartColour::Violet}); // emojiDockAnimation draws its symbol
    emojis->dockButton->Owner()->SetName("EmojiDock");
    emojis->emojiDockAnimation = dock.Actor(middle, "actors/emoji_dock");

    constexpr float width = 98, height = 78; // of each button; there are no gaps, so that no touch reaches the match
    float x = middle.x + 45;
    InterfaceParts content = dock.Group({x, middle.y - height / 2, 4 * width, height}, "DockContent");
    emojis->dockContent = content.Object();
    for (const EmojiType type : {EmojiType::Hello, EmojiType::Happy, EmojiType::Scared, EmojiType::Bye})
    {
        GUIButton* button = nullptr;
        content.Cell({x, middle.y - height / 2, width, height}, &button);
        button->Owner()->SetName(EnumName(type));
        emojis->choices.push_back({type, button});
        x += width;
    }
    return whole.Object();
}

// Bubble and emoji are both placed at `mouth`, the tip of the bubble's tail.
Emojis::Speaker Emojis::AddSpeaker(InterfaceParts side, Vector2 mouth, const std::string& name)
{
    SkeletonAnimation* bubble = side.Actor(mouth, "actors/bubble_" + name);
    return {bubble, side.Actor(mouth, "actors/emoji_" + name)};
}

void Emojis::OnCreate()
{
    emojiDockAnimation->State().SetAnimation(0, "hidden", true);
    dockContent->SetActive(false);
}

void Emojis::OnEnable()
{
    ListenWhileEnabled(dockButton->OnClick, &Emojis::DockButton_OnClick);
    for (const Choice& choice : choices)
        ListenWhileEnabled(choice.button->OnClickUIItem, &Emojis::EmojiButton_OnClick);
    ListenWhileEnabled(left.emoji->State().OnEvent, &Emojis::LeftEmojiAnimation_OnEvent);
    ListenWhileEnabled(right.emoji->State().OnEvent, &Emojis::RightEmojiAnimation_OnEvent);
    ListenWhileEnabled(MultiplayerManager::OnEmojiReceived, &Emojis::MultiplayerManager_OnEmojiReceived);
}

// ---- The dock ----

void Emojis::DockButton_OnClick()
{
    if (Clock::UnscaledTime() >= dockReadyTime)
        SetIsDockShown(!isDockShown);
}

void Emojis::SetIsDockShown(bool value)
{
    isDockShown = value;
    dockContent->SetActive(value);
    AnimationState& state = emojiDockAnimation->State();
    const TrackEntry* moving = state.SetAnimation(0, value ? "show" : "hide", false);
    dockReadyTime = Clock::UnscaledTime() + moving->endTime;
    state.AddAnimation(0, value ? "shown" : "hidden", true);
}

void Emojis::EmojiButton_OnClick(FlatUIItem* sender)
{
    const auto chosen = std::find_if(choices.begin(), choices.end(),
                                     [sender](const Choice& choice) { return choice.button == sender; });
    ShowBubblesWithEmojiOfType(chosen->type, MultiplayerManager::Instance()->IsMainPlayer());
    SetIsDockShown(false);
    dockReadyTime = Clock::UnscaledTime() + dockInactiveTimeAfterChoosingEmoji;
    MultiplayerManager::Instance()->SendEmojiToOpponent(chosen->type);
}

// ---- The bubbles ----

void Emojis::MultiplayerManager_OnEmojiReceived(EmojiType type)
{
    ShowBubblesWithEmojiOfType(type, !MultiplayerManager::Instance()->IsMainPlayer());
}

void Emojis::ShowBubblesWithEmojiOfType(EmojiType type, bool isLeftBubble)
{
    const Speaker& speaker = isLeftBubble ? left : right;
    speaker.bubble->State().SetAnimation(0, "show", false);
    speaker.bubble->State().AddAnimation(0, "idle", true);
    const std::string_view bye = isLeftBubble ? "bye" : "bye_flipped";
    speaker.emoji->State().SetAnimation(0,
                                        type == EmojiType::Bye     ? bye
                                        : type == EmojiType::Happy ? "happy"
                                        : type == EmojiType::Hello ? "hello"
                                                                   : "scared",
                                        false);
}

static void HideBubble(SkeletonAnimation* bubble, const EventData* event)
{
    if (event->name == "Hide_Bubble")
        bubble->State().SetAnimation(0, "hide", false);
}

void Emojis::LeftEmojiAnimation_OnEvent(int32_t, const EventData* event) { HideBubble(left.bubble, event); }
void Emojis::RightEmojiAnimation_OnEvent(int32_t, const EventData* event) { HideBubble(right.bubble, event); }
