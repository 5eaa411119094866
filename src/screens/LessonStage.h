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

// How a weapon goes on from the tap.
ENUM(LessonMove, Throw, Dive, Dash, Boost, Emit, Ray, Hover, Return, Halt, Grab, Burst)

// Where the throw would end without the tap.
ENUM(LessonAim, Victim, Past, Short)

// A row of lessons.json.
struct Lesson
{
    static constexpr float ahead = 1000; // no angle: along the flight, or where a gun points

    TutorialType type{};
    WeaponType weapon{}; // whose own lesson of this type it is; none: everybody else's
    LessonMove move{};
    LessonAim aim{};
    float tapAt = 1;     // share of the way
    bool isGone = false; // the weapon, once its power has been used
    std::string effect;  // a region, shown where the victim is struck
    std::string piece;   // a region: what flies off the weapon
    bool arePiecesPointed = false;
    int32_t pieces = 1; // with each tap
    int32_t taps = 1;
    float angle = ahead, spread = 0; // degrees, of the pieces
    float turn = 0;                  // degrees from tap to tap
    float speed = 1000;              // pixels/s, of the pieces

    REFLECT(Lesson, type, weapon, move, aim, tapAt, isGone, effect, piece, arePiecesPointed, pieces, taps, angle,
            spread, turn, speed)
};

// Who fights in the lesson: both fighters of the match, and the weapon that the player holds.
struct LessonCast
{
    CharacterNameType shooter{}, victim{};
    std::shared_ptr<SkeletonData> shooterLook, victimLook; // of a pair: which of them; none: as in menus
    WeaponType weapon{};
    Vector2 grip;        // from the weapon's middle to where it is held
    float gripAngle = 0; // in the hand
    bool isShotWithBow = false, fliesPointFirst = false;
    bool isAtApple = false;   // which the victim carries on its head, unhurt
    bool isAtBird = false;    // in the victim's place
    bool isFromRight = false; // the shooter throws to the left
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
    // What flies by itself: the weapon from the tap on, and its pieces.
    struct Flying
    {
        Ref<FlatSprite> picture;
        Vector2 velocity;
        float weight = 0;     // pixels/s2
        bool isSpent = false; // it has struck
    };

    Routine Perform();
    Routine ShowHowToThrow();
    Routine ShowHowToTap();
    Routine Throw(float share); // so much of the way
    Routine Tap();
    Routine ShowPower();
    Routine Emit();
    Routine ShineDown();
    Routine Whirl();
    Routine Strike();
    Routine During(float seconds, std::function<void(float)> show); // with the share that has passed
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
    std::vector<Ref<FlatSprite>> pieces;       // that fly off the weapon
    std::vector<Ref<FlatSprite>> dots, dashes; // the weapon's way, and the finger's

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
