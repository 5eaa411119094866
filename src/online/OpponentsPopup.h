#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class GUIButton;

// Somebody whom this player has met online.
struct OnlineOpponent
{
    std::string id, name; // the name may be anything

    REFLECT(OnlineOpponent, id, name)
};

// Against whom? Anyone, or one of the last opponents, who is then invited.
class OpponentsPopup : public GUIPopup
{
public:
    static constexpr size_t mostOpponents = 5;

    static SceneObject* MakeTemplate();
    static void Ask(); // who hasn't met anybody yet plays against anyone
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
