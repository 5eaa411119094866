#pragma once

#include "ui/GUIPopup.h"

class FlatTextMesh;
class FlatUIScrollView;
struct ScreenPlace;

// Shows the best players of each leaderboard, and this player's own place.
class ScoresPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;

    // One player's place on a leaderboard, as the service sends it
    struct Place
    {
        int32_t rank = 0; // from 1; 0: none
        std::string id, name;
        int32_t value = 0;

        REFLECT(Place, rank, id, name, value)
    };
    struct Places
    {
        std::vector<Place> best;
        Place own;

        REFLECT(Places, best, own)
    };
    void ShowBoard(size_t index, const Places& places);

private:
    struct Line
    {
        Ref<SceneObject> whole, light;
        Ref<FlatTextMesh> rank, name, value;

        void Show(const Place& place, bool isOwn) const;

        REFLECT(Line, whole, light, rank, name, value)
    };
    struct Board
    {
        std::string name; // as the service calls it
        Ref<FlatUIScrollView> view;
        std::vector<Line> lines;

        REFLECT(Board, name, view, lines)
    };
    static Board AddBoard(class InterfaceParts& panel, const ScreenPlace& place, const std::string& name,
                          std::string_view icon, const std::string& title);

    std::vector<Board> boards;

    REFLECT(ScoresPopup, boards)
};
