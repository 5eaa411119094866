#include "ui/GUIPopup.h"

#include "core/CustomDebug.h"
#include "engine/Clock.h"
#include "engine/Physics.h"
#include "engine/Renderer.h"
#include "render/FlatUIManager.h"

#include <algorithm>

REFLECT_FIELDS(GUIPopup, typePopup, touchBlocker, closeButton, useRealTimer, isNeedToReorderObjects, ForceOnTop)

void GUIPopup::OnEnable()
{
    if (closeButton)
        ListenWhileEnabled(closeButton->OnClick, &GUIPopup::CloseButton_OnClick);
}

void GUIPopup::Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    isHiding = false;
    shownAt = Clock::UnscaledTime();
    if (touchBlocker)
        touchBlocker->SetEnabled(true);
    isRealTimerEnable = useRealTimer;
    realTimerTime = 0;
    GUIControl::Show(std::move(onFinished), immediately, delay, callInvokes);
}

void GUIPopup::OnFrame()
{
    if (isRealTimerEnable)
        realTimerTime += Clock::UnscaledDeltaTime();
}

void GUIPopup::Hide(WhenDone onFinished, bool immediately, float delay, bool callInvokes)
{
    CustomDebug::Log("===>" + Owner()->Name() + " DO hide");
    isHiding = true;
    FlatUIManager::Instance()->SetInputEnabled(false);
    if (touchBlocker)
        touchBlocker->SetEnabled(false);
    isRealTimerEnable = false;
    realTimerTime = 0;
    OnPopupLeaves(this);

    auto whenHidden = [self = Ref(this), onFinished = std::move(onFinished)](GUIControl* hidden) mutable {
        onFinished(hidden);
        CustomDebug::Log("++++Enable");
        if (auto* touches = FlatUIManager::InstanceIfExist())
            touches->SetInputEnabled(true);
        if (!self)
            return;
        self->Owner()->SetActive(false);
        self->OnPopupHide(self);
    };
    GUIControl::Hide(std::move(whenHidden), immediately, delay, callInvokes);
}

bool GUIPopup::HasJustAppeared() const
{
    constexpr double surprise = 0.5; // seconds
    return Clock::UnscaledTime() - shownAt < surprise;
}

// A button may appear under the finger that has opened the popup. The second tap of a double click must not press it.
bool GUIPopup::CanBeTouched(const FlatUIItem* button) const { return button == closeButton || !HasJustAppeared(); }

void GUIPopup::BackButtonPressed()
{
    if (!isHiding)
        CloseButton_OnClick();
}

void GUIPopup::SetOrderInLayer(int32_t order)
{
    std::vector<Renderer*> renderers = Owner()->GetAllInChildren<Renderer>(true);
    std::sort(renderers.begin(), renderers.end(),
              [](const Renderer* a, const Renderer* b) { return a->sortingOrder < b->sortingOrder; });

    const Renderer* previous = nullptr;
    int32_t previousOrder = 0; // the old sortingOrder of `previous`
    for (Renderer* renderer : renderers)
    {
        renderer->sortingLayer = SortingLayer::Overlayer;
        if (!isNeedToReorderObjects)
            continue;
        const int32_t oldOrder = renderer->sortingOrder;
        renderer->sortingOrder = !previous                   ? order
                                 : oldOrder == previousOrder ? previous->sortingOrder
                                                             : previous->sortingOrder + 1;
        previous = renderer;
        previousOrder = oldOrder;
    }
    maxOrderInLayer = renderers.empty() ? 0 : renderers.back()->sortingOrder;
}
