#pragma once

#include "engine/Event.h"
#include "engine/Maths.h"
#include "engine/Routine.h"

enum class TutorialType : int32_t;
enum class CharacterNameType : int32_t;
enum class WeaponType : int32_t;
class FlatSprite;
class FlatTextMesh;
class InterfaceParts;
class SceneObject;
class SkeletonAnimation;
class SkeletonData;
class Transform;

// What a weapon does when the player taps during its flight. Throw: the lesson only shows how to throw.
ENUM(LessonMove, Throw, Dive, Dash, Boost, Emit, Ray, Hover, Return, Halt, Grab, Burst)

// Where the throw would end without the tap.
ENUM(LessonAim, Victim, Past, Short)

// A row of lessons.json.
struct Lesson
{
    static constexpr float ahead = 1000; // a value of `angle`: the pieces fly where the weapon flies or points

    TutorialType type{};
    WeaponType weapon{}; // only this weapon uses the row; none: all other weapons of the type
    LessonMove move{};
    LessonAim aim{};
    float tapAt = 1;     // share of the weapon's way before the tap
    bool isGone = false; // the weapon disappears once its power has been used
    std::string effect;  // an atlas region, shown when the target is hit
    std::string piece;   // an atlas region: a piece that flies off the weapon, or its ray
    bool arePiecesPointed = false;
    int32_t pieces = 1; // with each tap
    int32_t taps = 1;
    float angle = ahead, spread = 0; // degrees, of the pieces
    float turn = 0;                  // degrees added to `angle` with each further tap
    float speed = 1000;              // pixels/s, of the pieces

    REFLECT(Lesson, type, weapon, move, aim, tapAt, isGone, effect, piece, arePiecesPointed, pieces, taps, angle,
            spread, turn, speed)
};

// The fighters and the weapon that a lesson shows.
struct LessonCast
{
    CharacterNameType shooter{}, victim{};
    std::shared_ptr<SkeletonData> shooterLook, victimLook; // the fighters' present looks; none: the default look
    WeaponType weapon{};
    Vector2 grip;        // the weapon's offset from the hand
    float gripAngle = 0; // degrees by which the weapon is turned in the hand
    bool isShotWithBow = false, fliesPointFirst = false;
    bool isAtApple = false;   // the target is an apple on the victim's head, and the victim isn't hurt
    bool isAtBird = false;    // the target is a bird instead of the victim
    bool isFromRight = false; // the shooter throws to the left
    std::string words; // the key of the text below the fighters
};

// A small stage on which a hand shows what to do, over and over: how to pull and let go, or when to tap.
class LessonStage : public Component
{
public:
    static LessonStage* AddTo(const InterfaceParts& panel);
    static const Lesson* Find(TutorialType type, WeaponType weapon = {}); // the weapon's own lesson, or else the type's

    Event<> OnShown; // each time the lesson has been played to its end

    void Load(const Lesson& newLesson, const LessonCast& newCast); // shows the lesson's beginning, without playing it
    void Play();
    void Stop() { playing.Stop(); }

private:
    // A picture that flies on its own: the weapon after Throw(), or one of its pieces.
    struct Flying
    {
        Ref<FlatSprite> picture;
        Vector2 velocity;
        float weight = 0; // pixels/s2
        bool isSpent = false; // it can't hit the target any more
    };

    Routine Perform();
    Routine ShowHowToThrow();
    Routine ShowHowToTap();
    Routine Throw(float share); // the weapon flies this share of its way
    Routine Tap();
    Routine ShowPower();
    Routine Emit();
    Routine ShineDown();
    Routine Whirl();
    Routine Strike();
    // Calls `show` in each frame with the share of time that has passed.
    Routine During(float seconds, std::function<void(float)> show);
    void LetFly(FlatSprite* picture, Vector2 velocity, float weight = 0, bool isSpent = false);
    void MoveFlying(float deltaTime);

    void SetFighter(Ref<SkeletonAnimation>& fighter, Transform* feet, CharacterNameType type,
                    const std::shared_ptr<SkeletonData>& look);
    void ShowWords(const std::string& text);
    void Begin();
    void TurnVictim(float degrees, float lift);
    void TakeWeapon();
    void ReleaseWeapon();
    void PlaceDots();
    void ShowHand(Vector2 place, bool isPressing);
    Vector2 Target() const;
    Rect TargetArea() const;
    Vector2 WeaponEnd() const;
    Vector2 OnItsWay(float share) const;
    Vector2 VelocityAt(float share) const;
    float AngleAtTap() const;

    // Template values
    float tutorialAnimationTimeScale = 1.15f;
    Ref<Transform> shooterFeet, victimFeet;
    Ref<FlatSprite> weapon, apple, hand, press, tap, effect;
    Ref<FlatTextMesh> words;
    std::vector<Ref<FlatSprite>> pieces;
    std::vector<Ref<FlatSprite>> dots, dashes; // dots on the weapon's way, dashes on the finger's

    Lesson lesson;
    LessonCast cast;
    Ref<SkeletonAnimation> shooter, victim;
    Ref<Transform> weaponHand;
    Vector2 weaponStart;
    float weaponStartAngle = 0;
    std::vector<Flying> flying;
    bool isVictimStruck = false;
    Routine playing;

    REFLECT(LessonStage, tutorialAnimationTimeScale, shooterFeet, victimFeet, weapon, apple, hand, press, tap, effect,
            words, pieces, dots, dashes)
};
