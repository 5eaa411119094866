#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class CharacterBase;
class Level;

// What the camera shows while a finishing scene runs: the ground where the victim stood and all that happens round it,
// in a tall window too. It goes along with the victim, or with whatever else is followed.
class SceneStage : public Component
{
public:
    static SceneStage* Show(CharacterBase* victim, Vector2 size); // none where the camera doesn't move

    void Show(Vector2 newSize, float duration); // moves nearer, or back
    void Follow(Transform* newSubject) { subject = newSubject; } // none: the view holds still

    void End() { hasEnded = true; } // holds still if it was the end of the match

    void OnFixedStep() override;
    void OnDestroy() override;

private:
    void Frame(float duration);

    Ref<Level> level;
    Ref<Transform> subject;
    Vector2 size; // units
    Vector3 floor; // below the subject
    float viewHeight = 0, scale = 0; // as shown
    bool hasEnded = false;

    REFLECT(SceneStage)
};
