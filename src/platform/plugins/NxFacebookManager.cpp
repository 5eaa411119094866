#include "platform/plugins/NxFacebookManager.h"

#include "core/Json.h"

void NxFacebookManager::Initialize()
{
    const NxFacebookSettings& settings = *NxFacebookSettings::Instance();
    CallStatic("NxFacebookInit", settings.appID, settings.displayName, settings.clientToken);
}

void NxFacebookManager::LoginWithGetData()
{
    constexpr std::monostate nobody; // instead of the callbacks for the profile, friends and e-mail address
    CallStatic("NxFacebookLoginWithGetData", &ActivatedFacebookLogin, nobody, nobody, nobody, &CurrentUserToken);
}

void NxFacebookManager::Logout()
{
    CallStatic("NxFacebookLogout", &ActivatedFacebookLogin);
    _currentUserProfile.reset();
    _currentUserFriends.reset();
    _currentUserEmail.clear();
    _currentUserAccessToken.clear();
}

std::string NxFacebookManager::GetCurrentUserToken()
{
    if (_isLogin)
        CallStatic("NxFacebookGetCurrentUserToken", &CurrentUserToken);
    return _currentUserAccessToken;
}

void NxFacebookManager::CurrentUserToken(const std::string& token)
{
    _currentUserAccessToken = token;
    OnTokenGet(token);
}

template <class T>
static void Take(const std::string& json, std::optional<T>& known)
{
    if (std::optional<T> told = JsonConvert::DeserializeObject<T>(json))
        known = std::move(told);
}

void NxFacebookManager::CurrentUserProfile(const std::string& profile) { Take(profile, _currentUserProfile); }
void NxFacebookManager::CurrentUserFriends(const std::string& friends) { Take(friends, _currentUserFriends); }
