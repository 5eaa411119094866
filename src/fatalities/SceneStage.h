#pragma once

#include "engine/Component.h"
#include "engine/Maths.h"

class CharacterBase;
class Level;

// The area round the victim that the camera shows during a finishing scene, whatever the window's shape. It moves with
// him, or with whatever Follow() sets.
class SceneStage : public Component
{
public:
    static SceneStage* Show(CharacterBase* victim, Vector2 size); // none if the level's camera doesn't move

    void Show(Vector2 newSize, float duration); // zooms to newSize (units) within duration (seconds)
    void Follow(Transform* newSubject) { subject = newSubject; } // none: the view holds still

    float Top() const { return GetTransform()->Position().y + viewHeight / 2; } // of the view, also while it zooms

    void End() { hasEnded = true; } // lets the camera follow the match again, or holds it still if the match is over

    void OnFixedStep() override;
    void OnDestroy() override;

private:
    void Frame(float duration);

    Ref<Level> level;
    Ref<Transform> subject;
    Vector2 size; // units
    Vector3 floor; // below the subject
    float viewHeight = 0, scale = 0; // of the current view
    bool hasEnded = false;

    REFLECT(SceneStage)
};
