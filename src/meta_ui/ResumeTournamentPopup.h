#pragma once

#include "ui/GUIPopup.h"

class GUIButton;
class FlatSprite;
class FlatTextMesh;

ENUM(TournamentResumeType, None = 0, New = 1, Resume = 2)

// Asks whether to continue the tournament that the player has left, or to begin a new one. The main menu reads
// ResumeType() when the popup has closed.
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
