#pragma once

#include "engine/Component.h"

// Opens the news board. Without news it stays hidden.
class NotificationButton : public Component
{
public:
    void enable() {}
    void disable() {}
    void show(bool) {}
    void setUnreadMessagesCounter(int32_t) {}

private:
    REFLECT(NotificationButton)
};
