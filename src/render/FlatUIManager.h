#pragma once

#include "core/SingletonComponent.h"
#include "engine/Input.h"
#include "render/FlatUIItem.h"

#include <map>

class Camera;
class Collider;

// Leads touches to the items under them, through the cameras that show the interface. What lies in front takes a touch,
// whether or not it is an item or has a picture: any collider on the interface's layer. The game gets the rest.
class FlatUIManager : public SingletonComponent<FlatUIManager>
{
public:
    static constexpr size_t MAX_MULTI_TOUCH_COUNT = 5;

    void OnFrame() override { UpdateTouches(); }
    void UpdateTouches(); // once in a frame; before the game looks at touches itself

    // Switching off lets go of what is pressed, without a click. The locks only keep new touches away.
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

    // While one is forced, touches meet only it: a tutorial's next step.
    FlatUIItem* GetForcedItem() const { return forcedUIItem; }
    void ForceUIItem(FlatUIItem* item) { forcedUIItem = item; }
    void ResetForcedUIItem() { forcedUIItem = nullptr; }

    bool ClaimTouches() const { return claimTouches; } // the last touches met an item
    void OverrideClearAllChildrenPresses(FlatUIItem* item); // a drag has begun, which is no click

    static float SwipeThreshold(); // pixels
    static Camera* CameraFor(const Component* shown); // that shows it; may be none
    FlatUIItem* ItemAt(Vector2 screenPoint) const;

    Event<> OnAnyPress, OnInputUpdate;
    Event<float> OnScrollWheelChange;

    bool useMultiTouch = false;

private:
    const Collider* FrontAt(Vector2 screenPoint) const; // may be none
    void CheckTouch(const Touch& touch);
    void CheckHover();
    void LetGo(); // of all that is pressed, without a click
    void ForgetLiftedFingers();

    std::map<int32_t, Ref<FlatUIItem>> pressedItems; // by finger
    Ref<FlatUIItem> forcedUIItem, hoveredItem;
    Vector2 hoverPoint; // at the last look under the pointer
    double hoverCheckTime = 0;
    int64_t checkedFrame = -1;
    bool inputEnabled = true, claimTouches = false;
    bool lockedForTransition = false, lockedForPopupAnimations = false, lockedForPlayAnimation = false;

    REFLECT_IN_SOURCE(FlatUIManager)
};
