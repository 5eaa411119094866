#pragma once

#include "engine/Event.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <string>

// The device's own store of the player's progress. Without one nobody is signed in there, and nothing is asked.
class NxICloudManager : public NxAndroidJavaSingletone<NxICloudManager>
{
public:
    static inline Event<std::string> OnProgressDownloaded;
    static inline Event<> OnICloudLoginFailed, OnProgressDownloadFailed, OnProgressUploaded;

    static void Initialize() // whoever wants to hear the answers listens by then
    {
        CallStatic("NxICloudInit", OnProgressDownloaded, OnICloudLoginFailed, OnProgressDownloadFailed,
                   OnProgressUploaded);
    }
    static bool IsLocalPlayerAuthenticated() { return CallStatic<bool>("NxICloudIsLocalPlayerAuthenticated"); }
    static void DownloadData() { CallStatic("NxICloudDownloadData"); }
    static void UploadData(const std::string& data) { CallStatic("NxICloudUploadData", data); }
    static void OpenGameCenter() { CallStatic("NxICloudOpenGameCenter"); }
    static void OpenICloud() { CallStatic("NxICloudOpenICloud"); }

    // From the store, on the main thread
    static void ProgressDownloaded(const std::string& data) { OnProgressDownloaded(data); }
    static void LoginFailed() { OnICloudLoginFailed(); }
    static void ProgressDownloadFailed() { OnProgressDownloadFailed(); }
    static void ProgressUploaded() { OnProgressUploaded(); }
};
