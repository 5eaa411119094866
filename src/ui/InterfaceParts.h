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
    std::string text = ""; // or the key of a translated text
    PartColour colour = PartColour::Blue;
    std::string_view icon = ""; // an atlas region, such as "ui/symbol-video"
    float textSize = 0;         // units; 0: half the button's height
};

struct TextLook
{
    TextAnchor anchor = TextAnchor::MiddleCenter; // MiddleLeft, MiddleCenter or MiddleRight
    float width = 0;                              // units; a longer text is shrunk to it. 0: no limit
    Color color = Color::White();
    bool isPlain = false; // the font for longer texts, without the thick outline
};

// Builds the templates of screens and popups. Parts that are added later lie in front. A call that adds a container,
// such as a panel, returns another InterfaceParts for the parts inside it. Places are relative to the screen, not to
// the container:
//
//     InterfaceParts ui("RatePopup");
//     auto* popup = ui.Add<RatePopup>();
//     InterfaceParts panel = ui.PopupPanel({316, 128, 504, 382}, "rate_descr");
//     panel.Text({568, 333}, 21, "rate_invite", {.isPlain = true});
//     popup->buttonRateIt = panel.Button({575, 411, 215, 69}, {.text = "rate_ok", .colour = PartColour::Green});
//
// When a screen is shown, its parts enter one after the other: buttons pop up, other parts slide in. On a popup,
// buttons slide in, too.
//
// Places are given in units (see ScreenPlace), but transforms use interface pixels: a unit is 1.151 pixels, and a wide
// view is 736 pixels high.
class InterfaceParts
{
public:
    explicit InterfaceParts(std::string_view name); // creates a template with this name
    // Adds parts to an existing object, in front of those that it has. Places are relative to the object's origin.
    explicit InterfaceParts(SceneObject* parent);

    SceneObject* Object() const { return parent; }
    template <class T>
    T* Add()
    {
        return parent->Add<T>();
    }

    // ---- Containers ----
    // A page of the screen, which can be shown and hidden separately.
    InterfaceParts Page(std::string_view name);
    InterfaceParts Group(const ScreenPlace& place, std::string_view name = "Group");
    InterfaceParts Still() const; // the same container, but parts added through it have no entrance animation
    // A container that covers the whole view. Its middle is the place 568, 319.5. With isTurnedUpright, it is turned by
    // 90 degrees in upright views.
    InterfaceParts Backdrop(std::string_view name, bool isTurnedUpright = false);
    // The look is a frame's picture: "panel", "inset", "stage", "card", "card-light", "bubble", "pill" and so on.
    // Touches don't reach the parts behind the panel.
    InterfaceParts Panel(const ScreenPlace& place, std::string_view look = "panel");
    // A popup's panel with a title, over a shade that darkens the screen and blocks its touches. Add the popup's
    // component first. With ScreenPlace::Tall, the panel and each Area() on it can have another place in upright views.
    InterfaceParts PopupPanel(const ScreenPlace& place, const std::string& title,
                              PartColour colour = PartColour::Amber);
    // A container on such a panel. Its parts stay together when the panel changes its shape.
    InterfaceParts Area(const ScreenPlace& place, std::string_view name = "Area");
    // A PopupPanel() with an emblem, a short text, and room for one or two buttons. Without buttons it is smaller.
    InterfaceParts Notice(const std::string& title, std::string_view emblem, const std::string& text,
                          PartColour colour = PartColour::Amber, bool hasButtons = true);
    static constexpr ScreenPlace noticeLeft{346, 411, 215, 69}, noticeRight{575, 411, 215, 69},
        noticeMiddle{446, 411, 243, 69};
    GUIButton* NoticeButton(const ScreenPlace& place, const std::string& text, PartColour colour = PartColour::Green,
                            std::string_view icon = "");

    // A list whose parts scroll and are visible only inside its place. `view` receives the scroll view, in which the
    // caller sets how far the list can scroll.
    InterfaceParts List(const ScreenPlace& place, bool isVertical, FlatUIScrollView** view = nullptr);
    // A row or a card that is one large button.
    InterfaceParts Cell(const ScreenPlace& place, GUIButton** button, std::string_view look = "");

    // ---- Buttons ----
    GUIButton* Button(const ScreenPlace& place, const ButtonLook& look);
    // A button covered by a picture. Texts on it are added to the returned container.
    InterfaceParts PictureButton(const ScreenPlace& place, std::string_view region, PartColour colour,
                                 GUIButton** button = nullptr);
    GUIButton* BackButton(); // upper left
    GUIButton* CloseButton(); // on the upper right corner of this panel

