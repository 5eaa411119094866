#pragma once

#include "ui/GUIScreen.h"

enum class CharacterNameType : int32_t;
class FlatSprite;
class GUIRibbon;
class GUITournamentAvatar;
class InterfaceParts;
class SkeletonAnimation;

ENUM(VSScreenTournamentState, None = 0, BigShift = 1, LittleShift = 2, EnemyDefeat = 3, EnemyEnable = 4,
     VSAnimation = 5, HideScreen = 6)

// Shows for a moment who fights whom, and then starts the match. In the tournament, the opponents are on a ladder: the
// beaten one is crossed out, the ladder moves on, and the next opponent lights up.
class VersusScreen : public GUIScreen
{
public:
    static SceneObject* MakeTemplate();

    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;
    void Arrange(Vector2 viewSize) override;
    using GUIScreen::Show;
    void Show(WhenDone onFinished, bool immediately, float delay, bool callInvokes) override;

    VSScreenTournamentState VSTournamentState() const { return vsTournamentState; }
    void SetVSTournamentState(VSScreenTournamentState value); // also starts the animation of that state
    void SetMembershipFrames(bool isFirstPlayerWithFrame, bool isSecondPlayerWithFrame);

private:
    static void AddSide(InterfaceParts& page, VersusScreen* screen, bool isFirst);
    static void AddLadder(InterfaceParts& page, VersusScreen* screen);

    void InitializeCharacters();
    void ShowFighter(CharacterNameType type, const std::string& look, Transform* place, GUIRibbon* ribbon);
    void ShowPlayer(const struct LocalPlayerSettings& player, GUIRibbon* ribbon, FlatSprite* flag);
    void ShowTarget(std::string_view actor, const std::string& name);
    void BuildLadder();
    void MoveSecondPlayerTower(float steps, float duration); // how far the ladder has to move, and for how many seconds
    void UpdateTower();
    void PlaceTower();
    Routine CrossOutBeaten();
    Routine LightUpNext();
    void Shake();
    void CustomGUI_OnDebugGUI();

    // Template values
    Ref<Transform> firstPlace, secondPlace, tower;
    Ref<GUIRibbon> firstCharacterLabel, secondCharacterLabel, ladderPlayerLabel;
    Ref<SceneObject> duel, ladder, ladderPlayer, ropes;
    Ref<FlatSprite> firstCharacterFlag, secondCharacterFlag; // of online players
    Ref<SceneObject> firstCharacterMembershipFrame, secondCharacterMembershipFrame;
    Ref<SceneObject> apple; // the target in apple shooting, instead of a second fighter
    float timeShow = 1, tournamentAfterEffectsTimeShow = 0.4f; // seconds
    float bigShiftEasyDuration = 1.6f, bigShiftMediumDuration = 1.6f, bigShiftHardDuration = 1.6f;
    float smallShiftDuration = 0.5f, vsAnimationStateDuration = 0.25f;

    bool isShowing = false, isTournamentVS = false; // isShowing: after the entrance, until the match starts
    bool isLying = false; // the ladder lies on its side, in an upright view
    float leftTime = 0;
    float shakeTime = 0; // seconds since the screen began to appear
    VSScreenTournamentState vsTournamentState = VSScreenTournamentState::None;

    std::vector<Ref<GUITournamentAvatar>> enemies;
    int32_t currentEnemy = 0;
    float towerShift = 0; // steps that the ladder still has to move
    float shiftFrom = 0, shiftTime = 0, shiftDuration = 0;

    REFLECT(VersusScreen, firstPlace, secondPlace, tower, firstCharacterLabel, secondCharacterLabel, ladderPlayerLabel,
            duel, ladder, ladderPlayer, ropes, firstCharacterFlag, secondCharacterFlag, firstCharacterMembershipFrame,
            secondCharacterMembershipFrame, apple, timeShow, tournamentAfterEffectsTimeShow, bigShiftEasyDuration,
            bigShiftMediumDuration, bigShiftHardDuration, smallShiftDuration, vsAnimationStateDuration)
};
