#include "Losses.h"

#include "OnlineMatch.h"
#include "ProcessPool.h"

#include <algorithm>
#include <cstdio>
#include <string>

constexpr Line line{5, 2, 0};

// The matches go through all combinations of way, moment and side, with varying delays.
static Loss LossOf(int number, bool isThroughService)
{
    constexpr Loss::Way inMemory[] = {Loss::Killed, Loss::CutOff, Loss::Background},
                        throughService[] = {Loss::Killed, Loss::Frozen, Loss::Background};
    constexpr int32_t ways = 3, moments = 4, longestBattle = 1500, longestScene = 120; // the last two in frames
    Loss loss;
    loss.way = (isThroughService ? throughService : inMemory)[number % ways];
    loss.moment = static_cast<Loss::Moment>(number / ways % moments);
    loss.side = number / (ways * moments) % 2;
    loss.delay = number * 97 % (loss.moment == Loss::InBattle ? longestBattle : longestScene);
    return loss;
}

// Whether both devices reacted as they should. A killed one can't react and isn't checked.
static bool IsRight(const Loss& loss, const Seen& lost, const Seen& left)
{
    constexpr double longestSilence = 6; // seconds
    const bool isTold = left.newsTime > 0;
    const bool isLeftRight = left.hasStopped && !left.isStuck && isTold == !lost.wasDecided && !left.wasOwnLine &&
                             left.newsTime <= lost.lossTime + longestSilence;
    if (loss.way == Loss::Killed)
        return isLeftRight;
    const bool isOwnLine = loss.way != Loss::Background && !lost.wasDecided;
    return isLeftRight && lost.hasStopped && !lost.isStuck && lost.wasOwnLine == isOwnLine;
}

static void Explain(int number, const Loss& loss, const Seen& lost, const Seen& left)
{
    constexpr std::string_view ways[] = {"", "killed", "cut off", "frozen", "sent to the background"},
                               moments[] = {"battle", "finishing state", "finishing scene", "decision"};
    const auto tell = [](const Seen& device) {
        return std::string(device.hasStopped ? "" : "didn't come through, ") + (device.isStuck ? "is stuck, " : "") +
               (device.newsTime == 0 ? "isn't told"
                : device.wasOwnLine  ? "is told of its own line"
                                     : "is told");
    };
    std::printf("%4d %s %d frames after the begin of the %s: the other %s%s; itself %s\n", number,
                ways[loss.way].data(), loss.delay, moments[loss.moment].data(), tell(left).c_str(),
                left.newsTime > 0 ? (" after " + std::to_string(left.newsTime - lost.lossTime) + " s").c_str() : "",
                tell(lost).c_str());
}

static bool PlayAll(int matches, bool isThroughService)
{
    const std::span seen = SharedMemory<Seen>(static_cast<size_t>(matches) * 2);
    OnAllCores(matches, [&](int number) {
        PlayMatch(number, isThroughService ? nullptr : &line, &seen[static_cast<size_t>(number) * 2],
                  LossOf(number, isThroughService));
    });

    int right = 0, lossless = 0, told = 0;
    double slowest = 0;
    for (int number = 0; number < matches; number++)
    {
        const Loss loss = LossOf(number, isThroughService);
        const Seen* devices = &seen[static_cast<size_t>(number) * 2];
        const Seen &lost = devices[loss.side], &left = devices[1 - loss.side];
        if (lost.lossTime == 0) // the match never reached the moment of the loss
        {
            lossless++;
            continue;
        }
        if (IsRight(loss, lost, left))
            right++;
        else
            Explain(number, loss, lost, left);
        told += left.newsTime > 0;
        slowest = std::max(slowest, left.newsTime - lost.lossTime);
    }
    std::printf("as it should be                 %d of %d\n", right, matches - lossless);
    std::printf("told in a popup                 %d, after %.1f s at most\n", told, slowest);
    return right == matches - lossless;
}

bool CheckLosses(int matches, int series)
{
    if (series == 1)
        return PlayAll(matches, false);
    return WithService([matches] { return PlayAll(matches, true); });
}
