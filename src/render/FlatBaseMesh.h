#pragma once

#include "engine/Sprite.h"

#include <optional>

class tmBatchObject;

// With what lit or twofold materials read besides.
struct FlatMesh : public Mesh
{
    std::vector<Vector3> normals;
    std::vector<Vector4> tangents;
    std::vector<Vector2> uvs2;
};

// What sprites and labels have in common: a shape that others can read, replace or join, and a place on whole units.
class FlatBaseMesh
{
public:
    virtual ~FlatBaseMesh() = default;

    Renderer* CachedRenderer() { return dynamic_cast<Renderer*>(this); }
    Transform* CachedTransform() { return CachedRenderer()->GetTransform(); }

    // What is drawn, in the object's own space. Setting any part of it starts a shape of its own, which is drawn from
    // then on in place of the picture or the text.
    std::shared_ptr<const FlatMesh> CachedMesh();
    std::vector<Vector3> MeshVertices() { return CachedMesh()->vertices; }
    std::vector<Vector3> MeshNormals() { return CachedMesh()->normals; }
    std::vector<Vector4> MeshTangents() { return CachedMesh()->tangents; }
    std::vector<Vector2> MeshUV2() { return CachedMesh()->uvs2; }
    std::vector<Vector2> MeshUV() { return CachedMesh()->uvs; } // 0 to 1 in the texture, y down
    std::vector<Color> MeshColors() { return CachedMesh()->colors; }
    std::vector<uint16_t> MeshTriangles() { return CachedMesh()->triangles; }
    Bounds MeshBounds() { return CachedMesh()->bounds; }
    void SetMeshVertices(std::vector<Vector3> vertices);
    void SetMeshNormals(std::vector<Vector3> normals);
    void SetMeshTangents(std::vector<Vector4> tangents);
    void SetMeshUV(std::vector<Vector2> uvs);
    void SetMeshUV2(std::vector<Vector2> uvs);
    void SetMeshColors(std::vector<Color> colors);
    void SetMeshTriangles(std::vector<uint16_t> triangles);
    void SetMeshBounds(const Bounds& bounds);
    void MeshRecalculateBounds();
    void MeshClear();

    std::shared_ptr<Material> CurrentMaterial(); // that it draws with: unless one was set, that of its picture or font
    void SetCurrentMaterial(std::shared_ptr<Material> material);

    // Batches: the object joins one while it has a shape.
    std::shared_ptr<const FlatMesh> DrawnMesh(); // CachedMesh in the colour that it is shown in
    tmBatchObject* BatchObject(); // on the same object; may be none
    bool BatchObjectIsActive();
    void SetBatchObjectIsActive(bool value);
    bool UpdateBatchObjectIsActive(); // true: it has changed
    void MarkMeshModified();
    void MarkMaterialModified();

    // Round shift: the corners are put on whole units of the parents' space, so that pictures made for them are sharp.
    static inline bool globalDisableRoundShift = true; // parents between whole units aren't made up for
    bool isRoundShiftDisabled = false; // template value: what moves or grows slowly glides
    Vector3 TotalShift() const { return totalShift; } // how far the parents stand beside them
    Vector3 FloorVertex(Vector3 vertex) const;

protected:
    std::optional<float> UnitsPerPixel(); // of the camera that shows it; none without a camera
    void UpdateRoundShift(); // every frame
    virtual void RoundShiftChanged() { MarkMeshModified(); }

    const std::shared_ptr<FlatMesh>& OwnMesh() const { return ownMesh; } // none: the picture or the text

private:
    FlatMesh& EditedMesh();

    std::shared_ptr<FlatMesh> ownMesh;
    Vector3 totalShift;
};
