#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;

// Somebody whom this player has met online.
struct OnlineOpponent
{
    std::string id, name; // the name may contain any text

    REFLECT(OnlineOpponent, id, name)
};

// Lets the player choose his next opponent: anyone, or one of the last opponents, who is then invited.
class OpponentsPopup : public GUIPopup
{
public:
    static constexpr size_t mostOpponents = 5;

    static SceneObject* MakeTemplate();
    static void Ask(); // without earlier opponents, searches for anyone at once
    static void Remember(const OnlineOpponent& opponent);

    void OnEnable() override;
    void CloseButton_OnClick() override;

private:
    void Row_OnClick(FlatUIItem* sender);

    struct Row
    {
        Ref<GUIButton> button;
        Ref<SceneObject> icon;
        Ref<FlatTextMesh> name;

        REFLECT(Row, button, icon, name)
    };
    std::vector<Row> rows; // template values; the first is for anyone

    REFLECT(OpponentsPopup, rows)
};
