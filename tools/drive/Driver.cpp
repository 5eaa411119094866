/*
 * Runs the game frame by frame and feeds it touches in the form of mouse input. Game time moves
 * only through AdvanceFrame, by the fixed step that Start sets; waits, drags and taps are all
 * built on it, so Start must come before them. The state is static, so there is one game and one
 * finger at a time. Points for touches are given within a picture of fixed size, with y counted
 * from the top, and are converted to the window's pixels on the way to Input.
 */
#include "Driver.h"

#include "DriverCommands.h"
#include "engine/Camera.h"
#include "engine/Input.h"
#include "engine/Physics.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "online/OpenInvitations.h"
#include "platform/native/NativeClass.h"
#include "screens/TutorialManager.h"
#include "session/StartGame.h"
#include "ui/GUIScreenManager.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <thread>
#include <utility>

// Touches are given in these units whatever the window's size, so the same commands work in any
// window.
constexpr Vector2 pictureSize{1308, 736};

static bool isRunning = false, hasQuit = false;
static float frameSeconds = 0;
static std::function<void()> frameListener;
static bool isFingerDown = false;
static Vector2 finger; // in pixels, within pictureSize

// Converts a point within pictureSize to window pixels from the bottom left, which Input uses.
static Vector2 ToScreen(Vector2 point)
{
    // In a window of 2616 by 1472, the point (327, 184) becomes (654, 1104): a quarter from the
    // top is three quarters from the bottom.
    return {point.x / pictureSize.x * static_cast<float>(Screen::Width()),
            (1 - point.y / pictureSize.y) * static_cast<float>(Screen::Height())};
}

static Vector2 ToPicture(Vector2 screen)
{
    return {screen.x / static_cast<float>(Screen::Width()) * pictureSize.x,
            (1 - screen.y / static_cast<float>(Screen::Height())) * pictureSize.y};
}

void Driver::Start(const EngineSettings& settings, float framesPerSecond, Player player)
{
    TutorialManager::AreLessonsOn = player.isNew;
    // If this fails, isRunning is still false, so a later Stop doesn't try to stop a loop that
    // never began.
    if (!FrameLoop::Start(settings))
        throw DriverError("the engine doesn't start");
    isRunning = true;
    hasQuit = false;
    frameSeconds = 1 / framesPerSecond;
    if (player.playsOnline)
    {
        OpenInvitations::Begin("");
        // Online play is held to real time. The target moves on by exactly one frame each time,
        // 16667 microseconds at 60 frames a second, so a late frame is followed by a shorter sleep
        // and the pace doesn't drift. As there is one listener, a later SetFrameListener call
        // replaces this pacing.
        SetFrameListener([next = std::chrono::steady_clock::now(), seconds = frameSeconds]() mutable {
            std::this_thread::sleep_until(next += std::chrono::microseconds(std::lround(seconds * 1e6f)));
        });
    }
    if (player.seesFirstPicture)
        LaunchGame();
    else
        StartGame();
    AdvanceFrame(); // StartGame's managers are created in this frame
}

void Driver::Stop()
{
    hasQuit = true;
    // The exchange makes sure that a second Stop doesn't stop the loop again.
    if (std::exchange(isRunning, false))
        FrameLoop::Stop();
    NativeClass::SetOtherSide(nullptr); // removes the storage that the command `cloud` simulates
}

bool Driver::IsRunning() { return isRunning; }
bool Driver::IsGameThere() { return GUIScreenManager::InstanceIfExist(); }
bool Driver::HasQuit() { return hasQuit; }

void Driver::AdvanceFrame()
{
    // An exception, because this is called deep inside waits and drags, which must all be left at
    // once. HasQuit stays false until Stop is called.
    if (!FrameLoop::Advance(frameSeconds))
        throw DriverError("the game has quit");
    // Called after the frame, so the listener sees its results.
    if (frameListener)
        frameListener();
}

void Driver::SetFrameListener(std::function<void()> listener) { frameListener = std::move(listener); }

void Driver::Run(float seconds)
{
    // Rounded to whole frames: at 60 a second, 0.6 seconds are 36 frames, while 0.005 seconds are
    // none.
    for (auto frames = std::lround(seconds / frameSeconds); frames > 0; frames--)
        AdvanceFrame();
}

void Driver::AwaitScreen()
{
    constexpr int longest = 1000; // frames
    // Returns without a frame if no switch is under way. The limit counts frames, not seconds, so
    // it doesn't depend on the computer's speed.
    for (int frame = 0; GUIScreenManager::Instance()->IsSwitching(); frame++)
        if (frame < longest)
            AdvanceFrame();
        else
            throw DriverError("the next screen doesn't come");
}

bool Driver::IsTouching() { return isFingerDown; }

