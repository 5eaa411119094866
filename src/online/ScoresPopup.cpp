#include "online/ScoresPopup.h"

#include "core/Json.h"
#include "online/GameCenterManager.h"
#include "platform/OnlineService.h"
#include "render/FlatBaseSprite.h"
#include "render/FlatTextMesh.h"
#include "render/FlatUIScrollView.h"
#include "ui/GUIPopupManager.h"
#include "ui/InterfaceParts.h"

static const PopupTemplate ADDED(PopupType::Scores, &ScoresPopup::MakeTemplate);
static const PopupSample ADDED(PopupType::Scores, "", [] {
    ScoresPopup::Places places{
        .best = {{1, "a", "Mighty Otter", 214}, {1, "b", "Sleepy Goose", 214}, {3, "c", "Wild Radish", 96}},
        .own = {3, "c", "Wild Radish", 96}};
    auto* popup = GUIPopupManager::Instance()->Show<ScoresPopup>(PopupType::Scores);
    popup->ShowBoard(0, places);
    for (int32_t rank = 4; rank <= 30; rank++)
        places.best.push_back({rank, std::to_string(rank), "Dizzy Noodle", 99 - rank});
    popup->ShowBoard(1, places);
    places.own = {1204, "d", "Grumpy Turnip", 2};
    popup->ShowBoard(2, places);
});

constexpr size_t longestList = 25, seenLines = 5;
constexpr float lineHeight = 56, lineWidth = 260;
constexpr float rankAt = 26, rankWidth = 34, nameAt = 48, nameWidth = 130; // positions: from the line's left end
constexpr float longRankAt = 36, longRankWidth = 46, nameBehindAt = 69, nameBehindWidth = 123; // for ranks from 100 on

SceneObject* ScoresPopup::MakeTemplate()
{
    InterfaceParts ui("ScoresPopup");
    auto* popup = ui.Add<ScoresPopup>();
    InterfaceParts panel =
        ui.PopupPanel(ScreenPlace(136, 108, 864, 424).Tall(26, 161, 587, 814), "ui.popup.scores.header");
    const auto place = [](float left, float uprightLeft, float uprightTop) {
        return ScreenPlace(left, 160, 260, 346).Tall(uprightLeft, uprightTop, 268, 357);
    };
    popup->boards = {AddBoard(panel, place(164, 45, 217), GameCenterManager::LeaderboardWinsID, "ui/symbol-duel",
                              "ui.popup.scores.wins"),
                     AddBoard(panel, place(438, 326, 217), GameCenterManager::LeaderboardApplesID, "ui/symbol-apple",
                              "ui.main.mode.apples"),
                     AddBoard(panel, place(712, 185.5f, 588), GameCenterManager::LeaderboardBirdsID, "ui/symbol-bird",
                              "ui.main.mode.birds")};
    popup->closeButton = panel.CloseButton();
    return ui.Object();
}

ScoresPopup::Board ScoresPopup::AddBoard(InterfaceParts& panel, const ScreenPlace& place, const std::string& name,
                                         std::string_view icon, const std::string& title)
{
    constexpr float top = 216;
    const float left = place.wide.x;
    const Color dim = Color::FromHex(0xb9a9d8);
    InterfaceParts board = panel.Area(place, "Board").Panel(place, "inset");
    board.Picture({left + 36, 190}, icon, 0.8f);
    board.Text({left + 64, 199}, 23, title, {.anchor = TextAnchor::MiddleLeft, .width = 180});

    FlatUIScrollView* view = nullptr;
    InterfaceParts list = board.List({left, top, lineWidth, seenLines * lineHeight}, true, &view);
    Board made{.name = name, .view = view};
    for (size_t index = 0; index <= longestList; index++) // the last line is for a player who isn't among the best
    {
        const float y = top + lineHeight * static_cast<float>(index);
        InterfaceParts line = list.Group({left, y, lineWidth, lineHeight}, "Line");
        FlatSlicedSprite* light = line.Stretched({left + 8, y + 2, 244, 50}, "ui/health-white");
        light->color = Color::FromHex(0x8568d6);
        made.lines.push_back(
            {.whole = line.Object(),
             .light = light->Owner(),
             .rank = line.Text({left + rankAt, y + 35}, 22, "", {.width = rankWidth, .color = dim}),
             .name = line.Text({left + nameAt, y + 35}, 21, "", {.anchor = TextAnchor::MiddleLeft, .width = nameWidth}),
             .value = line.Text({left + 244, y + 35}, 22, "", {.anchor = TextAnchor::MiddleRight, .width = 70})});
    }
    return made;
}

