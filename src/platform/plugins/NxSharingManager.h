#pragma once

#include "engine/Event.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <concepts>

// The device's page on which the player chooses with whom to share something.
class NxSharingManager : public NxAndroidJavaSingletone<NxSharingManager>
{
public:
    static inline Event<int32_t> OnShareComplete, OnShareDismiss; // listeners ignore the number
    static inline Event<bool> OnSeriveOpened;

    static void Initialize() { CallStatic("NxSharingManagerInit"); }

    static void ShareAll(const std::string& text, const std::string& link);
    // `image` contains the bytes of the picture.
    static void ShareAll(const std::string& text, const std::string& link, const std::string& image);
    static void ShareService(const std::string& /*activity*/, const std::string& /*text*/, const std::string& /*link*/)
    {
    }

    // Only one social network's app can be opened by a link. OpenService() always returns false.
    static bool AvaliableService(const std::string& scheme) { return scheme.find("instagram") != std::string::npos; }
    static bool OpenService(const std::string& scheme);
    static void OpenInstagramLink(const std::string& link) { CallStatic("NxSharingOpenInstagramLink", link); }

    // Callbacks for the plug-in
    static void ShareServiceComplete(const std::string& /*activity*/) { OnShareComplete(0); }
    static void ShareServiceDismiss(const std::string& /*activity*/) { OnShareDismiss(0); }
    static void OpenService(std::same_as<bool> auto isOpened) { OnSeriveOpened(isOpened); }
};
