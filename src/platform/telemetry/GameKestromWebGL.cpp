/*
 * Draws three debug buttons and turns clicks into calls on the KestromManager base class. The
 * first frame builds the user and session ids that the start button and SendClientInit pass on;
 * until then both are empty.
 */
#include "platform/telemetry/GameKestromWebGL.h"

#include "core/CustomGUI.h"
#include "core/GUI.h"
#include "engine/Clock.h"
#include "platform/publisher/PluginsUtils.h"

#include <nlohmann/json.hpp>

void GameKestromWebGL::OnEnable()
{
    ListenWhileEnabled(CustomGUI::OnDebugGUI, &GameKestromWebGL::CustomGUI_OnDebugGUI);
}

void GameKestromWebGL::OnFirstFrame()
{
    userID = PluginsUtils::GetUserId();
    sessionID = "session_" + std::to_string(Clock::NowLocal());
    SetUserId(userID);
    SetSessionId(sessionID);
}

void GameKestromWebGL::SendClientInit(bool isFacebookUser)
{
    PostClientInitEvent(isFacebookUser ? "facebookID" : "", isFacebookUser ? "facebookIDforBusiness" : "", userID,
                        sessionID);
}

void GameKestromWebGL::CustomGUI_OnDebugGUI()
{
    if (GUI::Button({10, 50, 200, 50}, "StartKestrom"))
    {
        // The suffix grows with each click: a userID of "u" gives "u_1", then "u_2". userID itself
        // stays unchanged.
        SetUserId(userID + "_" + std::to_string(++startCount));
        KestromStart();
    }
    if (GUI::Button({300, 50, 200, 50}, "StopKestrom"))
        KestromStop();
    if (GUI::Button({10, 150, 200, 50}, "AddEvent"))
        PostEvent("init", {{"country", "XX"}, {"wallet_nuggets", 12}, {"wallet_passes", 34}});
}
