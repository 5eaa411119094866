#pragma once

#include "ui/GUIPopup.h"

class GUIButton;
class FlatSprite;
class FlatTextMesh;

ENUM(TournamentResumeType, None = 0, New = 1, Resume = 2)

// Whether to go on with the tournament that was left, or to begin another. Its asker reads the answer when it has gone.
class ResumeTournamentPopup : public GUIPopup
{
public:
    static SceneObject* MakeTemplate();

    void OnEnable() override;
    TournamentResumeType ResumeType() const { return resumeType; }

private:
    void Answer(TournamentResumeType answer);
    void NewButton_OnClick() { Answer(TournamentResumeType::New); }
    void ResumeButton_OnClick() { Answer(TournamentResumeType::Resume); }

    // Template values
    Ref<GUIButton> newButton, resumeButton;
    Ref<FlatSprite> head;
    Ref<FlatTextMesh> characterName, opponentsLeft;

    TournamentResumeType resumeType = TournamentResumeType::None;

    REFLECT(ResumeTournamentPopup, newButton, resumeButton, head, characterName, opponentsLeft)
};
