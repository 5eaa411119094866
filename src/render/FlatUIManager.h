#pragma once

#include "core/SingletonComponent.h"
#include "engine/Input.h"
#include "render/FlatUIItem.h"

#include <map>

class Camera;

// Leads touches to the items under them, through the cameras that show the interface.
class FlatUIManager : public SingletonComponent<FlatUIManager>
{
public:
    static constexpr size_t MAX_MULTI_TOUCH_COUNT = 5;

    void OnFrame() override;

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

    static float SwipeThreshold();                // pixels
    static Camera* CameraFor(const Component* shown); // that shows it; may be none
    FlatUIItem* ItemAt(Vector2 screenPoint) const;

    Event<> OnAnyPress, OnInputUpdate;
    Event<float> OnScrollWheelChange;

    bool useMultiTouch = false;

private:
    void CheckTouch(const Touch& touch);
    void CheckHover();
    void LetGo(); // of all that is pressed, without a click
    void ForgetLiftedFingers();

    std::map<int32_t, Ref<FlatUIItem>> pressedItems; // by finger
    Ref<FlatUIItem> forcedUIItem, hoveredItem;
    bool inputEnabled = true, claimTouches = false;
    bool lockedForTransition = false, lockedForPopupAnimations = false, lockedForPlayAnimation = false;

    REFLECT(FlatUIManager, useMultiTouch)
};
