#pragma once

#include "core/CharacterNameType.h"
#include "core/TutorialType.h"
#include "core/WeaponType.h"
#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/Routine.h"

class FlatSprite;
class FlatTextMesh;
class InterfaceParts;
class SceneObject;
class SkeletonAnimation;
class Transform;

// How a weapon goes on from the tap.
ENUM(LessonMove, Throw, Dive, Dash, Split, Fire, Rain, Hover, Halt, Grab, Burst)

// A row of lessons.json.
struct Lesson
{
    TutorialType type{};
    WeaponType weapon{}; // whose own lesson of this type it is; none: everybody else's
    LessonMove move{};
    std::string effect; // a region, shown where the victim is struck
    std::string piece;  // a region: what flies off the weapon
    bool arePiecesPointed = false;
    int32_t pieces = 3;
    int32_t taps = 1; // that it takes to let all of them go

    REFLECT(Lesson, type, weapon, move, effect, piece, arePiecesPointed, pieces, taps)
};

// Who fights in the lesson: both fighters of the match, and the weapon that the player holds.
struct LessonCast
{
    CharacterNameType shooter{}, victim{};
    WeaponType weapon{};
    Vector2 grip;        // from the weapon's middle to where it is held
    float gripAngle = 0; // in the hand
    bool isShotWithBow = false, fliesPointFirst = false;
    bool isAtApple = false; // which the victim carries on its head, unhurt
    std::string words; // the key of what is said below
};

// A small stage on which a hand shows what to do, over and over: how to pull and let go, or when to tap.
class LessonStage : public Component
{
public:
    static LessonStage* AddTo(const InterfaceParts& panel);
    static const Lesson* Find(TutorialType type, WeaponType weapon = {}); // none for a weapon without one

    Event<> OnShown; // each time it has been played to its end

    void Load(const Lesson& newLesson, const LessonCast& newCast); // and stands still at its beginning
    void Play();
    void Stop() { playing.Stop(); }

private:
    Routine Perform();
    Routine ShowHowToThrow();
    Routine ShowHowToTap();
    Routine Throw(float share); // so much of the way
    Routine Tap();
    Routine ShowPower();
    Routine Scatter();
    void ShowPieces(float time);
    Routine Whirl();
    Routine Strike();
    Routine During(float seconds, std::function<void(float)> show); // with the share that has passed

    void SetFighter(Ref<SkeletonAnimation>& fighter, Transform* feet, CharacterNameType type);
    void Begin();
    void TurnVictim(float degrees, float lift);
    void Aim();
    void TakeWeapon();
    void ReleaseWeapon();
    void ShowHand(Vector2 place, bool isPressing);
    Vector2 OnItsWay(float share) const;
    float AngleAtTap(Vector2 place) const;

    // Template values
    float tutorialAnimationTimeScale = 1.15f;
    Ref<Transform> shooterFeet, victimFeet;
    Ref<FlatSprite> weapon, apple, hand, press, tap, effect;
    Ref<FlatTextMesh> words;
    std::vector<Ref<FlatSprite>> pieces;       // that fly off the weapon
    std::vector<Ref<FlatSprite>> dots, dashes; // the weapon's way, and the finger's

    Lesson lesson;
    LessonCast cast;
    Ref<SkeletonAnimation> shooter, victim;
    Ref<Transform> weaponHand;
    Vector2 weaponStart, targetPlace;
    float weaponStartAngle = 0;
    struct PieceStart
    {
        Vector2 place;
        float time; // since the first tap
    };
    std::vector<PieceStart> pieceStarts;
    Vector2 weaponAtTap;
    float sinceFirstTap = 0;
    Routine playing;

    REFLECT(LessonStage, tutorialAnimationTimeScale, shooterFeet, victimFeet, weapon, apple, hand, press, tap, effect,
            words, pieces, dots, dashes)
};
