/*
 * Wraps the module's events in C++ objects that own a native handle. Constructing an event creates
 * the handle, the setters fill fields through it, Post submits it and the destructor releases it.
 * All operations run through TelemetryEvent::Call, which joins the event's name and the
 * operation's name into the name of a module function and turns the number it returns into a
 * Result. The derived types hold no data of their own: they fix the name and offer setters for
 * their fields.
 */
#pragma once

#include "engine/Reflect.h"
#include "platform/native/NativeClass.h"

// The publisher's telemetry events with typed fields, for its native telemetry module. Without that module, the
// functions of an event do nothing and return Ok.
namespace KestromSimple
{
struct SymbolLocation
{
    static constexpr const char* NativeSymbolLocation = "cvkestrom";
};

// The module's result codes.
ENUM(Result, Ok = 0, DataIsNull = 1, OutOfMemory = 2, PostFailed = 3, ClientGameVersionInvalid = 4,
     ClientGameVersionTooBig = 5, CountryInvalid = 6, CountryRequired = 7, CountryTooBig = 8, CurrencyAmountInvalid = 9,
     CurrencyAmountRequired = 10, CurrencyNameInvalid = 11, CurrencyNameRequired = 12, CurrencyNameTooBig = 13,
     DateOfBirthInvalid = 14, DisplayNameInvalid = 15, DisplayNameTooBig = 16, DurationRequired = 17, EmailInvalid = 18,
     EmailTooBig = 19, EventIdInvalid = 20, EventIdTooBig = 21, FacebookIdForBusinessInvalid = 22,
     FacebookIdForBusinessTooBig = 23, FacebookIdInvalid = 24, FacebookIdTooBig = 25, GenderInvalid = 26,
     GenderTooBig = 27, GoogleGamerIdInvalid = 28, GoogleGamerIdTooBig = 29, GooglePlusIdInvalid = 30,
     GooglePlusIdTooBig = 31, LoginTypeInvalid = 38, LoginTypeTooBig = 39, MatchIdInvalid = 40, MatchIdTooBig = 41,
     CorvaneIdInvalid = 42, CorvaneIdTooBig = 43, NewVersionInvalid = 44, NewVersionRequired = 45,
     NewVersionTooBig = 46, NotificationIdInvalid = 47, NotificationIdTooBig = 48, OldVersionInvalid = 49,
     OldVersionTooBig = 50, PlatformInvalid = 51, PlatformTooBig = 52, ProductFamilyInvalid = 53,
     ProductFamilyRequired = 54, ProductFamilyTooBig = 55, ProductIdInvalid = 56, ProductIdRequired = 57,
     ProductIdTooBig = 58, ProductSubFamilyInvalid = 59, ProductSubFamilyTooBig = 60, PushTokenInvalid = 63,
     PushTokenTooBig = 64, ServerVersionInvalid = 68, ServerVersionTooBig = 69, NotImplemented = 74, InvalidResult = 75)

Result castIntToResult(int32_t value); // InvalidResult for an unknown number

// The base class of all events. The module has a function for each event and operation, such as "ClientInitSetGender".
class TelemetryEvent
{
public:
    // For ClientInit this calls "ClientInitCreate". If that yields 0, the event has no handle and
    // its later operations are skipped.
    explicit TelemetryEvent(const std::string& name)
        : name(name), Instance(Implementation().CallStatic<int64_t>(name + "Create"))
    {
    }
    // A copy would hold the same handle, and both destructors would release it.
    TelemetryEvent(const TelemetryEvent&) = delete;
    // Not virtual, so an event made with new has to be deleted through its own type and not
    // through a TelemetryEvent pointer.
    ~TelemetryEvent() { DestroyInstance(); }
    void DestroyInstance();
    // Releases the handle early. Setters and Post can still be called afterwards, but they return
    // Ok without reaching the module.
    void Dispose() { DestroyInstance(); }

    // These generic setters take a free key, for fields that have no setter of their own. The
    // declared parameter type is what Call passes on, so SetLong hands over 64 bits even when the
    // caller gives it an int.
    Result SetLong(const std::string& key, int64_t value) { return Call("SetLong", key, value); }
    Result SetInt(const std::string& key, int32_t value) { return Call("SetInt", key, value); }
    Result SetDouble(const std::string& key, double value) { return Call("SetDouble", key, value); }
    Result SetBoolean(const std::string& key, bool value) { return Call("SetBoolean", key, value); }
    Result SetString(const std::string& key, const std::string& value) { return Call("SetString", key, value); }
    Result SetDate(const std::string& key, const std::string& value) { return Call("SetDate", key, value); }
    Result SetDate(const std::string& key, int32_t year, int32_t month, int32_t day)
    {
        // The parts aren't checked: 2001, 2, 3 becomes "2001-02-03", and a month of 13 would be
        // written as "13".
        return SetDate(key, DateText(year, month, day));
    }
    // Takes text, so an amount such as 0.10 is passed on as written and not rounded to a double.
    Result SetDecimal(const std::string& key, const std::string& value) { return Call("SetDecimal", key, value); }

