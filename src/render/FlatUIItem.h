#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Input.h"
#include "sound/UISounds.h"

#include <string>

// Something to touch: a collider on the UI layer. It is pressed by a finger that comes down on it, and clicked if the
// finger is lifted there. Items above it in the tree are pressed and clicked along with it.
class FlatUIItem : public Component, public UISounds
{
public:
    void OnCreate() override;

    // By FlatUIManager
    virtual bool Press(const Touch& newTouch, FlatUIItem* fromChild = nullptr);
    void CurrentOverUIItem(FlatUIItem* over); // what lies under the finger that pressed it; may be none
    void Release();                           // with a click
    void Exit();                              // without
    void HoverOver();
    void HoverOut();

    void SimulateClick(); // as by a tap

    bool IsPressed() const { return isPressed; }
    const Touch& PressingTouch() const { return touch; }
    FlatUIItem* ParentUIItem() const;

    Event<> OnDown, OnUp, OnClick, OnRelease, OnHoverOver, OnHoverOut;
    Event<FlatUIItem*> OnDownUIItem, OnUpUIItem, OnClickUIItem, OnReleaseUIItem, OnHoverOverUIItem, OnHoverOutUIItem;

    // Template values
    UISoundType soundType = UISoundType::None;
    bool registerPressFromChildren = true;
    bool isHoverEnabled = false;
    bool isOverTouchDisabled = false; // stays pressed while the finger slides over another item
    Ref<SceneObject> sendMessageTarget; // whose components get these calls, by their names
    std::string SendMessageOnDownMethodName, SendMessageOnUpMethodName, SendMessageOnClickMethodName,
        SendMessageOnReleaseMethodName;

private:
    void Click();
    void Up();
    void SendMessage(const std::string& method);
    bool IsBelow(const FlatUIItem* item) const;

    Touch touch;
    bool isPressed = false, isHoverOver = false;

    REFLECT_IN_SOURCE(FlatUIItem)
};
