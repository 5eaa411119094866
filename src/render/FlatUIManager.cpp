#include "render/FlatUIManager.h"

#include "core/Scheduler.h"
#include "engine/Camera.h"
#include "engine/Graphics.h"
#include "engine/Physics.h"
#include "engine/Renderer.h"
#include "engine/Screen.h"
#include "render/FlatUIMask.h"

#include <algorithm>
#include <tuple>
#include <utility>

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

// With all that were pressed along with it.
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

// Those that went up while touches were locked out. Their items would stay pressed and keep other touches away.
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

void FlatUIManager::OnFrame()
{
    OnInputUpdate();
    if (const float wheel = Input::Wheel(); wheel != 0)
        OnScrollWheelChange(wheel);
    if (!IsEnabledInputTouches())
        return;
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

// The one that is drawn on top; of equals, the one that was made last.
static auto Height(const FlatUIItem* item)
{
    const auto* renderer = item->Owner()->GetInChildren<Renderer>();
    return std::tuple(renderer ? renderer->sortingLayer : SortingLayer::Background,
                      renderer ? renderer->sortingOrder : 0, item->CreationNumber());
}

static bool IsSeen(const FlatUIItem* item, Vector3 worldPoint)
{
    const auto* window = item->Owner()->GetInParents<FlatUIMask>();
    return !window || !window->IsEnabled() || window->IsSeen(worldPoint);
}

FlatUIItem* FlatUIManager::ItemAt(Vector2 screenPoint) const
{
    std::vector<Camera*> cameras = Graphics::Cameras();
    std::erase_if(cameras, [](const Camera* camera) {
        return !(static_cast<uint32_t>(camera->layers) & Layer::MaskOf(Layer::UI));
    });
    std::sort(cameras.begin(), cameras.end(), [](const Camera* a, const Camera* b) { return a->depth > b->depth; });

    for (const Camera* camera : cameras)
    {
        constexpr float fingertip = 0.5f; // units
        FlatUIItem* highest = nullptr;
        const PhysicsQuery query{.layers = Layer::MaskOf(Layer::UI), .hitsTriggers = true, .ignored = nullptr};
        const Vector3 point = camera->ScreenToWorld(screenPoint);
        for (const Collider* collider : Physics::OverlapSphere(point, fingertip, query))
        {
            auto* item = collider->Owner()->Get<FlatUIItem>();
            const bool isReached = item && (!forcedUIItem || item == forcedUIItem) && IsSeen(item, point);
            if (isReached && (!highest || Height(item) > Height(highest)))
                highest = item;
        }
        if (highest)
            return highest;
    }
    return nullptr;
}

// ---- Touches ----

void FlatUIManager::CheckTouch(const Touch& touch)
{
    FlatUIItem* under = ItemAt(touch.position);
    claimTouches = claimTouches || under;
    if (touch.phase == TouchPhase::Began)
    {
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
        // Lifted elsewhere it is let go, though it may have stayed pressed all the way.
        if (under != pressed)
            pressed->Exit();
        if (pressed)
            pressed->Release();
    }
}

void FlatUIManager::CheckHover()
{
    FlatUIItem* under = ItemAt(Input::MousePosition());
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
    constexpr float share = 0.05f; // of the smaller side
    return share * static_cast<float>(std::min(Screen::Width(), Screen::Height()));
}
