#pragma once

#include "platform/telemetry/KestromManager.h"

// Debug buttons for the telemetry. The game itself never creates this component.
class GameKestromWebGL : public KestromManager
{
public:
    static GameKestromWebGL* Instance() { return instance; }

    void OnCreate() override { instance = this; }
    void OnEnable() override;
    void OnFirstFrame() override;

    void SendClientInit(bool isFacebookUser);

private:
    void CustomGUI_OnDebugGUI();

    static inline Ref<GameKestromWebGL> instance;
    static inline int32_t startCount = 0; // appended to the user id

    std::string userID, sessionID;

    REFLECT(GameKestromWebGL)
};
