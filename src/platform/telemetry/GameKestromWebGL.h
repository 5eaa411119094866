#pragma once

#include "platform/telemetry/KestromManager.h"

// Lets a developer speak to the telemetry by hand. Only who debugs it adds this to an object.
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
    static inline int32_t startCount = 0; // each start is another user's

    std::string userID, sessionID;

    REFLECT(GameKestromWebGL)
};
