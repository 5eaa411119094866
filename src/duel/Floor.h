#pragma once

#include "duel/FloorSettings.h"
#include "duel/Ground.h"

class Sprite;

// One kind of piece. Its height step tells it from the others, so each kind needs its own.
struct FloorPartInfo
{
    FloorPartType type{};
    std::vector<Ref<Ground>> parts; // templates; the first is the plain one
    int32_t heightOffset = 0;       // rows

    REFLECT(FloorPartInfo, type, parts, heightOffset)
};

// The ground that the fighters stand on: a row of flat and sloped pieces on soil. First comes a profile, which two
// devices can share, then the pieces that it describes.
//
// Entry 0 of a profile is the height in rows before the first piece. Each further one is the height after its piece
// and the number of the piece's variant.
class Floor : public Component
{
public:
    std::vector<Vector2> GenerateFloorHeights(const FloorSettings& newSettings, float width); // builds nothing
    void GenerateFloor(Transform* ground, const FloorSettings& newSettings, float width);
    const std::vector<Vector2>& GeneratedFloor() const { return generatedFloor; }
    bool CanBuild(const std::vector<Vector2>& profile) const; // one from the peer may be anything

    Vector3 GroundPositionAtX(float x); // zero beyond the floor
    Vector3 PlaceToStand(float x); // the nearest with room for both feet, which a slope hasn't
    Vector3 GetCharacterPositionForRange(float startX, float endX);
    std::vector<float> GetFloorHeightsForRange(float startX, float endX);
    std::vector<Vector3> GetHighChangePositionsForRange(float startX, float endX);
    void RemoveColliderAtX(float x);

    // Template values
    std::vector<FloorPartInfo> partsInfo;
    std::vector<Ref<Sprite>> floorTextures; // templates of soil tiles; the first is plain and gives the size of a row
    float randomPossibility = 20;           // percent of pieces and tiles that aren't plain
    bool isDefaultFloorFlipped = false;     // the second tile is as common as the first
    bool isFloorFairRandomed = false;       // all variants of a piece are equally common

private:
    const FloorPartInfo* ChoosePart();
    int32_t ChooseVariant(const FloorPartInfo& part) const;
    const FloorPartInfo* PartWithOffset(int32_t heightOffset) const;
    void CountStraightPart(const FloorPartInfo& part);

    void BuildPieces(Transform* ground);
    void BuildWalls(Transform* ground, float width);
    void BuildEnds(Transform* ground);
    void BuildSoil(Transform* ground, float width);
    void FillSoil(Transform* ground, const Rect& area);
    void AddSoilDetail(Transform* ground, Vector2 position);
    Vector2 TileSize() const;

    Ground* PieceAtX(float x);
    std::vector<Ground*> PiecesInRange(float startX, float endX);

    FloorSettings settings;
    int32_t currentHeight = 0;        // rows
    int32_t currentStraightParts = 0; // in a row so far
    FloorPartType previousPart = FloorPartType::None;
    std::vector<Ref<Ground>> floorParts; // from left to right
    std::vector<float> rightEdges; // theirs, filled on the first question: pieces never move, and many ask in each step
    std::vector<Vector2> generatedFloor;
    int32_t lastDetail = 0; // of the soil

    REFLECT(Floor, partsInfo, floorTextures, randomPossibility, isDefaultFloorFlipped, isFloorFairRandomed)
};
