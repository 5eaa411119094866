#pragma once

#include "engine/Event.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <string>

// The device's cloud storage for the player's progress. Without it, nobody is signed in, and calls do nothing.
class NxICloudManager : public NxAndroidJavaSingletone<NxICloudManager>
{
public:
    static inline Event<std::string> OnProgressDownloaded;
    static inline Event<> OnICloudLoginFailed, OnProgressDownloadFailed, OnProgressUploaded;

    static void Initialize() // call this after subscribing to the events
    {
        CallStatic("NxICloudInit", OnProgressDownloaded, OnICloudLoginFailed, OnProgressDownloadFailed,
                   OnProgressUploaded);
    }
    static bool IsLocalPlayerAuthenticated() { return CallStatic<bool>("NxICloudIsLocalPlayerAuthenticated"); }
    static void DownloadData() { CallStatic("NxICloudDownloadData"); }
    static void UploadData(const std::string& data) { CallStatic("NxICloudUploadData", data); }
    static void OpenGameCenter() { CallStatic("NxICloudOpenGameCenter"); }
    static void OpenICloud() { CallStatic("NxICloudOpenICloud"); }

    // Callbacks for the cloud storage, to be called on the main thread
    static void ProgressDownloaded(const std::string& data) { OnProgressDownloaded(data); }
    static void LoginFailed() { OnICloudLoginFailed(); }
    static void ProgressDownloadFailed() { OnProgressDownloadFailed(); }
    static void ProgressUploaded() { OnProgressUploaded(); }
};
