/*
 * Defines what a telemetry service can be asked to do and how it reports back. Requests go down
 * through virtual functions with harmless defaults, so the class can itself be used as a service
 * that does nothing. Reports come up through static functions that put a call in CorvaneManager's
 * queue, from which the listener runs later. The listeners are static, so they belong to no single
 * service and stay in place when the service is exchanged.
 */
#pragma once

#include "platform/publisher/CorvaneManager.h"

#include <functional>
#include <map>
#include <nlohmann/json_fwd.hpp>
#include <string>

// The interface of a telemetry service for the publisher's games. A service overrides only what it supports. The other
// functions do nothing and return an empty value or 0.
class KestromImplementation
{
public:
    using Callback = std::function<void()>;
    using TransmissionSuccess = std::function<void(const std::string& receivedData, const std::string& request)>;
    using TransmissionFailure = std::function<void(int32_t errorCode, const std::string& request)>;
    using Texts = std::map<std::string, std::string>;
    using Parameters = std::map<std::string, nlohmann::json>; // values of any type

    // Lets a service be destroyed through a pointer to this interface.
    virtual ~KestromImplementation() = default;

    // These callbacks are called on the main thread. All services share them.
    void SetOnStartCallback(Callback callback) { onStart = std::move(callback); }
    // A setter replaces the earlier listener for all services, whichever object it is called on.
    // An empty function is allowed: Tell tests for it before calling.
    void SetOnStopCallback(Callback callback) { onStop = std::move(callback); }
    void SetSendSuccessCallback(Callback callback) { onSent = std::move(callback); }
    void SetSendErrorCallback(Callback callback) { onSendError = std::move(callback); }
    void SetTransmissionSuccessCallback(TransmissionSuccess callback) { onSuccess = std::move(callback); }
    void SetTransmissionFailureCallback(TransmissionFailure callback) { onFailure = std::move(callback); }

    // Called by the service, on any thread
    static void StartCallback() { Tell(onStart); }
    static void StopCallback() { Tell(onStop); }
    // receivedData is only a view and may point into a buffer that the service reuses after this
    // call returns. It is turned into a string here, before queueing, so that the listener reads
    // its own copy.
    static void TransmissionSuccessCallback(std::string_view receivedData, const std::string& requestTransmitted)
    {
        Tell(onSuccess, std::string(receivedData), requestTransmitted);
    }
    static void TransmissionFailureCallback(int32_t errorCode, const std::string& requestTransmitted)
    {
        Tell(onFailure, errorCode, requestTransmitted);
    }

    virtual void Setup(const std::string& /*gameId*/, const std::string& /*apiKey*/, const std::string& /*version*/,
                       const std::string& /*endpointUrl*/, const std::string& /*hmacKey*/)
    {
    }
    // The getters return the same empty value whether a service leaves them out or has nothing
    // set, so the result alone can't tell the two apart.
    virtual std::string GetAppVersion() const { return ""; }
    virtual void SetAppVersion(const std::string&) {}
    virtual std::string GetUserId() const { return ""; }
    virtual void SetUserId(const std::string&) {}
    virtual std::string GetSessionId() const { return ""; }
    virtual void SetSessionId(const std::string&) {}
    virtual std::string GetHost() const { return ""; }
    virtual void SetHost(const std::string&) {}
    virtual std::string GetGameId() const { return ""; }
    virtual void SetGameId(const std::string&) {}
    virtual std::string GetApiKey() const { return ""; }
    virtual void SetApiKey(const std::string&) {}
    virtual std::string GetHmacKey() const { return ""; }
    virtual void SetHmacKey(const std::string&) {}
    virtual std::string GetPathForSavedFile() const { return ""; }
    virtual void SetPathForSavedFile(const std::string&) {}
    virtual int32_t GetMaxNumberOfEventsPerPackage() const { return 0; }
    virtual void SetMaxNumberOfEventsPerPackage(int32_t) {}
    virtual int32_t GetTransmissionInterval() const { return 0; }
    virtual void SetTransmissionInterval(int32_t) {}
    virtual int32_t GetSerializationInterval() const { return 0; }
    virtual void SetSerializationInterval(int32_t) {}
    virtual void SetGameName(const std::string&) {}
    virtual void SetEnvironment(const std::string&) {}
    virtual void SetSender(const std::string&) {}

    virtual int32_t PostEvent(const std::string& /*eventType*/, const Parameters&) { return 0; }
    virtual int32_t PostClientInitEvent(bool /*pushNotificationsEnabled*/, const std::string& /*pushToken*/,
                                        const std::string& /*facebookID*/, const std::string& /*facebookIDforBusiness*/,
                                        const std::string& /*googlePlusID*/, const std::string& /*googleGamerID*/,
                                        const std::string& /*corvaneID*/, const std::string& /*dateOfBirth*/,
                                        const std::string& /*gender*/, const std::string& /*userID*/,
                                        const std::string& /*sessionID*/)
    {
        return 0;
    }
    virtual int32_t PostConfigurationUpdateEvent(const std::string& /*latestVersion*/,
                                                 const std::string& /*previousVersion*/)
    {
        return 0;
    }
    // Parameters go in as JSON values but come out as texts, so a service that supports both has
    // to give a number such as 12 back as a string.
    virtual Texts GetGlobalParameters() const { return {}; }
    // Only the forward declaration of the JSON type is included above. A file that builds
    // Parameters needs the full nlohmann/json.hpp, as GameKestromWebGL.cpp shows.
    virtual void SetGlobalParameters(const Parameters&) {}
    virtual void AddGlobalParameter(const std::string& /*key*/, const std::string& /*value*/) {}

    virtual void KestromStart() {}
    virtual void KestromStop() {}

private:
    // News is deduced by value, so a const std::string& argument arrives as a string of its own
    // and the queued call doesn't depend on the caller's variables.
    template <class Listener, class... News>
    static void Tell(const Listener& listener, News... news)
    {
        // The listener is captured by reference and the news by copy. The reference holds because
        // the listeners are static members; a local or temporary function passed here would be
        // gone when the queue runs.
        CorvaneManager::AddCallbackToQueue([&listener, news...] {
            // The test belongs inside the queued call. It reads the listener on the main thread,
            // where the setters run too, and it sees a listener that was replaced or cleared after
            // the report was queued.
            if (listener)
                listener(news...);
        });
    }

    static inline Callback onStart, onStop, onSent, onSendError; // only the main thread touches them
    static inline TransmissionSuccess onSuccess;
    static inline TransmissionFailure onFailure;
};
