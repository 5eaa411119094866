#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Tells the player that saving to the cloud needs an account. The button opens the device's page for signing in.
class SignInPopup : public GUIPopup
{
public:
    void OnEnable() override;

protected:
    static SceneObject* Make(SignInPopup* popup, class InterfaceParts& ui, const std::string& texts);

private:
    virtual void SignIn() = 0;
    void LoginButton_OnClick();

    Ref<GUIButton> loginButton;

    REFLECT(SignInPopup, loginButton)
};

class GameCenterLoginPopup : public SignInPopup
{
public:
    static SceneObject* MakeTemplate();

private:
    void SignIn() override;
    REFLECT(GameCenterLoginPopup)
};

class ICloudLoginPopup : public SignInPopup
{
public:
    static SceneObject* MakeTemplate();

private:
    void SignIn() override;
    REFLECT(ICloudLoginPopup)
};
