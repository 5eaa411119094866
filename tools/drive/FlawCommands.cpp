/*
 * Watches matches in each fixed step and writes moments that look odd to a text file, with their
 * time, weapon and size. FlawFinder compares fighters, camera and weapon with what it kept from
 * the step before, and the checks report to Note. Note joins reports with the same text into one
 * span of time, and Write puts a span into the file when a later one begins or when the component
 * is destroyed. The last spans are therefore missing from the file until the command ends the
 * watch. FindFlaws creates the component and removes the one before it.
 */
#include "DriverCommands.h"

#include "core/WeaponType.h"
#include "duel/CameraController.h"
#include "duel/Level.h"
#include "duel/LevelsManager.h"
#include "duel/Location.h"
#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/Skeleton.h"
#include "fighters/Character.h"
#include "weapons/WeaponGeneral.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <iomanip>
#include <map>

// Lists moments of matches that may look wrong, such as a jumping camera, a trembling fighter or a weapon that hangs in
// the air. In finishing scenes, such moments may be intended.

class FlawFinder : public Component
{
public:
    std::ofstream file;

    void OnFixedStep() override
    {
        const Level* level = LevelsManager::Instance()->CurrentLevel();
        if (!level || !level->CharacterFirst())
            return;
        // Must come before the checks, because CheckStand and Note read the watched level.
        // Measurements of the old match would look like jumps in the new one, so they are dropped.
        if (std::exchange(watched, level) != level) // a new match
        {
            left = {.name = "left"};
            right = {.name = "right"};
            cameraScale = 0;
        }
        for (auto [fighter, sight] : {std::pair(level->CharacterFirst(), &left), {level->CharacterSecond(), &right}})
            if (fighter)
            {
                CheckBones(*fighter, *sight);
                CheckStand(*fighter, *sight);
            }
        CheckCamera(*level->GetCameraController());
        CheckWeapon(*level);
    }

    void OnDestroy() override
    {
        // Note writes a flaw only when a later one with the same text begins, so the last of each
        // is still waiting here.
        for (const auto& [what, flaw] : flaws)
            Write(what, flaw);
    }

private:
    struct Trace // a bone's position and movement in the last step
    {
        Vector2 place, move;
    };
    struct Sight // measurements of one fighter
    {
        std::string name;
        std::map<std::string, Trace> bones;
        float tremble = 0; // units; decreases over time
        float headstandTime = 0; // seconds
        bool wasLying = false, wasFlipped = false;
    };
    struct Flaw
    {
        double start = 0, end = 0;
        // The largest value noted in the span; 0 marks an entry that holds nothing yet, which
        // Write passes over.
        float size = 0;
        std::string weapon;
    };

