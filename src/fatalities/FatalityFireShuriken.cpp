#include "fatalities/FatalityFireShuriken.h"

#include "duel/Level.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "fatalities/FatalityEffect.h"
#include "fatalities/SceneProp.h"
#include "sound/AudioManager.h"

static const NamedComponent<FatalityFireShuriken> named;

Routine FatalityFireShuriken::CrashCharacter()
{
    const Vector3 portal = holePosition + portalOffset;
    FatalityEffect::EmitEffect(holeEffectPrefab, CurrentLevel()->GetTransform(), portal, {});
    AudioManager::PlayAudioWithKey("fire_shuriken_fatality_explode");
    RainingBlood(portal);
    for (const AssetLink& piece : partsOfBody)
    {
        ThrowOut(piece, portal);
        co_await Seconds(timeBetweenBodiesPartsAppear);
    }
    RainingBlood(portal);
    AudioManager::StopAudioWithKey("fire_shuriken_fatality_explode");
    FatalityBase::PlayCrowdHappySound();
}

void FatalityFireShuriken::ThrowOut(const AssetLink& piece, Vector3 portal)
{
    constexpr float way = 260, lift = 380, spin = 9; // units/s, radians/s
    SceneObject* object = piece.GetInstance();
    auto* prop = object ? object->Get<SceneProp>() : nullptr;
    if (!prop)
        return;
    object->SetLayer(Layer::CharacterGuts);
    object->SetParent(CurrentLevel()->GetTransform());
    object->SetPosition(portal);
    prop->Throw({Random::Game.Range(-way, way), Random::Game.Range(0, lift), 0}, Random::Game.Range(-spin, spin));
}

Routine FatalityFireShuriken::RainingBlood(Vector3 portal)
{
    for (int32_t splash = 0; splash < bloodEffectMultiplier; splash++)
    {
        FatalityEffect::EmitEffect(bloodEffectPrefab, CurrentLevel()->GetTransform(), portal,
                                   splash % 2 ? bloodDirectionAngleUp : bloodDirectionAngleDown);
        co_await Seconds(timeBetweenBodiesPartsAppear);
    }
}
