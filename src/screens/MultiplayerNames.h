#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;
struct LocalPlayerSettings;

// Who plays online, in place of the fighters' names. The left one is the main player.
class MultiplayerNames : public Component
{
public:
    static SceneObject* MakeTemplate();
    static void ShowFlag(FlatSprite* sprite, const std::string& countryCode); // the world's for a country without one

    void OnFirstFrame() override;

private:
    // Template values
    Ref<FlatSprite> firstPlayerFlagSprite, secondPlayerFlagSprite;
    Ref<FlatTextMesh> firstPlayerName, secondPlayerName;

    REFLECT(MultiplayerNames, firstPlayerFlagSprite, secondPlayerFlagSprite, firstPlayerName, secondPlayerName)
};
