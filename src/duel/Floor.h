#pragma once

#include "duel/FloorSettings.h"
#include "duel/Ground.h"

class Sprite;

// One kind of floor piece, identified by its heightOffset.
struct FloorPartInfo
{
    FloorPartType type{};
    std::vector<Ref<Ground>> parts; // templates; the first is the plain one
    int32_t heightOffset = 0;       // rise of the floor along the piece, in rows of soil tiles

    REFLECT(FloorPartInfo, type, parts, heightOffset)
};

// The ground that the fighters stand on: flat and sloped pieces on soil. First a profile is made, which can be sent to
// another device; then the pieces that it describes are built.
//
// Entry 0 of a profile is the height before the first piece, in rows of soil tiles. Each further entry is the height
// after one piece, and the index of that piece's variant.
class Floor : public Component
{
public:
    std::vector<Vector2> GenerateFloorHeights(const FloorSettings& newSettings, float width); // only makes the profile
    void GenerateFloor(Transform* ground, const FloorSettings& newSettings, float width);
    const std::vector<Vector2>& GeneratedFloor() const { return generatedFloor; }
    bool CanBuild(const std::vector<Vector2>& profile) const; // a profile from the other device may be invalid

    Vector3 GroundPositionAtX(float x); // zero beyond the floor
    Vector3 PlaceToStand(float x); // a flat place near x, if there is one
    Vector3 GetCharacterPositionForRange(float startX, float endX);
    std::vector<float> GetFloorHeightsForRange(float startX, float endX);
    std::vector<Vector3> GetHighChangePositionsForRange(float startX, float endX);
    void RemoveColliderAtX(float x);

    // Template values
    std::vector<FloorPartInfo> partsInfo;
    std::vector<Ref<Sprite>> floorTextures; // templates of soil tiles; the first is plain and gives a row's height
    float randomPossibility = 20; // percent of pieces and tiles that aren't plain
    bool isDefaultFloorFlipped = false; // the second soil tile is common too
    bool isFloorFairRandomed = false; // all variants of a piece are equally common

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
    int32_t currentHeight = 0; // rows
    int32_t currentStraightParts = 0; // consecutive flat pieces so far
    FloorPartType previousPart = FloorPartType::None;
    std::vector<Ref<Ground>> floorParts; // from left to right
    std::vector<float> rightEdges; // right edges of floorParts, computed on first use, since pieces never move
    std::vector<Vector2> generatedFloor;
    int32_t lastDetail = 0; // index of the soil tile that was added last

    REFLECT(Floor, partsInfo, floorTextures, randomPossibility, isDefaultFloorFlipped, isFloorFairRandomed)
};
