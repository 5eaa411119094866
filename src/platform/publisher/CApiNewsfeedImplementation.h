#pragma once

#include "engine/Component.h"
#include "platform/native/NativeClass.h"
#include "platform/publisher/CorvaneManager.h"
#include "platform/publisher/NewsfeedManager.h"

// The publisher's native newsfeed module. It may call the callbacks on any thread.
class CApiNewsfeedImplementation : public Component, public NewsfeedImplementation
{
public:
    void StartNewsfeed(NewsfeedManagerDeleagate* managerDelegate) override;
    bool ShowBoard() override { return Ask("ShowBoard"); }
    bool ShowUrgentBoard() override { return Ask("ShowUrgentBoard"); }
    void DismissBoard() override { Module().CallStatic("DismissBoard"); }
    int32_t GetUnreadMessagesCount() override { return Count("GetUnreadMessagesCount"); }
    int32_t GetUnreadUrgentMessagesCount() override { return Count("GetUnreadUrgentMessagesCount"); }
    int32_t GetMessagesCount() override { return Count("GetMessagesCount"); }
    int32_t GetMinimumSessionDuration() override { return Count("GetMinimumSessionDuration"); }
    void SetMinimumSessionDuration(int32_t duration) override { Set("SetMinimumSessionDuration", duration); }
    int32_t GetUrgentMessagesDelay() override { return Count("GetUrgentMessagesDelay"); }
    void SetUrgentMessagesDelay(int32_t duration) override { Set("SetUrgentMessagesDelay", duration); }
    void SetSandBox(bool sandBoxMode) override { Set("SetSandBox", sandBoxMode); }
    void SetLogsEnabled(bool isEnabled) override { Set("SetLogsEnabled", isEnabled); }
    void SetShowBadge(bool showBadge) override { Set("SetShowBadge", showBadge); }
    bool CanShowUrgentBoard() override { return Ask("CanShowUrgentBoard"); }
    bool IsRunning() override { return Ask("IsRunning"); }
    void Reset() override { Module().CallStatic("Reset"); }

    // Conversions between the game's values and the module's
    static uint32_t BoolToUint(bool value) { return value ? 1 : 0; }
    static bool UintToBool(uint32_t value) { return value != 0; }
    static int32_t UintToInt(uint32_t value) { return static_cast<int32_t>(value); }

    // Callbacks for the module
    static void BoardWillAppearCallback() { Tell(&NewsfeedManagerDeleagate::OnBoardWillAppear); }
    static void BoardDidAppearCallback() { Tell(&NewsfeedManagerDeleagate::OnBoardDidAppear); }
    static void BoardWillDisappearCallback() { Tell(&NewsfeedManagerDeleagate::OnBoardWillDisappear); }
    static void BoardDidDisappearCallback() { Tell(&NewsfeedManagerDeleagate::OnBoardDidDisappear); }
    static void AvailabilityChangedCallback(uint32_t availability)
    {
        Tell(&NewsfeedManagerDeleagate::OnAvailabilityChanged, availability);
    }
    static void UnreadMessagesCountChangedCallback(uint32_t currentUnreadMessagesCount)
    {
        Tell(&NewsfeedManagerDeleagate::OnUnreadMessagesCountChanged, currentUnreadMessagesCount);
    }

private:
    static NativeClass Module() { return NativeClass("cvnewsfeed"); }
    static bool Ask(std::string_view question) { return Module().CallStatic<bool>(question); }
    static int32_t Count(std::string_view question) { return Module().CallStatic<int32_t>(question); }
    template <class Value>
    static void Set(std::string_view setting, Value value)
    {
        Module().CallStatic(setting, value);
    }
    template <class Operation, class... News>
    static void Tell(Operation operation, News... news)
    {
        CorvaneManager::Tell(manager, operation, news...);
    }

    static inline Ref<NewsfeedManagerDeleagate> manager;

    REFLECT(CApiNewsfeedImplementation)
};
