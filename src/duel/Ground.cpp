#include "duel/Ground.h"

#include "engine/SceneObject.h"
#include "engine/SceneryCollider.h"
#include "engine/Sprite.h"

constexpr int32_t drawingOrder = 40; // over the soil

// A sloped piece is level at both ends. In between, it rises or falls at 45 degrees.
struct Ground::Surface
{
    bool isSloped = false;
    float slopeBegin = 1, slopeEnd = 1;   // shares of the width
    float leftHeight = 1, rightHeight = 1; // shares of the height

    enum Section
    {
        Left,
        Slope,
        Right
    };
    // `x` and the returned height are measured from the piece's lower left corner.
    float HeightIn(Section section, float x, Vector2 pieceSize) const
    {
        if (section == Slope)
            return leftHeight > rightHeight ? pieceSize.x - x : x;
        return pieceSize.y * (section == Left ? leftHeight : rightHeight);
    }
};

const Ground::Surface& Ground::SurfaceOf(FloorPartType type)
{
    static const Surface flat;
    static const std::map<FloorPartType, Surface> sloped{
        {FloorPartType::SkewRight, {true, 2.0f / 7, 5.0f / 7, 1, 1.0f / 3}},
        {FloorPartType::SkewLeft, {true, 2.0f / 7, 5.0f / 7, 1.0f / 3, 1}},
        {FloorPartType::SkewRightSmall, {true, 1.0f / 3, 2.0f / 3, 1, 0.5f}},
        {FloorPartType::SkewLeftSmall, {true, 1.0f / 3, 2.0f / 3, 0.5f, 1}},
    };
    const auto found = sloped.find(type);
    return found == sloped.end() ? flat : found->second;
}

Ground* Ground::MakeTemplate(FloorPartType type, Vector2 size, std::string_view atlas, std::string_view region)
{
    SceneObject* object = SceneObject::CreateTemplate(EnumName(type));
    object->SetLayer(Layer::Ground);
    auto* sprite = object->Add<Sprite>();
    sprite->SetPicture(atlas, region);
    sprite->sortingLayer = SortingLayer::Background;
    sprite->sortingOrder = drawingOrder;
    // The pictures meet edge to edge, so that the soft edges of their outlines aren't drawn twice.
    constexpr float closed = 0.01f;
    sprite->size = {size.x - overlap + closed, sprite->LocalBounds().Size().y};

    auto* ground = object->Add<Ground>();
    ground->type = type;
    ground->size = size;
    ground->AddColliders();
    return ground;
}

void Ground::AddColliders()
{
    constexpr float depth = 64; // units below the piece, so that no weapon flies through it
    const Surface& surface = SurfaceOf(type);
    const auto add = [&](Surface::Section section, float from, float to) {
        const float left = size.x * from, right = size.x * to, middle = size.x / 2;
        Owner()->Add<SceneryCollider>()->SetPoints({{left - middle, -depth},
                                                    {right - middle, -depth},
                                                    {right - middle, surface.HeightIn(section, right, size)},
                                                    {left - middle, surface.HeightIn(section, left, size)}});
    };
    add(Surface::Left, 0, surface.slopeBegin);
    if (surface.isSloped)
    {
        add(Surface::Slope, surface.slopeBegin, surface.slopeEnd);
        add(Surface::Right, surface.slopeEnd, 1);
    }
}

void Ground::PutBehind(Renderer& renderer)
{
    constexpr int32_t beforeScenery = 25;
    renderer.sortingLayer = SortingLayer::Background;
    if (renderer.sortingOrder < beforeScenery) // so that it isn't added twice
        renderer.sortingOrder += beforeScenery;
}

float Ground::Width() const { return size.x * GetTransform()->World().right.Length(); }
float Ground::Height() const { return size.y * GetTransform()->World().up.Length(); }

Vector3 Ground::GroundPosition(float x)
{
    const Vector3 position = GetTransform()->Position();
    const Vector2 extent{Width(), Height()};
    const float left = position.x - extent.x / 2;
    const Surface& surface = SurfaceOf(type);

    Surface::Section section = Surface::Right;
    if (!surface.isSloped || x <= left + extent.x * surface.slopeBegin)
        section = Surface::Left;
    else if (x <= left + extent.x * surface.slopeEnd)
        section = Surface::Slope;
    return {x, position.y + surface.HeightIn(section, x - left, extent)};
}

const std::vector<Vector3>& Ground::FloorHeights()
{
    if (!floorHeights.empty())
        return floorHeights;

    const float x = GetTransform()->Position().x;
    if (SurfaceOf(type).isSloped)
        floorHeights = {GroundPosition(x + Width() / 2), GroundPosition(x - Width() / 2)};
    else if (type == FloorPartType::Straight)
        floorHeights = {GroundPosition(x)};
    return floorHeights;
}

Vector3 Ground::GetHightChangePosition()
{
    const Surface& surface = SurfaceOf(type);
    if (!surface.isSloped)
        return {};
    const float toEnd = surface.leftHeight > surface.rightHeight ? Width() / 2 : -Width() / 2;
    const Vector3 position = GetTransform()->Position();
    return {position.x + toEnd, position.y + Height()};
}
