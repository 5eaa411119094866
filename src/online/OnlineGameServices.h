#pragma once

#include "platform/GameServices.h"
#include "platform/OnlineService.h"

// Lets the game use its online service for scores and the player's account.
class OnlineGameServices final : public GameServices
{
public:
    explicit OnlineGameServices(OnlineService& service) : service(service) {}

    bool IsAuthenticated() const override { return !service.LocalPlayer().id.empty(); }
    std::string UserName() const override { return service.LocalPlayer().name; }
    void Authenticate(Action<bool> onFinished) override { service.SignIn(std::move(onFinished)); }
    void ReportScore(int32_t score, const std::string& board, Action<bool> onFinished) override;
    void ShowLeaderboardUI() override;
    void ShowAchievementsUI() override;

private:
    OnlineService& service;
};
