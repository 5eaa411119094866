#include "fighters/GUIEffectCreator.h"

#include "core/GameObjectAnimationExtension.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "fighters/SkeletonRagdoll.h"

#include <array>

using Position = IdleEffectPositionType;

void GUIEffectCreator::OnEnable()
{
    skeletonAnimation = Owner()->Get<SkeletonAnimation>();
    ListenWhileEnabled(skeletonAnimation->State().OnEvent, &GUIEffectCreator::AnimationState_OnEvent);
    OnFrame();
}

void GUIEffectCreator::Switch(Position position, bool isOn)
{
    Ref<SceneObject>& effect = effects[position];
    if (!effect && isOn)
        effect = Owner()->Get<EmissionCharacter>()->StartIdleEffect(skeletonAnimation, position);
    if (!effect)
        return;
    if (isOn)
    {
        effect->SetActive(true);
        GameObjectAnimationExtension::PlayFX(effect);
        return;
    }
    GameObjectAnimationExtension::StopFX(effect, true);
    effect->SetActive(false);
}

// Whether the fighter stands in an idle animation, with or without a weapon.
bool GUIEffectCreator::IsWaiting() const
{
    const auto* ragdoll = Owner()->Get<SkeletonRagdoll>();
    const Animation* animation = skeletonAnimation->State().CurrentAnimation(0);
    return animation && animation->name.starts_with("idle") && !(ragdoll && ragdoll->IsActive());
}

void GUIEffectCreator::SwitchOff()
{
    isShown = false;
    for (auto& [position, effect] : effects)
        Switch(position, false);
}

void GUIEffectCreator::AnimationState_OnEvent(int32_t, const EventData* event)
{
    struct EffectEvent
    {
        std::string_view name;
        Position position;
        bool isOn;
    };
    static constexpr std::array events{EffectEvent{"Idle_Spill", Position::LeftArmByEvent, true},
                                       EffectEvent{"Idle_Spill_Beer", Position::LeftArmByEvent, true},
                                       EffectEvent{"Money_start", Position::LeftArmByEvent, true},
                                       EffectEvent{"Idle_Spill_End", Position::LeftArmByEvent, false},
                                       EffectEvent{"Idle_Spill_Beer_End", Position::LeftArmByEvent, false},
                                       EffectEvent{"Money_end", Position::LeftArmByEvent, false},
                                       EffectEvent{"Idle_Spill_Fries", Position::LeftArmByEventSecond, true},
                                       EffectEvent{"Idle_Spill_Fries_End", Position::LeftArmByEventSecond, false},
                                       EffectEvent{"Idle_Appear", Position::Broom, true},
                                       EffectEvent{"Idle_Disappear", Position::Broom, false},
                                       EffectEvent{"Idle_Effect", Position::BroomSplash, true},
                                       EffectEvent{"Effect_hammer_on", Position::HammerFirst, true},
                                       EffectEvent{"Effect_hammer_off", Position::HammerFirst, false},
                                       EffectEvent{"Effect_hammer2_on", Position::HammerSecond, true},
                                       EffectEvent{"Effect_hammer2_off", Position::HammerSecond, false},
                                       EffectEvent{"Steam", Position::Skull, true}};
    for (const EffectEvent& entry : events)
        if (entry.name == event->name)
            Switch(entry.position, entry.isOn);
}

void GUIEffectCreator::OnFrame()
{
    if (isShown && !IsWaiting())
        SwitchOff();
    else if (!isShown && IsWaiting())
    {
        isShown = true;
        Switch(Position::Background, true);
        Switch(Position::LeftArm, true);
    }
    // Whatever falls or rises from the weapon moves vertically, even if the weapon is tilted.
    for (const auto& [position, effect] : effects)
        if (effect && position != Position::Background && position != Position::LeftArm)
            effect->SetRotation({});
}
