#pragma once

#include "engine/Component.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;
struct LocalPlayerSettings;

// The names and flags of both players of an online match.
class MultiplayerNames : public Component
{
public:
    static SceneObject* MakeTemplate();
    // Shows a globe if there is no flag for the country.
    static void ShowFlag(FlatSprite* sprite, const std::string& countryCode);

    void OnFirstFrame() override;

private:
    // Template values
    Ref<FlatSprite> firstPlayerFlagSprite, secondPlayerFlagSprite;
    Ref<FlatTextMesh> firstPlayerName, secondPlayerName;

    REFLECT(MultiplayerNames, firstPlayerFlagSprite, secondPlayerFlagSprite, firstPlayerName, secondPlayerName)
};
