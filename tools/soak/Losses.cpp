#include "Losses.h"

#include "OnlineMatch.h"
#include "ProcessPool.h"

#include <algorithm>
#include <cstdio>

constexpr Line line{5, 2, 0};

// Each way of being lost at each moment of a match, a little later each time.
static Loss LossOf(int number)
{
    constexpr int32_t ways = 3, moments = 4, longestBattle = 1500, longestScene = 120; // frames
    Loss loss;
    loss.way = static_cast<Loss::Way>(Loss::Killed + number % ways);
    loss.moment = static_cast<Loss::Moment>(number / ways % moments);
    loss.side = number / (ways * moments) % 2;
    loss.delay = number * 97 % (loss.moment == Loss::InBattle ? longestBattle : longestScene);
    return loss;
}

// What the one that is left sees, and the lost one, if its program still runs.
static bool IsRight(const Loss& loss, const Seen& lost, const Seen& left)
{
    constexpr int32_t longestSilence = 6 * 50; // frames
    const bool isTold = left.newsFrame > 0;
    const bool isLeftRight = left.hasStopped && !left.isStuck && isTold == !lost.wasDecided && !left.wasOwnLine &&
                             left.newsFrame < lost.lossFrame + longestSilence;
    if (loss.way == Loss::Killed)
        return isLeftRight;
    const bool isOwnTold = lost.newsFrame > 0;
    return isLeftRight && lost.hasStopped && !lost.isStuck &&
           isOwnTold == (loss.way == Loss::CutOff && !lost.wasDecided) && lost.wasOwnLine == isOwnTold;
}

bool CheckLosses(int matches)
{
    const std::span seen = SharedMemory<Seen>(static_cast<size_t>(matches) * 2);
    OnAllCores(matches,
               [&](int number) { PlayMatch(number, &line, &seen[static_cast<size_t>(number) * 2], LossOf(number)); });

    int right = 0, withoutLoss = 0, told = 0, slowest = 0;
    for (int number = 0; number < matches; number++)
    {
        const Loss loss = LossOf(number);
        const Seen* devices = &seen[static_cast<size_t>(number) * 2];
        const Seen &lost = devices[loss.side], &left = devices[1 - loss.side];
        if (lost.lossFrame == 0) // the match never came to that moment
        {
            withoutLoss++;
            continue;
        }
        const bool isRight = IsRight(loss, lost, left);
        right += isRight;
        told += left.newsFrame > 0;
        slowest = std::max(slowest, left.newsFrame - lost.lossFrame);
        constexpr const char *ways[] = {"", "killed", "cut off", "sent to the background"},
                             *moments[] = {"battle", "finishing state", "finishing scene", "decided"};
        if (!isRight)
            std::printf("%4d %s %d frames after %s%s: the other %s after %d frames%s%s; itself %s%s\n", number,
                        ways[loss.way], loss.delay, moments[loss.moment], lost.wasDecided ? " (decided)" : "",
                        left.newsFrame ? "told" : "not told", left.newsFrame - lost.lossFrame,
                        left.wasOwnLine ? ", of its own line" : "", left.isStuck ? ", stuck" : "",
                        lost.newsFrame ? "told" : "not told", lost.isStuck ? ", stuck" : "");
    }
    std::printf("as it should be                 %d of %d\n", right, matches - withoutLoss);
    std::printf("told in a popup                 %d, after %.1f s at most\n", told, slowest / 50.0);
    return right == matches - withoutLoss;
}
