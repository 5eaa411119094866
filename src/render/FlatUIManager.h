#pragma once

#include "core/SingletonComponent.h"
#include "engine/Input.h"
#include "render/FlatUIItem.h"

#include <map>

class Camera;
class Collider;

// Passes touches on to the items under them. The frontmost collider on the UI layer takes a touch, even if it has no
// item or picture. The game gets only the other touches.
class FlatUIManager : public SingletonComponent<FlatUIManager>
{
public:
    static constexpr size_t MAX_MULTI_TOUCH_COUNT = 5;

    void OnFrame() override { UpdateTouches(); }
    void UpdateTouches(); // runs once per frame, before the game reads the touches

    // While input is disabled or locked, no touch reaches any item. SetInputEnabled(false) also ends all presses,
    // without a click.
    bool InputEnabled() const { return inputEnabled; }
    void SetInputEnabled(bool value);
    void DisableTouchesForScreenTransition() { lockedForTransition = true; }
    bool LockedForTransition() const { return lockedForTransition; }
    void SetLockedForTransition(bool value) { lockedForTransition = value; }
    bool LockedForPopupAnimations() const { return lockedForPopupAnimations; }
    void SetLockedForPopupAnimations(bool value) { lockedForPopupAnimations = value; }
    bool LockedForPlayAnimation() const { return lockedForPlayAnimation; }
    void SetLockedForPlayAnimation(bool value) { lockedForPlayAnimation = value; }
    bool IsEnabledInputTouches() const;

    // A forced item is the only one that can be touched.
    FlatUIItem* GetForcedItem() const { return forcedUIItem; }
    void ForceUIItem(FlatUIItem* item) { forcedUIItem = item; }
    void ResetForcedUIItem() { forcedUIItem = nullptr; }

    bool ClaimTouches() const { return claimTouches; } // true: a touch was over an item when last checked
    void OverrideClearAllChildrenPresses(FlatUIItem* item); // ends presses of `item` and its children, without a click

    static float SwipeThreshold(); // pixels
    static Camera* CameraFor(const Component* shown); // the camera that shows it; may be none
    FlatUIItem* ItemAt(Vector2 screenPoint) const;

    Event<> OnAnyPress, OnInputUpdate;
    Event<float> OnScrollWheelChange;

    bool useMultiTouch = false;

private:
    const Collider* FrontAt(Vector2 screenPoint) const; // may be none
    void CheckTouch(const Touch& touch);
    void CheckHover();
    void LetGo(); // ends all presses without a click
    void ForgetLiftedFingers();

    std::map<int32_t, Ref<FlatUIItem>> pressedItems; // by finger
    Ref<FlatUIItem> forcedUIItem, hoveredItem;
    Vector2 hoverPoint; // pointer position at the last hover check
    double hoverCheckTime = 0;
    int64_t checkedFrame = -1;
    bool inputEnabled = true, claimTouches = false;
    bool lockedForTransition = false, lockedForPopupAnimations = false, lockedForPlayAnimation = false;

    REFLECT_IN_SOURCE(FlatUIManager)
};
