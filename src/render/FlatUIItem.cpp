#include "render/FlatUIItem.h"

#include "engine/SceneObject.h"
#include "render/FlatUIManager.h"

REFLECT_FIELDS(FlatUIItem, soundType, registerPressFromChildren, isHoverEnabled, isOverTouchDisabled, sendMessageTarget,
               SendMessageOnDownMethodName, SendMessageOnUpMethodName, SendMessageOnClickMethodName,
               SendMessageOnReleaseMethodName)

void FlatUIItem::OnCreate() { FlatUIManager::Instance(); } // creates the manager if there is none yet

FlatUIItem* FlatUIItem::ParentUIItem() const
{
    const Transform* parent = GetTransform()->Parent();
    return parent ? parent->Object()->GetInParents<FlatUIItem>() : nullptr;
}

bool FlatUIItem::IsBelow(const FlatUIItem* item) const { return GetTransform()->IsBelow(item->GetTransform()); }

bool FlatUIItem::Press(const Touch& newTouch, FlatUIItem* fromChild)
{
    if (isPressed)
        return false;
    touch = newTouch;
    if ((!fromChild || registerPressFromChildren) && IsActiveAndEnabled())
    {
        isPressed = true;
        const Ref self = this; // a handler may destroy it
        OnDown();
        OnDownUIItem(this);
        if (self)
            SendMessage(SendMessageOnDownMethodName);
        if (!self)
            return true;
    }
    if (FlatUIItem* parent = ParentUIItem())
        parent->Press(newTouch, this);
    return true;
}

void FlatUIItem::CurrentOverUIItem(FlatUIItem* over)
{
    for (Ref<FlatUIItem> item = this; item; item = item->ParentUIItem())
    {
        if (over == item || !item->isPressed)
            continue;
        if (item->isOverTouchDisabled)
            return;
        if (!over || !over->IsBelow(item))
            item->Exit();
        if (!item)
            return;
    }
}

void FlatUIItem::Up()
{
    isPressed = false;
    OnUp();
    OnUpUIItem(this);
    SendMessage(SendMessageOnUpMethodName);
}

void FlatUIItem::Exit()
{
    if (isPressed)
        Up();
}

void FlatUIItem::Click()
{
    const UISoundType sound = soundType; // OnClick may change it, for example when coins have been spent
    OnClick();
    OnStaticClick(sound);
    OnClickUIItem(this);
    SendMessage(SendMessageOnClickMethodName);
}

// A click may destroy the item's screen, so the item's parents are collected first.
void FlatUIItem::Release()
{
    std::vector<Ref<FlatUIItem>> chain;
    for (FlatUIItem* item = this; item; item = item->ParentUIItem())
        chain.emplace_back(item);
    for (const Ref<FlatUIItem>& item : chain)
    {
        if (item && item->isPressed)
        {
            item->Up();
            if (item)
                item->Click();
        }
        if (!item)
            continue;
        item->OnRelease();
        if (item)
            item->OnReleaseUIItem(item);
        if (item)
            item->SendMessage(item->SendMessageOnReleaseMethodName);
    }
}

void FlatUIItem::SimulateClick()
{
    if (Press({}))
        Release();
}

void FlatUIItem::HoverOver()
{
    if (isHoverOver)
        return;
    isHoverOver = true;
    OnHoverOver();
    OnHoverOverUIItem(this);
}

void FlatUIItem::HoverOut()
{
    if (!isHoverOver)
        return;
    isHoverOver = false;
    OnHoverOut();
    OnHoverOutUIItem(this);
}

void FlatUIItem::SendMessage(const std::string& method)
{
    if (method.empty() || !sendMessageTarget)
        return;
    for (Component* component : sendMessageTarget->GetAll<Component>())
        if (component->CallMethod(method))
            return;
}