    void CheckBones(Character& fighter, Sight& sight)
    {
        constexpr float largestJump = 45, largestTremble = 12; // units; a jump is a change of movement between steps
        constexpr std::string_view ownBones[] = {"root",  "board",      "weapon",       "bow",
                                                 "arrow", "string_top", "string_bottom"};
        // Without the old traces, each bone starts again with no movement, and the mirroring isn't
        // taken for a jump.
        if (std::exchange(sight.wasFlipped, fighter.IsFlipped()) != fighter.IsFlipped())
            sight.bones.clear(); // he has turned round, which mirrors his bones
        std::string jumping;
        float jump = 0, tremble = 0;
        const Transform* skeleton = fighter.GetSkeletonAnimation()->GetTransform();
        for (const Bone& bone : fighter.GetSkeletonAnimation()->GetSkeleton().Bones())
        {
            const std::string& name = bone.data->name;
            if (std::find(std::begin(ownBones), std::end(ownBones), name) != std::end(ownBones))
                continue;
            const Vector2 place = skeleton->ToWorld({bone.worldX, bone.worldY}).XY();
            // A bone seen for the first time is entered at its present place, so its movement
            // comes out as 0.
            const auto [found, isNew] = sight.bones.try_emplace(name, Trace{place, {}});
            // The new movement is worked out from the old place before the exchange overwrites it.
            const Trace before = std::exchange(found->second, {place, place - found->second.place});
            const Vector2 move = found->second.move;
            // Compares movements, not places, so that fast but even motion is fine: 50 units after
            // 50 is a change of 0, while 50 after 0 is a change of 50 and above the limit.
            if (const float change = (move - before.move).Length(); change > jump)
            {
                jump = change;
                jumping = name;
            }
            // A negative product means that the bone has turned back. The smaller of the two moves
            // counts, so a long swing with a tiny rebound adds little.
            if (Dot(move, before.move) < 0)
                tremble = std::max(tremble, std::min(move.Length(), before.move.Length()));
        }
        // Adds up turns that follow each other and forgets a tenth in each step. A steady 1.5
        // units per step climbs towards 15 and passes the limit of 12 in the 16th step; a single
        // 10 fades to 9, then 8.1.
        sight.tremble = sight.tremble * 0.9f + tremble;

        // A root rigid body is taken as the sign that the fighter lies. The word rising is used
        // just for the first step after that, as wasLying is updated right below.
        const bool isLying = fighter.RootRigidBody();
        const std::string state = isLying ? " lying" : sight.wasLying ? " rising" : "";
        sight.wasLying = isLying;
        if (jump > largestJump)
            Note(sight.name + state + " jumps with " + jumping, jump);
        if (sight.tremble > largestTremble)
            Note(sight.name + state + " trembles", sight.tremble);
    }

    void CheckStand(const Character& fighter, Sight& sight)
    {
        constexpr float inverted = -0.6f, slow = 60, longestHeadstand = 0.3f; // y of the up vector, units/s, seconds
        const RigidBody* root = fighter.RootRigidBody();
        // An up vector with y below -0.6 is tilted by more than about 127 degrees. The speed limit
        // leaves out fighters who are merely tumbling through that pose.
        const bool isOnHead = root && root->GetTransform()->Up().y < inverted && root->Velocity().Length() < slow;
        // Any other step sets the time back to 0, so only an unbroken headstand counts.
        sight.headstandTime = isOnHead ? sight.headstandTime + Clock::fixedStep : 0;
        if (sight.headstandTime > longestHeadstand)
            Note(sight.name + " balances on its head", sight.headstandTime);

        constexpr float largestGap = 12; // units above or below the floor
        const Vector3 place = fighter.GetTransform()->Position();
        const float gap = place.y - watched->Location()->GetPositionOnFloor(place.x).y;
        // Applies only without a root body, since a lying fighter is judged by his limbs below.
        if (!root && std::abs(gap) > largestGap)
            Note(sight.name + (gap > 0 ? " hovers" : " sinks"), std::abs(gap));

        const Transform* skeleton = fighter.GetSkeletonAnimation()->GetTransform();
        for (const std::string_view name : {"foot_l", "foot_r", "hand_l", "hand_r", "head"})
            if (const Bone* bone = fighter.GetSkeletonAnimation()->GetSkeleton().FindBone(name))
            {
                const Vector3 limb = skeleton->ToWorld({bone->worldX, bone->worldY});
                // Measured against the floor under the limb itself, which may differ from the
                // floor under the fighter. Positive means below it.
                const float depth = watched->Location()->GetPositionOnFloor(limb.x).y - limb.y;
                if (depth > largestGap)
                    Note(sight.name + (root ? " lying" : "") + " has its " + std::string(name) + " in the ground",
                         depth);
            }
    }