void Driver::PutFinger(Vector2 point)
{
    // A finger that is still down is lifted first, with a frame of its own, so that the game sees
    // two separate touches.
    LiftFinger();
    finger = point;
    isFingerDown = true;
    // The position is set before the button goes down, so the press doesn't begin at the previous
    // place.
    Input::MoveMouse(ToScreen(finger));
    Input::AddMouseButton(0, true);
    AdvanceFrame();
}

void Driver::MoveFinger(Vector2 offset, float seconds)
{
    const Vector2 start = finger;
    // At least one frame, so that a move of zero seconds still arrives and nothing is divided by
    // zero.
    const auto frames = std::max(std::lround(seconds / frameSeconds), 1l);
    for (long frame = 1; frame <= frames; frame++)
    {
        // Computed from the start instead of adding up steps, so rounding errors don't accumulate
        // and the last frame lands on the full offset. With an offset of 100 and 6 frames, the
        // third is at 50.
        finger = start + offset * (static_cast<float>(frame) / static_cast<float>(frames));
        Input::MoveMouse(ToScreen(finger));
        AdvanceFrame();
    }
}

void Driver::LiftFinger()
{
    // Without a finger down nothing happens and no frame passes, so PutFinger can call this every
    // time.
    if (!std::exchange(isFingerDown, false))
        return;
    Input::AddMouseButton(0, false);
    AdvanceFrame();
}

// Names may contain slashes, so the path can't simply be split at them.
bool Driver::IsCalled(const SceneObject& called, std::string_view path)
{
    // Compares from the end of the path, going up one parent for each name. For an object
    // "Play/Now" under "Menu", the path "Menu/Play/Now" loses "Play/Now", then the slash, then
    // "Menu", and matches. The path needn't begin at the topmost object.
    for (const Transform* object = &called; object; object = object->Parent())
    {
        const std::string& name = object->Object()->Name();
        if (!path.ends_with(name))
            return false;
        path.remove_suffix(name.size());
        if (path.empty())
            return true;
        // The name must be preceded by a slash; otherwise an object "Play" would answer to the
        // path "BigPlay".
        if (path.back() != '/')
            return false;
        path.remove_suffix(1);
    }
    return false;
}

bool Driver::Tap(const Collider& item)
{
    for (const Camera* camera : Scene::FindAll<Camera>())
    {
        const Vector2 point = ToPicture(camera->WorldToScreen(item.GetBounds().centre));
        const bool isShown = static_cast<uint32_t>(camera->layers) & Layer::MaskOf(item.Owner()->Layer());
        // The camera must draw the item's layer and have its centre within the picture. If none
        // does, nothing is touched and the caller gets false.
        if (isShown && Rect{0, 0, pictureSize.x, pictureSize.y}.Contains(point))
        {
            PutFinger(point);
            // The item isn't used from here on, since the frame of the press may already have
            // destroyed it.
            LiftFinger();
            return true;
        }
    }
    return false;
}

static const Camera* CameraOf(const SceneObject& object)
{
    // The layer alone decides here, so unlike in Tap the object may lie outside the picture.
    for (const Camera* camera : Scene::FindAll<Camera>())
        if (static_cast<uint32_t>(camera->layers) & Layer::MaskOf(object.Layer()))
            return camera;
    throw DriverError("no camera shows the button " + object.Name());
}

Vector2 Driver::ScreenPointOf(const Collider& collider)
{
    // The result is in window pixels from the bottom left, not in the picture's units that
    // PutFinger takes.
    return CameraOf(*collider.Owner())->WorldToScreen(collider.GetBounds().centre);
}

void Driver::PressButton(std::string_view name)
{
    const std::vector<Collider*> colliders = Scene::FindAll<Collider>();
    const auto button = std::find_if(colliders.begin(), colliders.end(), [&](const Collider* collider) {
        // Inactive colliders are passed over, so a hidden button of the same name doesn't get in
        // the way. Of several active ones, the first found is pressed.
        return collider->IsActiveAndEnabled() && IsCalled(*collider->Owner(), name);
    });
    if (button == colliders.end())
        throw DriverError("there is no button " + std::string(name) + " to press");
    PressButton(*(*button)->Owner());
}

void Driver::PressButton(const SceneObject& button)
{
    // The button must have a collider of its own. The press goes through Input at its centre, so
    // the game handles it like a player's touch.
    if (!Tap(*button.Get<Collider>()))
        throw DriverError("the button " + button.Name() + " is out of sight");
}

double Driver::ComputedTime()
{
    timespec time;
    // Counts the processor time of the calling thread, in milliseconds: sleeping, as in the pacing
    // of online play, and work on other threads add nothing. Only differences between two calls on
    // the same thread are meaningful.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}
