#pragma once

#include "core/AssetLink.h"
#include "engine/Component.h"

enum class CharacterNameType : int32_t;
class SkeletonAnimation;

// Where a fighter's idle effect is.
ENUM(IdleEffectPositionType, Background = 0, RightArm = 1, LeftArm = 2, LeftArmByEvent = 3, LeftArmByEventSecond = 4,
     Broom = 5, BroomSplash = 6, HammerFirst = 7, HammerSecond = 8, Skull = 9)

// A fighter's effects while he waits, such as a glow or money that falls from his hand. A row of idle_effects.json.
struct IdleEffects
{
    CharacterNameType character{};
    AssetLink backgroundIdleEffect, rightArmEffect, rightArmByEventEffect, rightArmByEventSecondEffect, broomEffect,
        broomSplashEffect, hammerIdleEffect, skullIdleEffect;

    REFLECT(IdleEffects, character, backgroundIdleEffect, rightArmEffect, rightArmByEventEffect,
            rightArmByEventSecondEffect, broomEffect, broomSplashEffect, hammerIdleEffect, skullIdleEffect)
};

class EmissionCharacter : public Component
{
public:
    // Also adds a GUIEffectCreator, which switches the effects on and off. Does nothing for a fighter without effects.
    static void AddTo(SkeletonAnimation* figure, CharacterNameType type);
    static bool HasEffects(CharacterNameType type);

    SceneObject* StartIdleEffect(SkeletonAnimation* figure, IdleEffectPositionType position) const; // may be none

private:
    const AssetLink& LinkFor(IdleEffectPositionType position) const;

    IdleEffects effects;

    REFLECT(EmissionCharacter, effects)
};
