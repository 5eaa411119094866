#pragma once

#include "engine/Reflect.h"

// The character of a fighter. The numbers are stored and sent to the other player's device.
ENUM(CharacterNameType, None, Drummel, Alien, Anonymous, Beefy, Blonde, Catman, Chinese, Cosmonaut, Cthulhu, Mercenary,
     Donkey, Dracula, Farmer, Fireman, FireNinja, Fisherman, Footballer, Physicist, GrandMa, JesterGirl, Chemist,
     Hipster, Homeless, SteelSuit, HockeyMask, Julius, Huntress, Tavi, Rocker, Loki, Lumberjack, Magician, Plumber,
     HeadCook, MetalMan, Mime, Necromancer, Neko, Overlord, PhantomCreed, Pilot, Professor, PupilMichael, Veteran,
     RobinHood, Santa, Scout, Shark, Shopper, Droppel, SpaceLord, Spartan, Diruz, FrostNinja, Thor, ElfKing, NeonRider,
     Trooper, Gorvald, Streamer, UncleSam, Pyramid, BusinessMan, TreeMan, DoorKeeper, YarlAndVossk, Skater,
     WarriorPrincess, Archi, Rapper, BeastHunter, Miner, Schoolers, SchoolerLittle, Witch, Monica, HoodedArcher,
     ThorOdinson, MerraShark, HomelessUpgrade, DarkCosmonaut, Commandos)
