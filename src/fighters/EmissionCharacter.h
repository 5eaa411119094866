#pragma once

#include "core/AssetLink.h"
#include "engine/Component.h"

enum class CharacterNameType : int32_t;
class SkeletonAnimation;

// Where a fighter's idle effect is.
ENUM(IdleEffectPositionType, Background = 0, RightArm = 1, LeftArm = 2, LeftArmByEvent = 3, LeftArmByEventSecond = 4,
     Broom = 5, BroomSplash = 6, HammerFirst = 7, HammerSecond = 8, Skull = 9)

// What glows around a fighter, or falls from his hand, while he waits. Rows of idle_effects.json.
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
    // With a GUIEffectCreator, which plays the effects. A fighter without a row gets nothing.
    static void AddTo(SkeletonAnimation* figure, CharacterNameType type);
    static bool HasEffects(CharacterNameType type);

    SceneObject* StartIdleEffect(SkeletonAnimation* figure, IdleEffectPositionType position) const; // may be none

private:
    const AssetLink& LinkFor(IdleEffectPositionType position) const;

    IdleEffects effects;

    REFLECT(EmissionCharacter, effects)
};
