#include "weapons/Shotgun.h"

#include "engine/ComponentNames.h"
#include "sound/AudioManager.h"
#include "weapons/Emission.h"

static const NamedComponent<Shotgun> ADDED;

void Shotgun::OnFired()
{
    if (SceneObject* flash = ShowEffect(shootEffectPrefab, GetTransform(), GetTransform()->Position()))
        flash->SetRotation(GetTransform()->Rotation());
    AudioManager::PlayAudioWithKey("shotgun_activation");
}

void Shotgun::EmitObjects()
{
    if (Emission* emission = CachedEmission())
        emission->EmitObjects(level, GetTransform()->Position(), GetTransform()->Right().XY().Angle(), bulletSpeed);
}
