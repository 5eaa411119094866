/*
 * Loads a leaderboard's scores in one or two requests through NxSocialGPGS. A list that isn't
 * limited to the current player is followed by a second request, for the player's own score.
 * `loading` stays true until the last reply, and shared_from_this() requires that a shared_ptr
 * already owns the board.
 */
#include "platform/plugins/NxLeaderboardGPGS.h"

#include "platform/plugins/NxSocialGPGS.h"

void NxLeaderboardGPGS::LoadScores(std::function<void(bool)> callback)
{
    loading = true;
    NxSocialGPGS::Instance().LoadScores(
        id, configuration, [self = shared_from_this(), callback = std::move(callback)](const auto& loaded) {
            const bool isGood = loaded && !loaded->empty();
            if (isGood)
                self->scores = *loaded;
            if (isGood && self->configuration.leaderboardType != NxLeaderboardType::CurrentPlayer)
            {
                // The caller then gets the result of this second request: false if the player has
                // no score, although `scores` is filled.
                self->LoadLocalUserScore(callback);
                return;
            }
            self->loading = false;
            if (callback)
                callback(isGood);
        });
}

void NxLeaderboardGPGS::LoadLocalUserScore(std::function<void(bool)> callback)
{
    loading = true;
    NxSocialGPGS::Instance().LoadScores(
        id, {.timeScope = configuration.timeScope, .rowCount = -1},
        [self = shared_from_this(), callback = std::move(callback)](const auto& loaded) {
            self->loading = false;
            const bool isGood = loaded && !loaded->empty();
            if (isGood)
                self->localUserScore = loaded->front();
            if (callback)
                callback(isGood);
        });
}