void ScoresPopup::OnEnable()
{
    GUIPopup::OnEnable();
    for (size_t index = 0; index < boards.size(); index++)
    {
        ShowBoard(index, {}); // empty until the service answers
        GameCenterManager::Instance()->Service().Ask(
            "GET", "/scores/" + boards[index].name, {}, [self = Ref(this), index](const OnlineService::Answer& answer) {
                auto places = JsonConvert::DeserializeObject<Places>(answer.body);
                if (!self || !answer.isGood || !places)
                    return;
                const OnlineService::Player& player = GameCenterManager::Instance()->Service().LocalPlayer();
                places->own.id = player.id;
                places->own.name = player.name;
                self->ShowBoard(index, *places);
            });
    }
}

// Fills a short list up with empty rows, and scrolls to the player's own row.
void ScoresPopup::ShowBoard(size_t index, const Places& places)
{
    const auto& [name, view, lines] = boards[index];
    std::vector<Place> shown = places.best;
    shown.resize(std::min(shown.size(), longestList));
    auto own = std::find_if(shown.begin(), shown.end(), [&](const Place& place) { return place.id == places.own.id; });
    if (own == shown.end() && places.own.rank > 0)
        own = shown.insert(own, places.own);
    const auto ownLine = static_cast<size_t>(own - shown.begin());
    const bool hasOwn = own != shown.end();
    while (shown.size() < seenLines)
        shown.push_back({.rank = static_cast<int32_t>(shown.size()) + 1});

    for (size_t line = 0; line < lines.size(); line++)
    {
        lines[line].whole->SetActive(line < shown.size());
        if (line < shown.size())
            lines[line].Show(shown[line], hasOwn && line == ownLine);
    }
    constexpr float step = lineHeight * ScreenPlace::pixelsPerUnit;
    constexpr size_t linesAbove = seenLines / 2;
    const size_t hidden = shown.size() - seenLines;
    const size_t above = hasOwn ? std::min(ownLine - std::min(ownLine, linesAbove), hidden) : 0;
    view->contentLength = step * static_cast<float>(hidden);
    view->SetContentOffsetValue(step * static_cast<float>(above));
}

static void MoveTo(FlatTextMesh* text, float x, float width)
{
    constexpr float unit = ScreenPlace::pixelsPerUnit;
    text->GetTransform()->SetLocalPosition({(x - lineWidth / 2) * unit, text->GetTransform()->LocalPosition().y});
    text->SetMaxTextLength(width * unit);
}

void ScoresPopup::Line::Show(const Place& place, bool isOwn) const
{
    const Color colour = isOwn ? Color::FromHex(0xffe27a) : Color::White();
    const bool isTaken = !place.id.empty();
    light->SetActive(isOwn);
    const bool isLong = place.rank >= 100;
    MoveTo(rank, isLong ? longRankAt : rankAt, isLong ? longRankWidth : rankWidth);
    MoveTo(name, isLong ? nameBehindAt : nameAt, isLong ? nameBehindWidth : nameWidth);
    rank->SetText(std::to_string(place.rank));
    name->SetPlainText(isTaken ? place.name : "-"); // plain text, since the name comes from another device
    name->SetColor(colour);
    value->SetText(isTaken ? std::to_string(place.value) : "");
    value->SetColor(colour);
}
