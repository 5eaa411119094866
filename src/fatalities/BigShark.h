#pragma once

#include "engine/Event.h"
#include "fatalities/SceneProp.h"

struct EventData;

// Leaps out of the ground with its mouth open. The jaw is a separate animation, drawn in front of the victim.
class BigShark : public SceneProp
{
public:
    Event<> OnBiten, OnContacted;

    void ReadRow(TableRow& row) override;
    void OnEnable() override;

    Transform* JawBoneTransform() const { return jawBoneTransform; }

private:
    void SharkAnimation_Event(int32_t track, const EventData* event);

    Ref<SkeletonAnimation> sharkAnimation, jawAnimation;
    Ref<Transform> jawBoneTransform;

    REFLECT(BigShark, sharkAnimation, jawAnimation, jawBoneTransform)
};
