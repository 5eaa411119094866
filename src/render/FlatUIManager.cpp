#include "render/FlatUIManager.h"

#include "core/Scheduler.h"
#include "engine/Camera.h"
#include "engine/Clock.h"
#include "engine/Graphics.h"
#include "engine/Physics.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "render/FlatUIMask.h"

#include <algorithm>
#include <tuple>
#include <utility>

REFLECT_FIELDS(FlatUIManager, useMultiTouch)

bool FlatUIManager::IsEnabledInputTouches() const
{
    return inputEnabled && !lockedForTransition && !lockedForPopupAnimations && !lockedForPlayAnimation;
}

void FlatUIManager::SetInputEnabled(bool value)
{
    Scheduler::Instance()->UnscheduleAllMethodForTarget(this);
    const bool wasEnabled = inputEnabled;
    inputEnabled = value;
    if (wasEnabled && !value)
        LetGo();
}

// Ends the presses of an item and its parents.
static void Exit(Ref<FlatUIItem> item)
{
    for (Ref<FlatUIItem> parent; item; item = parent)
    {
        parent = item->ParentUIItem();
        item->Exit();
    }
}

void FlatUIManager::LetGo()
{
    for (const auto& [finger, item] : std::exchange(pressedItems, {}))
        ::Exit(item);
}

// Ends presses whose finger was lifted while touches were locked. Such a press would block other touches.
void FlatUIManager::ForgetLiftedFingers()
{
    const auto touches = Input::Touches();
    for (const auto& [finger, item] : std::map(pressedItems))
    {
        const bool isStillDown = std::any_of(touches.begin(), touches.end(), [id = finger](const Touch& touch) {
            return touch.fingerId == id && touch.phase != TouchPhase::Began;
        });
        if (isStillDown)
            continue;
        pressedItems.erase(finger);
        ::Exit(item);
    }
}

void FlatUIManager::UpdateTouches()
{
    if (std::exchange(checkedFrame, Clock::FrameNumber()) == Clock::FrameNumber())
        return;
    OnInputUpdate();
    if (const float wheel = Input::Wheel(); wheel != 0)
        OnScrollWheelChange(wheel);
    if (!IsEnabledInputTouches())
    {
        for (const Touch& touch : Input::Touches())
            if (touch.phase == TouchPhase::Began)
                Input::Take(touch.fingerId); // otherwise the game behind an opening screen would get the tap
        return;
    }
    ForgetLiftedFingers();
    claimTouches = false;
    for (const Touch& touch : Input::Touches())
        CheckTouch(touch);
    CheckHover();
}

// ---- What lies under a finger ----

Camera* FlatUIManager::CameraFor(const Component* shown)
{
    const uint32_t layer = Layer::MaskOf(shown->Owner()->Layer());
    for (Camera* camera : Graphics::Cameras())
        if (static_cast<uint32_t>(camera->layers) & layer)
            return camera;
    return nullptr;
}

// The drawing order of a collider: that of a renderer on its object or its children, or else on its parents. Of equal
// colliders, the newest is in front.
static auto Height(const Collider* collider)
{
    const auto* renderer = collider->Owner()->GetInChildren<Renderer>();
    if (!renderer)
        renderer = collider->Owner()->GetInParents<Renderer>();
    return renderer ? std::tuple(renderer->sortingLayer, renderer->sortingOrder,
                                 -renderer->GetTransform()->Position().z, collider->CreationNumber())
                    : std::tuple(SortingLayer::Background, 0, 0.0f, collider->CreationNumber());
}

static bool IsSeen(const Collider* collider, Vector3 worldPoint)
{
    const auto* window = collider->Owner()->GetInParents<FlatUIMask>();
    return !window || !window->IsEnabled() || window->IsSeen(worldPoint);
}

const Collider* FlatUIManager::FrontAt(Vector2 screenPoint) const
{
    std::vector<Camera*> cameras = Graphics::Cameras();
    std::erase_if(cameras, [](const Camera* camera) {
        return !(static_cast<uint32_t>(camera->layers) & Layer::MaskOf(Layer::UI));
    });
    std::sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->depth > b->depth; });

    for (const Camera* camera : cameras)
    {
        constexpr float fingertip = 0.5f; // units
        const Collider* front = nullptr;
        const PhysicsQuery query{.layers = Layer::MaskOf(Layer::UI), .hitsTriggers = true, .ignored = nullptr};
        const Vector3 point = camera->ScreenToWorld(screenPoint);
        for (const Collider* collider : Physics::OverlapSphere(point, fingertip, query))
        {
            if (forcedUIItem && collider->Owner() == forcedUIItem->Owner())
                return collider;
            if (IsSeen(collider, point) && (!front || Height(collider) > Height(front)))
                front = collider;
        }
        if (front)
            return front;
    }
    return nullptr;
}

FlatUIItem* FlatUIManager::ItemAt(Vector2 screenPoint) const
{
    const Collider* front = FrontAt(screenPoint);
    FlatUIItem* item = front ? front->Owner()->Get<FlatUIItem>() : nullptr;
    const bool isIgnored = (forcedUIItem && item != forcedUIItem) || (item && !item->IsWithinReach());
    return isIgnored ? nullptr : item;
}

// ---- Touches ----

void FlatUIManager::CheckTouch(const Touch& touch)
{
    FlatUIItem* under = ItemAt(touch.position);
    claimTouches = claimTouches || under;
    if (touch.phase == TouchPhase::Began)
    {
        if (FrontAt(touch.position))
            Input::Take(touch.fingerId);
        std::erase_if(pressedItems, [](const auto& pressed) { return !pressed.second; });
        if (!under || pressedItems.size() >= (useMultiTouch ? MAX_MULTI_TOUCH_COUNT : 1))
            return;
        pressedItems[touch.fingerId] = under;
        under->Press(touch);
        OnAnyPress();
        return;
    }

    const auto found = pressedItems.find(touch.fingerId);
    if (found == pressedItems.end())
        return;
    const Ref<FlatUIItem> pressed = found->second;
    const bool isOver = touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
    if (isOver)
        pressedItems.erase(found);
    if (!pressed)
        return;
    if (touch.phase == TouchPhase::Canceled)
        pressed->Exit();
    else
        pressed->CurrentOverUIItem(under);
    if (isOver && pressed)
    {
        // If the finger is lifted outside the item, the item isn't clicked, even if it is still pressed.
        if (under != pressed)
            pressed->Exit();
        if (pressed)
            pressed->Release();
    }
}

void FlatUIManager::CheckHover()
{
    constexpr double patience = 0.1; // seconds until a resting pointer is checked again, since items may move
    const Vector2 pointer = Input::MousePosition();
    if (pointer == hoverPoint && Clock::UnscaledTime() < hoverCheckTime + patience)
        return;
    hoverPoint = pointer;
    hoverCheckTime = Clock::UnscaledTime();

    FlatUIItem* under = ItemAt(pointer);
    if (under && !under->isHoverEnabled)
        under = nullptr;
    if (under == hoveredItem)
        return;
    if (hoveredItem)
        hoveredItem->HoverOut();
    hoveredItem = under;
    if (under)
        under->HoverOver();
}

void FlatUIManager::OverrideClearAllChildrenPresses(FlatUIItem* item)
{
    for (FlatUIItem* child : item->Owner()->GetAllInChildren<FlatUIItem>())
        child->Exit();
}

float FlatUIManager::SwipeThreshold()
{
    constexpr float share = 0.05f; // of the screen's smaller side
    return share * static_cast<float>(std::min(Screen::Width(), Screen::Height()));
}
