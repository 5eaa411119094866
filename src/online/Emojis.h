#pragma once

#include "engine/Skeleton.h"
#include "online/MultiplayerMessages.h"

class FlatUIItem;
class GUIButton;

// What the two players of an online duel have to say to each other: a dock with four emojis, and a bubble for each of
// the players. The left one is the main player's.
class Emojis : public Component
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;

    void ShowBubblesWithEmojiOfType(EmojiType type, bool isLeftBubble);

private:
    struct Choice
    {
        EmojiType type{};
        Ref<GUIButton> button;

        REFLECT(Choice, type, button)
    };
    struct Speaker
    {
        Ref<SkeletonAnimation> bubble, emoji;

        REFLECT(Speaker, bubble, emoji)
    };
    static Speaker AddSpeaker(class InterfaceParts side, Vector2 mouth, const std::string& name);
    void DockButton_OnClick();
    void EmojiButton_OnClick(FlatUIItem* sender);
    void MultiplayerManager_OnEmojiReceived(EmojiType type);
    void LeftEmojiAnimation_OnEvent(int32_t track, const EventData* event);
    void RightEmojiAnimation_OnEvent(int32_t track, const EventData* event);
    void SetIsDockShown(bool value);

    // Template values
    Speaker left, right;
    Ref<SkeletonAnimation> emojiDockAnimation;
    Ref<GUIButton> dockButton;
    Ref<SceneObject> dockContent; // what is touched in the open dock
    std::vector<Choice> choices;
    float dockInactiveTimeAfterChoosingEmoji = 2; // seconds

    bool isDockShown = false;
    double dockReadyTime = 0; // until then its button does nothing

    REFLECT(Emojis, left, right, emojiDockAnimation, dockButton, dockContent, choices,
            dockInactiveTimeAfterChoosingEmoji)
};