    // ---- Texts and values ----
    FlatTextMesh* Text(Vector2 baseline, float size, const std::string& textOrKey, const TextLook& look = {});
    FlatTextMesh* Title(const std::string& textOrKey); // beside the back button, in an upright view below it
    // A title on a ribbon, centred at `middle` or on the upper edge of this panel.
    GUIRibbon* Ribbon(Vector2 middle, const std::string& textOrKey, PartColour colour = PartColour::Amber);
    GUIRibbon* Ribbon(const std::string& textOrKey, PartColour colour = PartColour::Amber);
    void Unroll(GUIRibbon* ribbon, float delay); // `delay` seconds after the screen or popup appears
    // A number on a dark bar with an icon. With `button`, the whole bar is a button and shows a plus.
    FlatTextMesh* Counter(const ScreenPlace& place, std::string_view icon, GUIButton** button = nullptr);
    FlatTextMesh* Coins(GUIButton** shop = nullptr); // upper right
    FlatTextMesh* Gems(GUIButton** shop = nullptr);
    FlatTextMesh* TimeLeft(const ScreenPlace& place);
    FlatTextMesh* Badge(Vector2 middle, const std::string& text = "!"); // a red mark that pulsates
    ProgressBar* Bar(const ScreenPlace& place, std::string_view colour = "green"); // or "amber", "red", "white"

    // ---- Pictures ----
    FlatSprite* Picture(Vector2 place, std::string_view region, float scale = 1); // its pivot lies at `place`
    FlatProgressBar* Sector(Vector2 place, std::string_view region, float scale); // fills clockwise from the top
    FlatSlicedSprite* Stretched(const ScreenPlace& place, std::string_view region);
    ColorQuad* Plain(const ScreenPlace& place, const Color& color); // a rectangle
    void Rays(Vector2 middle, float radius, const Color& color, float turnSpeed = 12); // turnSpeed: degrees/s
    void Halo(Vector2 middle, float radius); // two pale discs behind a figure or a picture
    // A reward: a heap of coins or gems in a halo, with the amount below.
    GUIReward* Reward(Vector2 middle, float scale = 1);
    // A pedestal for a figure that stands at `feet`. The caller adds the figure to the returned object.
    SceneObject* Pedestal(Vector2 feet, float scale = 1, PartColour colour = PartColour::Violet);
    // A figure with its own skeleton, such as "actors/mystery_box". It stands at `feet` and also moves while the game
    // is paused.
    SkeletonAnimation* Actor(Vector2 feet, const std::string& skin, float scale = 1);
    void LeaveRoom(int32_t renderers); // keeps places in the drawing order for renderers that are added later
    // A colour with rays and dots, on an upright tablet also with spectators.
    void Background(const Color& color = Color::FromHex(0x6a3fc4), bool hasRays = true);
    void NightBackground(); // the city at night
    ColorQuad* Shade(const Color& color); // over the whole view
    void BlockTouches(); // for popups: blocks touches on everything behind

    static Vector2 ScreenSize(); // of the view, in interface pixels; a wide view is 736 high
    // The atlas that holds a region: "treasures" for "treasure/key", "portraits/31" for "portrait/31".
    static std::string AtlasOf(std::string_view region);

private:
    InterfaceParts(const InterfaceParts& outer, SceneObject* parent, const ScreenPlace& place);

    enum class Entrance
    {
        None, // appears together with its container
        Slide, // from the nearest side of the view; on a popup from below
        Pop
    };
    static SceneObject* NewChild(std::string_view name, SceneObject* parent);
    SceneObject* NewObject(std::string_view name, const ScreenPlace& place, Entrance entrance = Entrance::Slide);
    SceneObject* NewCover(std::string_view name); // covers the whole view
    void AddEntrance(SceneObject* part, const ScreenPlace& place, Entrance entrance);
    GUIButton* NewButton(std::string_view name, const ScreenPlace& place, PartColour colour,
                         Entrance entrance = Entrance::Pop);
    template <class T>
    T* NewDrawn(SceneObject* object) // drawn in front of all earlier parts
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
    bool isWhole = false; // a screen, popup or page: its parts are anchored in the view
    bool entersOneByOne = false; // new parts get an entrance animation
    Rect area; // the container's place on the screen, in interface pixels, y down
    struct Count
    {
        int32_t nextOrder = 0; // the next renderer's sortingOrder
        int32_t entering = 0;
    };
    std::shared_ptr<Count> count; // shared with the containers added to this one
};
