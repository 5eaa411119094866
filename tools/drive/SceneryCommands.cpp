#include "Driver.h"
#include "DriverCommands.h"

#include "duel/EnvironmentObject.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "duel/LocationMovingObject.h"
#include "duel/LunarRover.h"
#include "engine/Graphics.h"
#include "engine/SceneObject.h"
#include "render/EffectSpawner.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <cstdio>

// What lives in the scenery costs little: the same match is timed with and without it, by turns, since the machine has
// other work too.

template <class T>
static void Collect(const Location& location, std::vector<Ref<SceneObject>>& living)
{
    for (const T* one : location.Owner()->GetAllInChildren<T>())
        living.push_back(one->Owner());
}

static double FrameTime() // milliseconds
{
    using Time = std::chrono::steady_clock;
    const Time::time_point start = Time::now();
    Driver::AdvanceFrame();
    Graphics::Finish();
    return std::chrono::duration<double, std::milli>(Time::now() - start).count();
}

static double Median(std::vector<double>& values)
{
    const auto middle = values.begin() + static_cast<std::ptrdiff_t>(values.size() / 2);
    std::nth_element(values.begin(), middle, values.end());
    return *middle;
}

static std::string TimeScenery(DriverArguments&)
{
    constexpr int turns = 60, framesInTurn = 10;
    const Level* level = LevelsManager::Instance()->CurrentLevel();
    if (!level || !level->Location())
        throw DriverError("there is no scenery");
    std::vector<Ref<SceneObject>> living;
    Collect<EffectSpawner>(*level->Location(), living);
    Collect<EnvironmentObject>(*level->Location(), living);
    Collect<LocationMovingObject>(*level->Location(), living);
    Collect<LunarRover>(*level->Location(), living);

    std::array<std::vector<double>, 2> times; // without and with
    for (int turn = 0; turn < turns; turn++)
    {
        const bool isShown = turn % 2 == 1;
        for (const Ref<SceneObject>& one : living)
            if (one)
                one->SetActive(isShown);
        Driver::AdvanceFrame(); // in which they come or go
        for (int frame = 0; frame < framesInTurn; frame++)
            times[isShown].push_back(FrameTime());
    }
    const double without = Median(times[false]), with = Median(times[true]);
    std::array<char, 128> text{};
    std::snprintf(text.data(), text.size(), "%zu live there: %.2f ms a frame, %.2f without them; %.1f %%",
                  living.size(), with, without, 100 * (with - without) / with);
    return text.data();
}

static const DriverCommands::Adder command({"scenery", "", "says what its life costs of a frame", TimeScenery});