    void CheckCamera(const CameraController& camera)
    {
        constexpr float largestJerk = 25, largestZoom = 0.03f; // the jerk in units, the zoom as a share of the scale
        const Vector2 move = cameraScale > 0 ? camera.Position() - cameraPlace : Vector2();
        // Before the first measurement the scale is 0 and this division gives no usable number, so
        // both tests ask for a scale above 0 first. A change from 1 to 1.04 gives a zoom of 0.04
        // and is reported.
        const float jerk = (move - cameraMove).Length(), zoom = std::abs(camera.Scale() / cameraScale - 1);
        // Shaking excuses a jerk, but not a jump of the zoom.
        if (cameraScale > 0 && !camera.IsShaking() && jerk > largestJerk)
            Note("the camera jumps", jerk);
        if (cameraScale > 0 && zoom > largestZoom)
            Note("the zoom jumps", zoom);
        cameraMove = move;
        cameraPlace = camera.Position();
        cameraScale = camera.Scale();
    }

    void CheckWeapon(const Level& level)
    {
        constexpr float stillness = 0.3f, greatHeight = 120, longestHang = 0.1f; // units in a step, units, seconds
        const WeaponGeneral* weapon = level.CurrentWeapon();
        if (!weapon || !level.IsWeaponReleased())
            return;
        const Vector2 place = weapon->GetTransform()->Position().XY();
        const float height = place.y - level.Location()->GetPositionOnFloor(place.x).y;
        // Hanging means nearly no movement since the last look, a place high above the floor, and
        // no character among the parents, so that a weapon stuck in a fighter doesn't count.
        const bool isHanging = (place - weaponPlace).Length() < stillness && height > greatHeight &&
                               !weapon->Owner()->GetInParents<CharacterBase>();
        hangTime = isHanging ? hangTime + Clock::fixedStep : 0;
        if (hangTime > longestHang)
            Note("the weapon hangs", hangTime);
        weaponPlace = place;
    }

    // Flaws of the same kind that follow each other closely are listed as one.
    void Note(const std::string& what, float size)
    {
        constexpr float longestPause = 0.5f; // seconds
        Flaw& flaw = flaws[what];
        const double now = Clock::Time();
        // Reports at 3.00, 3.02 and 3.40 s form one flaw from 3.00 to 3.40; one at 4.00 comes more
        // than 0.5 s later, so the old flaw is written and a new one begins. The weapon named is
        // the one in use at the beginning.
        if (now > flaw.end + longestPause)
        {
            Write(what, flaw);
            const WeaponGeneral* weapon = watched->CurrentWeapon();
            flaw = {now, now, 0, std::string(weapon ? EnumName(weapon->WeaponType()) : "no weapon")};
        }
        flaw.end = now;
        flaw.size = std::max(flaw.size, size);
    }

    void Write(const std::string& what, const Flaw& flaw)
    {
        // Ending the line with endl also flushes it, so that the flaws written so far survive if
        // the program breaks off.
        if (flaw.size > 0)
            file << std::fixed << std::setprecision(2) << flaw.start << " to " << flaw.end << " s, " << flaw.weapon
                 << ": " << what << ", " << flaw.size << std::endl;
    }

    Ref<const Level> watched;
    Sight left, right;
    Vector2 cameraPlace, cameraMove, weaponPlace;
    float cameraScale = 0; // 0: not measured yet
    float hangTime = 0; // seconds
    std::map<std::string, Flaw> flaws;

    REFLECT(FlawFinder)
};

static std::string FindFlaws(DriverArguments& arguments)
{
    static Ref<FlawFinder> finder;
    const std::string file = arguments.Text("FILE");
    // Goes first for end as well as for a new file: destroying the old finder makes it write its
    // last flaws.
    if (finder)
        finder->Owner()->Destroy();
    if (file == "end")
        return "ended";
    finder = SceneObject::Create("FlawFinder")->Add<FlawFinder>();
    finder->file.open(file);
    return finder->file ? file : throw DriverError("can't write " + file);
}

static const DriverCommands::Adder commands[] = {
    DriverCommands::Adder({"flaws", "FILE | end", "lists moments of matches that may look wrong, until end", FindFlaws,
                           Needs::Game, true}),
};
