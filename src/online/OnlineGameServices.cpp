#include "online/OnlineGameServices.h"

#include "ui/GUIPopupManager.h"

void OnlineGameServices::ReportScore(int32_t score, const std::string& board, Action<bool> onFinished)
{
    service.Ask("PUT", "/scores/" + board, {{"value", score}},
                [onFinished = std::move(onFinished)](const OnlineService::Answer& answer) mutable {
                    onFinished(answer.isGood);
                });
}

void OnlineGameServices::ShowLeaderboardUI() { GUIPopupManager::Instance()->ShowPopupOver(PopupType::Scores); }

void OnlineGameServices::ShowAchievementsUI() { GUIPopupManager::Instance()->ShowPopupOver(PopupType::NoAchievements); }
