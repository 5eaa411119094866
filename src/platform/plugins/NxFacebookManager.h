#pragma once

#include "core/ScriptableSingleton.h"
#include "engine/Event.h"
#include "platform/native/AndroidManifestElement.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <map>
#include <optional>

// Signs the player in at a social network. What it tells of him is kept only while the game runs.
class NxFacebookManager : public NxAndroidJavaSingletone<NxFacebookManager>
{
public:
    struct UserProfile
    {
        std::string id, cover, name, first_name, last_name, age_range, link, gender, locale, picture, timezone,
            updated_time, verified;

        REFLECT(UserProfile, id, cover, name, first_name, last_name, age_range, link, gender, locale, picture, timezone,
                updated_time, verified)
    };
    struct UserFriends
    {
        std::vector<UserProfile> data;

        REFLECT(UserFriends, data)
    };

    static inline Event<std::string> OnTokenGet;

    static void Initialize();
    static void LogEvent(std::string_view /*name*/, double /*valueToSum*/,
                         const std::map<std::string, std::string>* /*parameters*/ = nullptr)
    {
    }

    static void Login() {}
    static void LoginWithGetData();
    static void Logout();
    static bool IsLogin() { return _isLogin = CallStatic<bool>("NxFacebookIsLogin"); }
    static std::string GetCurrentUserToken(); // the last known one; a newer one may follow by OnTokenGet
    static void GetUserProfile() {}
    static void GetUserEmail() {}
    static void GetUserFriends() {}

    // From the plug-in. Empty texts change nothing.
    static void ActivatedFacebookLogin(bool isLogin) { _isLogin = isLogin; }
    static void CurrentUserToken(const std::string& token);
    static void CurrentUserProfile(const std::string& profile);
    static void CurrentUserFriends(const std::string& friends);
    static void CurrentUserEmail(const std::string& email) { _currentUserEmail = email; }

    static inline std::optional<UserProfile> _currentUserProfile;
    static inline std::optional<UserFriends> _currentUserFriends;
    static inline std::string _currentUserEmail;

private:
    static inline bool _isLogin = false;
    static inline std::string _currentUserAccessToken;
};

struct NxFacebookSettings : ScriptableSingleton<NxFacebookSettings>
{
    std::string appID, displayName, clientToken;
    bool linkFrameworks = true;
    std::vector<AndroidManifestElement> androidManifestElements;

    static std::string URLScheme() { return "fb" + Instance()->appID; } // opens this app from the network's
    static std::vector<AndroidManifestElement> AndroidManifestElements()
    {
        return AndroidManifestElement::WithKey(Instance()->androidManifestElements, Instance()->appID, 2);
    }

    REFLECT(NxFacebookSettings, appID, displayName, clientToken, linkFrameworks, androidManifestElements)
};
