#pragma once

#include "core/ScriptableSingleton.h"
#include "engine/Event.h"
#include "platform/native/AndroidManifestElement.h"
#include "platform/native/NxAndroidJavaSingletone.h"

#include <map>
#include <optional>

// Signs the player in to a social network. What the network reports about the player is never saved.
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
    static std::string GetCurrentUserToken(); // the last known token; OnTokenGet passes newer ones
    static void GetUserProfile() {}
    static void GetUserEmail() {}
    static void GetUserFriends() {}

    // Callbacks for the plug-in. A profile or a list of friends that can't be read is ignored.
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

    static std::string URLScheme() { return "fb" + Instance()->appID; } // the network's app uses it to open the game
    static std::vector<AndroidManifestElement> AndroidManifestElements()
    {
        return AndroidManifestElement::WithKey(Instance()->androidManifestElements, Instance()->appID, 2);
    }

    REFLECT(NxFacebookSettings, appID, displayName, clientToken, linkFrameworks, androidManifestElements)
};
