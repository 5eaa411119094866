#pragma once

#include "engine/Reflect.h"

// The types of weapons, which also determine the finishing scenes. The numbers are part of the pictures' names, and are
// sent to the other player's device.
ENUM(WeaponType, None, Baguette, Card, Mjolnir, RainbowCat, Hatchet, Swordfish, LaserSword, Chainsaw, DubStepGrenade,
     NeonDisk, Jellyfish, Molotov, AcidBottle, RoadSign, Phone, Syringe, Spear, BurningBall, Shovel, Marshmallow,
     AxeGuitar, Sword, FireworkArrow, Gamepad, Kunai, Flag, AlienProbe, Propeller, Trident, TurtleShell, Arrow,
     OlympicSpear, JokerGrenade, FrozenSpear, MagicArrow, LoveArrow, Cat, Dog, Stick, TrashCan, Watermelon,
     EmittedHeart, Snowball, Boomerang, Machete, Rocket, Meat, FrostNinjaIce, Cleaver, Barrel, PlasmaGrenade, LongSword,
     Brick, Chair, Shuriken, Crowbar, HuntressArrow, Tomahawk, DiamondPickaxe, MagicSkull, Slingshot, USAFlag, BigKnife,
     Crossbar, Door, Medallion, Shield, Shotgun, Seed, Suitcase, Spinner, Skate, Jackhammer, PaperPlane,
     YarlAndBroskWeapon, Raccoon, Broomstick, Turkey, ArrowUpgrade, HatchetUpgrade, TrashCanUpgrade, MjolnirUpgrade,
     TridentUpgrade, FlagUpgrade)
