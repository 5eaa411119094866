#include "GameTest.h"
#include "duel/ArrowDragger.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "engine/Camera.h"
#include "engine/SceneObject.h"
#include "fighters/Character.h"

#include <SDL.h>

#include <functional>

// Sends the events of a touch screen to the game through a hidden window.
class FingersTest : public GameTest
{
protected:
    void SetUp() override
    {
        ASSERT_NO_FATAL_FAILURE(
            StartInMenu({.hasWindow = true, .isWindowHidden = true, .width = 436, .height = 245, .seed = 2}));
    }

    // `place` is in shares of the window's size, from its upper left corner.
    static void Touch(uint32_t what, int64_t finger, Vector2 place)
    {
        SDL_Event event{};
        event.type = what;
        event.tfinger.fingerId = finger;
        event.tfinger.x = place.x;
        event.tfinger.y = place.y;
        SDL_PushEvent(&event);
        Run(0.05f);
    }
    static void Tap(std::string_view button)
    {
        const GUIButton* shown = ButtonIn(GUIScreenManager::Instance()->Owner(), button);
        ASSERT_TRUE(shown) << button;
        const Vector2 pixel = GUIScreenManager::Instance()->uiCamera->WorldToScreen(shown->GetTransform()->Position());
        const Vector2 place{pixel.x / static_cast<float>(Screen::Width()),
                            1 - pixel.y / static_cast<float>(Screen::Height())};
        Touch(SDL_FINGERDOWN, 0, place);
        Touch(SDL_FINGERUP, 0, place);
        Run(0.3f);
        AwaitScreen();
    }
    static Level* CurrentLevel() { return LevelsManager::Instance()->CurrentLevel(); }
};

TEST_F(FingersTest, OnePlaysWhateverAnotherBesideItDoes)
{
    ASSERT_NO_FATAL_FAILURE(Tap("VSComputer"));
    Run(1);
    ASSERT_NO_FATAL_FAILURE(Tap("ui.button.play"));
    ASSERT_TRUE(RunUntil([] { return CurrentLevel() && CurrentLevel()->GetArrowDragger()->IsDraggingEnabled(); }));

    const Character* player = CurrentLevel()->CharacterFirst();
    Touch(SDL_FINGERDOWN, 0, {0.6f, 0.5f});
    Touch(SDL_FINGERMOTION, 0, {0.4f, 0.6f});
    Touch(SDL_FINGERDOWN, 1, {0.8f, 0.8f});
    Touch(SDL_FINGERMOTION, 1, {0.9f, 0.2f});
    Touch(SDL_FINGERUP, 1, {0.9f, 0.2f});
    EXPECT_TRUE(CurrentLevel()->GetArrowDragger()->IsDraggingEnabled()) << "still aiming";
    Touch(SDL_FINGERUP, 0, {0.35f, 0.62f});
    EXPECT_FALSE(CurrentLevel()->GetArrowDragger()->IsDraggingEnabled()) << "thrown";
    EXPECT_TRUE(RunUntil([player] { return CurrentLevel()->ActiveCharacter() != player; }));
}
