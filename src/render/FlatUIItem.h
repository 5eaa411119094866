#pragma once

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/Input.h"
#include "sound/UISounds.h"

#include <string>

// An interface item that can be pressed and clicked through its collider on the UI layer. By default, the items above
// it in the object tree are pressed and clicked too.
class FlatUIItem : public Component, public UISounds
{
public:
    void OnCreate() override;

    // Mostly called by FlatUIManager
    virtual bool Press(const Touch& newTouch, FlatUIItem* fromChild = nullptr);
    void CurrentOverUIItem(FlatUIItem* over); // over: the item now under the finger; may be none
    void Release();                           // the finger was lifted: clicks the item if it is still pressed
    void Exit();                              // ends the press without a click
    void HoverOver();
    void HoverOut();

    void SimulateClick();
    virtual bool IsWithinReach() const { return true; } // false: no finger can press it now

    bool IsPressed() const { return isPressed; }
    const Touch& PressingTouch() const { return touch; }
    FlatUIItem* ParentUIItem() const;

    Event<> OnDown, OnUp, OnClick, OnRelease, OnHoverOver, OnHoverOut;
    Event<FlatUIItem*> OnDownUIItem, OnUpUIItem, OnClickUIItem, OnReleaseUIItem, OnHoverOverUIItem, OnHoverOutUIItem;

    // Template values
    UISoundType soundType = UISoundType::None;
    bool registerPressFromChildren = true;
    bool isHoverEnabled = false;
    bool isOverTouchDisabled = false; // stays pressed when the finger leaves it
    Ref<SceneObject> sendMessageTarget; // has the component whose methods are named below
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