    // Posting keeps the handle. It is released by Dispose or the destructor, not by this call.
    Result Post() { return Call("Post"); }

protected:
    template <class... Values>
    Result Call(const std::string& operation, const Values&... values) const
    {
        // Because of this, Ok alone doesn't prove that the module has seen the value.
        if (!Instance)
            return Result::Ok;
        // For example, SetEmail on a ClientInit calls "ClientInitSetEmail" with the handle and the
        // text, and a returned 18 becomes EmailInvalid. A number without a name becomes
        // InvalidResult.
        return castIntToResult(Implementation().CallStatic<int32_t>(name + operation, Instance, values...));
    }
    static std::string DateText(int32_t year, int32_t month, int32_t day); // 2001-02-03

private:
    // Static, so the constructor can use it while the object is still being built.
    static NativeClass Implementation() { return NativeClass(SymbolLocation::NativeSymbolLocation); }

    // The first half of the module's function names, so it has to match their spelling exactly. A
    // wrong name isn't noticed when compiling.
    std::string name;
    int64_t Instance; // the module's handle for this event; 0: none
};

struct Init : TelemetryEvent
{
    Init() : TelemetryEvent("Init") {}
    Result SetServerVersion(const std::string& value) { return Call("SetServerVersion", value); }
    Result SetLoginType(const std::string& value) { return Call("SetLoginType", value); }
};

struct ClientInit : TelemetryEvent
{
    ClientInit() : TelemetryEvent("ClientInit") {}
    Result SetNotificationsEnabled(bool value) { return Call("SetNotificationsEnabled", value); }
    Result SetPushToken(const std::string& value) { return Call("SetPushToken", value); }
    Result SetClientGameVersion(const std::string& value) { return Call("SetClientGameVersion", value); }
    Result SetAdvertisingTrackingEnabled(bool value) { return Call("SetAdvertisingTrackingEnabled", value); }
    Result SetFacebookId(const std::string& value) { return Call("SetFacebookId", value); }
    Result SetFacebookIdForBusiness(const std::string& value) { return Call("SetFacebookIdForBusiness", value); }
    Result SetGooglePlusId(const std::string& value) { return Call("SetGooglePlusId", value); }
    Result SetGoogleGamerId(const std::string& value) { return Call("SetGoogleGamerId", value); }
    Result SetCorvaneId(const std::string& value) { return Call("SetCorvaneId", value); }
    Result SetDateOfBirth(const std::string& value) { return Call("SetDateOfBirth", value); }
    // Ends in the text overload above, so both forms use the same module function and the same
    // yyyy-mm-dd layout.
    Result SetDateOfBirth(int32_t year, int32_t month, int32_t day)
    {
        return SetDateOfBirth(DateText(year, month, day));
    }
    Result SetGender(const std::string& value) { return Call("SetGender", value); }
    Result SetEmail(const std::string& value) { return Call("SetEmail", value); }
    Result SetDisplayName(const std::string& value) { return Call("SetDisplayName", value); }
    Result SetNotificationId(const std::string& value) { return Call("SetNotificationId", value); }
};

// Has no fields of its own; further values go in through the generic setters with a key.
struct Session : TelemetryEvent
{
    Session() : TelemetryEvent("Session") {}
};

struct Match : TelemetryEvent
{
    Match() : TelemetryEvent("Match") {}
    Result SetMatchId(const std::string& value) { return Call("SetMatchId", value); }
    Result SetDuration(int64_t value) { return Call("SetDuration", value); }
};

// The result codes include a "Required" code for the currency name, currency amount, product id
// and product family, but none for the event id or the product subfamily.
struct VirtualCurrencyPurchase : TelemetryEvent
{
    VirtualCurrencyPurchase() : TelemetryEvent("VirtualCurrencyPurchase") {}
    Result SetEventId(const std::string& value) { return Call("SetEventId", value); }
    Result SetCurrencyName(const std::string& value) { return Call("SetCurrencyName", value); }
    // The amount is text here too, unlike the numeric duration of a Match, so the caller does the
    // formatting.
    Result SetCurrencyAmount(const std::string& value) { return Call("SetCurrencyAmount", value); }
    Result SetProductId(const std::string& value) { return Call("SetProductId", value); }
    Result SetProductFamily(const std::string& value) { return Call("SetProductFamily", value); }
    Result SetProductSubFamily(const std::string& value) { return Call("SetProductSubFamily", value); }
};

// There is a NewVersionRequired code but no counterpart for the old version, which has only
// Invalid and TooBig.
struct ConfigUpdate : TelemetryEvent
{
    ConfigUpdate() : TelemetryEvent("ConfigUpdate") {}
    Result SetNewVersion(const std::string& value) { return Call("SetNewVersion", value); }
    Result SetOldVersion(const std::string& value) { return Call("SetOldVersion", value); }
};
} // namespace KestromSimple
