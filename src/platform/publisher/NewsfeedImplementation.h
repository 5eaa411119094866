#pragma once

#include <cstdint>

class NewsfeedManagerDeleagate;

// A board with the publisher's messages. This base class has no messages and opens nothing.
class NewsfeedImplementation
{
public:
    virtual ~NewsfeedImplementation() = default;

    virtual void StartNewsfeed(NewsfeedManagerDeleagate* /*managerDelegate*/) {}
    virtual bool ShowBoard() { return false; }
    virtual bool ShowUrgentBoard() { return false; }
    virtual void DismissBoard() {}
    virtual int32_t GetUnreadMessagesCount() { return 0; }
    virtual int32_t GetUnreadUrgentMessagesCount() { return 0; }
    virtual int32_t GetMessagesCount() { return 0; }
    virtual int32_t GetMinimumSessionDuration() { return 0; } // seconds
    virtual void SetMinimumSessionDuration(int32_t /*duration*/) {}
    virtual int32_t GetUrgentMessagesDelay() { return 0; } // seconds
    virtual void SetUrgentMessagesDelay(int32_t /*duration*/) {}
    virtual void SetSandBox(bool /*sandBoxMode*/) {}
    virtual void SetLogsEnabled(bool /*isEnabled*/) {}
    virtual void SetShowBadge(bool /*showBadge*/) {}
    virtual bool CanShowUrgentBoard() { return false; }
    virtual bool IsRunning() { return false; }
    virtual void Reset() {}
};

// A board that never has any messages.
class FakeNewsfeedImplementation : public NewsfeedImplementation
{
};
