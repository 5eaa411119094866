#pragma once

#include "core/SingletonComponent.h"
#include "ui/GUIPopup.h"

// Shows popups. There are none yet, so whoever asks for one gets none.
class GUIPopupManager : public SingletonComponent<GUIPopupManager>
{
public:
    GUIPopup* ShowPopup(PopupType, bool /*force*/, GUIPopup* /*over*/, bool /*isOverlayed*/, bool /*forceOnTop*/)
    {
        return nullptr;
    }
    void HideActivePopup(bool /*clearQueue*/) {}

    REFLECT(GUIPopupManager)
};
