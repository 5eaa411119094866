#include "Leftovers.h"

#include "Driver.h"
#include "DriverCommands.h"
#include "DuelPlayer.h"

#include "engine/LoadedPictures.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Texture.h"

#include <cstdio>
#include <map>
#include <utility>

using Holdings = std::map<std::string, int>; // how many objects or pictures, by name

static int TreeSize(const Transform* top)
{
    int size = 1;
    for (const Transform* child = top->FirstChild(); child; child = child->NextSibling())
        size += TreeSize(child);
    return size;
}

static Holdings WhatIsHeld()
{
    Holdings held;
    SceneObject* first = SceneObject::CreateTemplate("First"); // from here on all others can be reached
    first->SetAsFirstSibling();
    for (const Transform* top = first->NextSibling(); top; top = top->NextSibling())
        if (!top->IsDestroyed())
            held["template " + top->Object()->Name()] += TreeSize(top);
    first->Destroy();
    for (const SceneObject* top : Scene::Roots())
        held["object " + top->Name()] += TreeSize(top);

    Texture::ForgetUnused();
    for (const std::string& picture : LoadedPictures())
        held["picture of " + picture.substr(0, picture.find('/'))]++; // "weapons", whichever they are
    return held;
}

static Holdings HeldAfterMatch(const std::string& mode, uint64_t seed)
{
    constexpr float longestMatch = 3600, screenTime = 8; // seconds
    Random::Game.Seed(seed);
    DriverCommands::Run("duel 31 16 " + mode + " location Desert");
    if (!DuelPlayer(seed).Play(longestMatch))
        throw DriverError("the match doesn't end");
    Driver::Run(screenTime);
    DriverCommands::Run("screen Main");
    Driver::Run(screenTime);
    return WhatIsHeld();
}

// What is met for the first time may be kept, once.
static bool IsLevel(const char* mode, const Holdings& before, const Holdings& after)
{
    bool isLevel = true;
    for (const auto& [name, count] : after)
        if (const auto known = before.find(name); known != before.end() && count > known->second)
        {
            std::printf("%-12sleaves %d x %s\n", mode, count - known->second, name.c_str());
            isLevel = false;
        }
    return isLevel;
}

bool CheckLeftovers(int matches)
{
    Log::SetQuiet(true);
    DriverCommands::Run("start seed 1");
    bool isGood = true;
    for (const char* mode : {"computer", "human", "tournament", "apples", "birds"})
    {
        Holdings held = HeldAfterMatch(mode, 1);
        for (int match = 2; match <= matches; match++)
        {
            const Holdings before = std::exchange(held, HeldAfterMatch(mode, static_cast<uint64_t>(match)));
            isGood = IsLevel(mode, before, held) && isGood;
        }
    }
    Driver::Stop();
    return isGood;
}
