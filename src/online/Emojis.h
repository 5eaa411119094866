#pragma once

#include "engine/Skeleton.h"
#include "online/MultiplayerMessages.h"

class FlatUIItem;
class GUIButton;

// Emojis that the two players of an online duel send each other: a dock from which the player chooses one of four, and
// a speech bubble for each player.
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
    Ref<SceneObject> dockContent; // the emoji buttons of the open dock
    std::vector<Choice> choices;
    float dockInactiveTimeAfterChoosingEmoji = 2; // seconds

    bool isDockShown = false;
    double dockReadyTime = 0; // until then dockButton does nothing

    REFLECT(Emojis, left, right, emojiDockAnimation, dockButton, dockContent, choices,
            dockInactiveTimeAfterChoosingEmoji)
};
