/*
 * Puts the game window through different shapes and measures, in screen pixels, where the
 * interface ends up. Two of the tests open screens or popups one after another and hand each one's
 * root object to a shared helper, which resizes the window, lets the game run and compares the
 * button rectangles with the window's edges and with each other. The third test counts visible
 * background rows at three window sizes. All of them start from the menu and share the global
 * screen and popup managers, so each step has to leave the window and the managers ready for the
 * next.
 */
#include "GameTest.h"
#include "engine/Camera.h"
#include "engine/Renderer.h"
#include "meta_ui/GUIProposalMenu.h"
#include "screens/MenuScreen.h"
#include "ui/GUIPopupManager.h"

// Tests screens and popups in windows of different shapes.
class WindowShapes : public GameTest
{
protected:
    void SetUp() override { ASSERT_NO_FATAL_FAILURE(StartInMenu()); }

    // Takes a Ref, not a plain pointer, because the object may be destroyed while the game runs
    // between two shapes; the reference is tested again after each resize. The text in what only
    // labels failures.
    static void ExpectButtonsToFit(const Ref<SceneObject>& whole, const std::string& what)
    {
        constexpr std::pair<int32_t, int32_t> shapes[] = {{1308, 736}, {1560, 720}, {1200, 900},
                                                          {720, 1280}, {720, 1560}, {900, 1200}};
        for (const auto& [width, height] : shapes)
        {
            Screen::Resize(width, height);
            Run(1);
            if (!whole)
                break; // some popups soon close by themselves
            const std::string where = what + " at " + std::to_string(width) + " x " + std::to_string(height);
            // Holds the buttons already measured at this shape. Each new button is compared with
            // these before joining them, so every pair is checked once and no button is compared
            // with itself.
            std::vector<std::pair<Rect, std::string>> others;
            for (const GUIButton* button : whole->GetAllInChildren<GUIButton>())
            {
                if (!button->frame)
                    continue; // for example a cell, which may be scrolled out of view
                const Rect place = PlaceOf(*button);
                const std::string& name = button->Owner()->Name();
                constexpr float tolerance = 2; // pixels
                EXPECT_GE(place.x, -tolerance) << name << " of " << where;
                EXPECT_GE(place.y, -tolerance) << name << " of " << where;
                EXPECT_LE(place.MaxX(), static_cast<float>(width) + tolerance) << name << " of " << where;
                EXPECT_LE(place.MaxY(), static_cast<float>(height) + tolerance) << name << " of " << where;
                for (const auto& [other, otherName] : others)
                    EXPECT_FALSE(Overlap(place, other)) << name << " and " << otherName << " of " << where;
                others.emplace_back(place, name);
            }
        }
        // Goes back to the first shape, also after an early break, so that the next screen or
        // popup opens in a landscape window.
        Screen::Resize(1308, 736);
        Run(0.1f);
    }

private:
    // Takes the transform's position as the button's centre and goes half the scaled size to
    // either side. Both corners pass through the interface camera, so the result depends on the
    // current window size and must be worked out again after a resize.
    static Rect PlaceOf(const GUIButton& button) // pixels from the lower left corner
    {
        const Camera* camera = GUIScreenManager::Instance()->uiCamera;
        const Vector3 middle = button.GetTransform()->Position(), scale = button.GetTransform()->WorldScale();
        const Vector3 half{button.size.x * scale.x / 2, button.size.y * scale.y / 2};
        const Vector2 low = camera->WorldToScreen(middle - half), high = camera->WorldToScreen(middle + half);
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
    // The shared width and the shared height must both exceed the tolerance. Spans of 0 to 100 and
    // 98 to 200 share 100 - 98 = 2 pixels, which counts as touching; from 95 they would share 5.
    // Separate spans give a negative number.
    static bool Overlap(const Rect& one, const Rect& other)
    {
        constexpr float tolerance = 3; // pixels
        return std::min(one.MaxX(), other.MaxX()) - std::max(one.x, other.x) > tolerance &&
               std::min(one.MaxY(), other.MaxY()) - std::max(one.y, other.y) > tolerance;
    }
};

TEST_F(WindowShapes, ScreensKeepTheirButtonsApart)
{
    GUIScreenManager* screens = GUIScreenManager::Instance();
    SceneObject* menu = screens->CurrentActiveScreen()->Owner();
    menu->GetInChildren<GUIProposalMenu>(true)->Owner()->SetActive(true); // players often see an offer here
    ExpectButtonsToFit(menu, "Main");
    screens->CurrentActiveScreen()->As<MenuScreen>()->SetPhase(MenuPhase::First);
    Run(1);
    ExpectButtonsToFit(screens->CurrentActiveScreen()->Owner(), "the carousel");
    for (const GUIScreenType type : {GUIScreenType::Settings, GUIScreenType::Shop, GUIScreenType::Gift,
                                     GUIScreenType::Achievements, GUIScreenType::Result})
    {
        // The active screen changes here, so its owner is fetched anew once the wait is over; the
        // menu pointer from above belongs to the earlier screen.
        screens->HideCurrentAndShow(type);
        AwaitScreen();
        ExpectButtonsToFit(screens->CurrentActiveScreen()->Owner(), std::string(EnumName(type)));
    }
}

TEST_F(WindowShapes, PopupsKeepTheirButtonsApart)
{
    for (const PopupType type : PopupTemplate::Keys())
    {
        // The first sample decides how a type is opened: its own open function if it has one,
        // otherwise a plain request by type. Types whose first sample belongs in a match are
        // skipped, since this test stays in the menu.
        const std::vector<PopupSample::Sample>& samples = PopupSample::Of(type);
        if (!samples.empty() && samples.front().place == SamplePlace::Match)
            continue;
        if (!samples.empty() && samples.front().open)
            samples.front().open();
        else
            GUIPopupManager::Instance()->ShowPopup(type);
        if (const GUIPopup* popup = GUIPopupManager::Instance()->ActivePopup())
            ExpectButtonsToFit(popup->Owner(), std::string(EnumName(type)));
        // Without this, a popup left open could be taken for the next type's in ActivePopup.
        GUIPopupManager::Instance()->ClearAll();
        Run(0.5f);
    }
}

TEST_F(WindowShapes, SpectatorsShowTheirFacesOrStayAway)
{
    const SceneObject* menu = GUIScreenManager::Instance()->CurrentActiveScreen()->Owner();
    // Width divided by height is 0.6, 0.75 and about 1.78; the rows are expected only at the
    // middle one.
    for (const auto& [width, height, areThere] : {std::tuple{600, 1000, false}, {900, 1200, true}, {1308, 736, false}})
    {
        Screen::Resize(width, height);
        Run(0.1f);
        const Rect view = GUIScreenManager::Instance()->uiCamera->WorldView();
        int rowsSeen = 0;
        for (const Renderer* part : menu->GetAllInChildren<Renderer>())
        {
            const Bounds place = part->GetBounds();
            // Only the horizontal extent matters: a part counts once some of its width lies inside
            // the view, and one that merely touches the edge or has no width does not.
            const bool isSeen = place.Size().x > 0 && place.Max().x > view.x && place.Min().x < view.MaxX();
            rowsSeen += isSeen && part->GetTransform()->Parent()->Object()->Name() == "Spectators";
        }
        EXPECT_EQ(rowsSeen, areThere ? 4 : 0) << width << " x " << height;
    }
}
