#pragma once

#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "ui/GUIButton.h"
#include "ui/ScreenAnchor.h"

#include <memory>
#include <string>
#include <string_view>

class ColorQuad;
class FlatProgressBar;
class FlatSlicedSprite;
class FlatUIScrollView;
class GUIRibbon;
class GUIReward;
class ProgressBar;
class SkeletonAnimation;
class Sprite;

struct ButtonLook
{
    std::string text = ""; // or its key
    PartColour colour = PartColour::Blue;
    std::string_view icon = ""; // a region, "ui/symbol-video"
    float textSize = 0;         // units; 0: as large as suits the button
};

struct TextLook
{
    TextAnchor anchor = TextAnchor::MiddleCenter; // the given place is always on the base line
    float width = 0;                              // units; longer lines are shrunk. 0: no limit
    Color color = Color::White();
    bool isPlain = false; // running text, without the fat outline
};

// Builds screens and popups as one reads their pictures: from the back to the front, each part at its place on the
// screen. Whatever is added later lies in front. What a part holds is added to what the call returned, at places on the
// screen all the same:
//
//     InterfaceParts ui("RatePopup");
//     auto* popup = ui.Add<RatePopup>();
//     InterfaceParts panel = ui.PopupPanel({316, 128, 504, 382}, "rate_descr");
//     panel.Text({568, 333}, 21, "rate_invite", {.isPlain = true});
//     popup->buttonRateIt = panel.Button({575, 411, 215, 69}, {.text = "rate_ok", .colour = PartColour::Green});
//
// They also come and go as they should: one after the other from their sides, buttons with a jump.
//
// Behind this, a unit is 1.151 pixels of the interface (a view 736 high), in which objects are placed and measured.
class InterfaceParts
{
public:
    explicit InterfaceParts(std::string_view name); // a screen's template
    // Goes on within something that is there, in front of it. Its parts are placed from its middle.
    explicit InterfaceParts(SceneObject* parent);

    SceneObject* Object() const { return parent; }
    template <class T>
    T* Add() // to the whole
    {
        return parent->Add<T>();
    }

    // ---- What holds other parts ----
    // A page of the whole, to be shown and hidden alone. Its parts are anchored in the view too.
    InterfaceParts Page(std::string_view name);
    InterfaceParts Group(const ScreenPlace& place, std::string_view name = "Group");
    InterfaceParts Still() const; // the same, but what is added through it doesn't come in by itself
    // Covers the view, whose middle is 568, 319.5 for its parts. In an upright one it may lie on its side.
    InterfaceParts Backdrop(std::string_view name, bool isTurnedUpright = false);
    // "panel", "inset", "stage", "card", "card-light", "card-amber", "card-dark", "bubble" or "plaque". Touches on it
    // don't reach what lies behind.
    InterfaceParts Panel(const ScreenPlace& place, std::string_view look = "panel");
    // A popup's whole frame: the shade over what lies below, which takes its touches, and a panel with turning rays and
    // a title. Add the popup's class first. With a place for upright views it has another shape there, and its areas
    // move.
    InterfaceParts PopupPanel(const ScreenPlace& place, const std::string& title,
                              PartColour colour = PartColour::Amber);
    // What stays together on such a panel; its own parts come in one by one.
    InterfaceParts Area(const ScreenPlace& place, std::string_view name = "Area");
    // The small popup of all notices and questions: an emblem, a few words, and room for one button or two. Without
    // any it is lower.
    InterfaceParts Notice(const std::string& title, std::string_view emblem, const std::string& text,
                          PartColour colour = PartColour::Amber, bool hasButtons = true);
    static constexpr ScreenPlace noticeLeft{346, 411, 215, 69}, noticeRight{575, 411, 215, 69},
        noticeMiddle{446, 411, 243, 69};
    GUIButton* NoticeButton(const ScreenPlace& place, const std::string& text, PartColour colour = PartColour::Green,
                            std::string_view icon = "");

    // Its parts scroll along the axis and are seen only within it. `view` says how far, and where it stands.
    InterfaceParts List(const ScreenPlace& place, bool isVertical, FlatUIScrollView** view = nullptr);
    // A row or a card that is touched as a whole.
    InterfaceParts Cell(const ScreenPlace& place, GUIButton** button, std::string_view look = "");

    // ---- What is touched ----
    GUIButton* Button(const ScreenPlace& place, const ButtonLook& look);
    // A picture that covers the button, as the menu's modes have. Words on it are added to what it returns.
    InterfaceParts PictureButton(const ScreenPlace& place, std::string_view region, PartColour colour,
                                 GUIButton** button = nullptr);
    GUIButton* BackButton(); // upper left
    GUIButton* CloseButton(); // on the upper right corner of this panel

