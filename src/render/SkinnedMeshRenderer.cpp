/*
 * Moves a copy of the mesh to the current pose of its bones on the CPU at each draw, leaving the
 * shared mesh unchanged.
 */
#include "render/SkinnedMeshRenderer.h"

#include "engine/SceneObject.h"

void SkinnedMeshRenderer::Draw(DrawList& list)
{
    if (!mesh)
        return;
    std::vector<Matrix> poses(bones.size());
    for (size_t i = 0; i < bones.size(); i++)
        poses[i] = bones[i] ? bones[i]->World() * bindPoses[i] : Matrix{{}, {}, {}, {}};

    ::Mesh posed = *mesh;
    for (size_t i = 0; i < posed.vertices.size(); i++)
    {
        Vector3 place;
        // Weights are used as they are, so they must add up to 1: 0.5 and 0.5 put the vertex
        // halfway between two bones' results.
        for (size_t bone = 0; bone < 4; bone++)
            if (const float weight = boneWeights[i].weights[bone]; weight > 0)
                place += poses[boneWeights[i].bones[bone]].Point(mesh->vertices[i]) * weight;
        posed.vertices[i] = place;
    }
    posed.Draw(list, SortingKey(), MaterialFor(Texture::White()), {}, color);
}
