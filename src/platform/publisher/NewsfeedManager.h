#pragma once

#include "engine/Component.h"

// The publisher's news board. No news arrive, so it never opens.
class NewsfeedManager : public Component
{
public:
    bool isNewsfeedShowing = false;

    bool ShowBoard() { return false; }
    bool ShowUrgentBoard() { return false; }
    void DismissBoard() {}
    int32_t GetUnreadMessagesCount() const { return 0; }
    int32_t GetUnreadUrgentMessagesCount() const { return 0; }
    bool CanShowUrgentBoard() const { return false; }

    REFLECT(NewsfeedManager)
};