    // ---- What is read ----
    FlatTextMesh* Text(Vector2 baseline, float size, const std::string& textOrKey, const TextLook& look = {});
    FlatTextMesh* Title(const std::string& textOrKey); // beside the back button
    // A title on a ribbon, its middle at this place; on a panel, without one, on the upper edge.
    GUIRibbon* Ribbon(Vector2 middle, const std::string& textOrKey, PartColour colour = PartColour::Amber);
    GUIRibbon* Ribbon(const std::string& textOrKey, PartColour colour = PartColour::Amber);
    void Unroll(GUIRibbon* ribbon, float delay); // when the screen is shown; seconds
    // A dark pill with a picture on its left end. The button may lead to the shop, which a plus says.
    FlatTextMesh* Counter(const ScreenPlace& place, std::string_view icon, GUIButton** button = nullptr);
    FlatTextMesh* Coins(GUIButton** shop = nullptr); // upper right
    FlatTextMesh* Gems(GUIButton** shop = nullptr);
    FlatTextMesh* TimeLeft(const ScreenPlace& place);
    FlatTextMesh* Badge(Vector2 middle, const std::string& text = "!"); // red, and beats now and then
    ProgressBar* Bar(const ScreenPlace& place, std::string_view colour = "green"); // "amber", "red", "white"

    // ---- What is seen ----
    FlatSprite* Picture(Vector2 place, std::string_view region, float scale = 1); // of any atlas, at its pivot
    FlatProgressBar* Sector(Vector2 place, std::string_view region, float scale); // swept clockwise from the top
    FlatSlicedSprite* Stretched(const ScreenPlace& place, std::string_view region);
    ColorQuad* Plain(const ScreenPlace& place, const Color& color); // a rectangle
    void Rays(Vector2 middle, float radius, const Color& color, float turnSpeed = 12); // turning
    void Halo(Vector2 middle, float radius); // two pale discs behind a fighter or a reward
    // What one gets: a heap in the halo, and under it how much.
    GUIReward* Reward(Vector2 middle, float scale = 1);
    // A pedestal whose middle is where the feet stand. Figures go into the object that it returns.
    SceneObject* Pedestal(Vector2 feet, float scale = 1, PartColour colour = PartColour::Violet);
    // Somebody with a skeleton of its own, "actors/mystery_box", who moves in a pause too. It stands on this point.
    SkeletonAnimation* Actor(Vector2 feet, const std::string& skin, float scale = 1);
    void LeaveRoom(int32_t renderers); // in the order of drawing, for what comes later
    void Background(const Color& color = Color::FromHex(0x6a3fc4), bool hasRays = true); // and dots
    void NightBackground(); // the city's roofs
    ColorQuad* Shade(const Color& color); // over the whole view
    void BlockTouches(); // on a popup: nothing below it can be touched

    // Interface pixels of the view, whose height is 736 except in upright windows.
    static Vector2 ScreenSize();
    // The atlas that holds a region: "treasures" for "treasure/key", "portraits/31" for "portrait/31".
    static std::string AtlasOf(std::string_view region);

private:
    InterfaceParts(const InterfaceParts& outer, SceneObject* parent, const ScreenPlace& place);

    enum class Entrance
    {
        None, // with what holds it
        Slide, // from its side of the view, or from above; on a popup from a little below
        Pop
    };
    static SceneObject* NewChild(std::string_view name, SceneObject* parent);
    SceneObject* NewObject(std::string_view name, const ScreenPlace& place, Entrance entrance = Entrance::Slide);
    SceneObject* NewCover(std::string_view name); // as large as the view, whatever its shape
    void AddEntrance(SceneObject* part, const ScreenPlace& place, Entrance entrance);
    GUIButton* NewButton(std::string_view name, const ScreenPlace& place, PartColour colour,
                         Entrance entrance = Entrance::Pop);
    template <class T>
    T* NewDrawn(SceneObject* object) // in front of all before
    {
        T* drawn = object->Add<T>();
        drawn->sortingLayer = SortingLayer::GUI_elements;
        drawn->sortingOrder = count->nextOrder++;
        return drawn;
    }
    FlatSprite* NewPicture(std::string_view name, SceneObject* under, std::string_view region, Vector2 place = {});
    ColorQuad* NewQuad(SceneObject* object, Vector2 size, const Color& color);
    FlatSlicedSprite* NewFrame(SceneObject* object, std::string_view region, Vector2 size);
    FlatTextMesh* NewText(SceneObject* object, float size, const std::string& textOrKey, const TextLook& look);
    void Spectators(const Color& light);
    void AddCollider(SceneObject* object, Vector2 size);

    static constexpr float unit = ScreenPlace::pixelsPerUnit;
    static constexpr ScreenPlace wholeView{0, 0, 1136, 639};

    SceneObject* parent;
    bool isWhole = false; // parts are anchored in the view
    bool entersOneByOne = false; // its parts do
    Rect area; // of the parent, in pixels of the whole screen, y down
    struct Count
    {
        int32_t nextOrder = 0; // in front of all before
        int32_t entering = 0;
    };
    std::shared_ptr<Count> count; // of the whole screen
};
