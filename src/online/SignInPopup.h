#pragma once

#include "ui/GUIPopup.h"

class GUIButton;

// Progress in the cloud needs an account. Its button leads to where the device signs in.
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
