#pragma once

#include "engine/Renderer.h"

struct ParticleRange
{
    float min = 0, max = 0;
    REFLECT_IN_SOURCE(ParticleRange)
};

ENUM(ParticleShape, Point, Circle, Box, Cone)

// Small pictures that are born, fly and fade. Draws its chance from Random::Looks. Children with systems of their own
// are played and stopped along with it.
class ParticleSystem : public Renderer
{
public:
    void OnCreate() override;
    void OnEnable() override;
    void OnFrame() override;

    void Play(bool withChildren = true);
    void Stop(bool withChildren = true);  // lives out what is there
    void Pause(bool withChildren = true);
    void Clear(bool withChildren = true);
    // In steps as short as a frame's, or in a single one
    void Simulate(float seconds, bool withChildren = true, bool restart = true, bool fixedTimeStep = true);
    bool IsPlaying() const { return isPlaying && !isPaused; }
    bool IsPaused() const { return isPaused; }
    bool IsAlive(bool withChildren = true) const; // playing, or with particles left
    size_t Count() const;

    void SetPictures(std::shared_ptr<const Atlas> newAtlas); // those of regionNames, from an atlas without a file

    std::string atlasName;
    std::vector<std::string> regionNames; // one is drawn by chance
    bool isAdditive = false;
    bool playsOnEnable = true;
    bool isLooped = false;
    bool isInWorld = true;    // particles stay behind when the object moves
    bool usesUnscaledTime = false;
    float duration = 1;       // of emission, s
    float startDelay = 0;
    float rate = 0;           // particles/s
    float spacing = 0;        // units between those that it leaves on its way, if it lives in the world; 0: none
    std::vector<Vector2> bursts; // time and number
    int32_t maxCount = 200;
    ParticleShape shape = ParticleShape::Point;
    Vector2 shapeSize;        // radius, or half the box, or the cone's half angle in x
    float direction = 90;     // degrees
    float spread = 0;         // degrees to either side
    ParticleRange lifetime{1, 1}, speed{0, 0}, size{1, 1}, rotation, spin; // spin: degrees/s
    Vector2 acceleration;     // units/s2
    float drag = 0;           // share of the speed lost each second
    Curve sizeOverLife, alphaOverLife; // empty: 1
    std::vector<Color> colors{Color::White()}; // one is drawn by chance
    Color tint;

    Bounds LocalBounds() const override;
    void Draw(DrawList& list) override;

private:
    struct Particle
    {
        Vector2 position, velocity;
        double birth, end; // by the clock
        float size, rotation, spin;
        uint16_t region, color;
    };
    void Emit(size_t count, Vector2 behind = {}, float age = 0); // behind: from where the system is now
    void EmitOnWay(float seconds);
    void EmitBursts(float from, float before); // times since the start
    void Advance(float seconds);
    void CatchUp() const; // once somebody looks: who has ended goes, and the others move to where they are by now
    bool DrawsInWorld() const override { return isInWorld; }

    double clock = 0, lastEnd = 0; // seconds that it has lived, and after which no particle is left
    mutable double shownAt = 0;    // when somebody last looked
    mutable std::vector<Particle> particles; // with some that have ended
    std::vector<const AtlasRegion*> regions;
    std::shared_ptr<const Atlas> atlas;
    float time = 0, owed = 0;
    Vector2 lastPlace; // of the last particle on its way
    bool isPlaying = false, isPaused = false;

    REFLECT_IN_SOURCE(ParticleSystem)
};
