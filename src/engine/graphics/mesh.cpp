/*
 * Joins meshes into one, measures their box and checks indices before drawing. Joining relies on
 * the vertex count before each part, which shifts the triangles and lines up the optional
 * attributes.
 */
#include "engine/graphics/mesh.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine {
namespace {

// Vertices of earlier parts without the attribute get `filler`.
template <class T>
void AppendAt(std::vector<T>& to, int firstVertex, const std::vector<T>& from, const T& filler) {
  // If 4 vertices without colours came before, the list first grows to 4 fillers, so that the new
  // entries start at index 4.
  if (from.empty()) return;
  to.resize(static_cast<size_t>(firstVertex), filler);
  to.insert(to.end(), from.begin(), from.end());
}

}  // namespace

void Mesh::RecalculateBounds() {
  // No vertices give a box of zero size at the origin.
  if (vertices.empty()) return void(bounds = {});
  glm::vec3 low = vertices.front(), high = low;
  for (const auto& vertex : vertices) {
    low = glm::min(low, vertex);
    high = glm::max(high, vertex);
  }
  bounds = {(low + high) / 2.f, (high - low) / 2.f};
}

Mesh CombineMeshes(const std::vector<MeshPart>& parts) {
  Mesh whole;
  for (const auto& [mesh, place] : parts) {
    // Taken before the part's vertices are added: after 4 vertices, corner 0 of the next part
    // becomes 4.
    const auto offset = static_cast<int>(whole.vertices.size());
    for (const auto& vertex : mesh->vertices) whole.vertices.emplace_back(place * glm::vec4(vertex, 1));
    // The 3x3 matrix leaves out the translation, which must not move directions.
    for (const auto& normal : mesh->normals) whole.normals.push_back(glm::normalize(glm::mat3(place) * normal));
    for (const int corner : mesh->triangles) whole.triangles.push_back(corner + offset);
    for (size_t set = 0; set < whole.uv.size(); ++set) AppendAt(whole.uv[set], offset, mesh->uv[set], glm::vec2(0));
    AppendAt(whole.colors, offset, mesh->colors, kWhite.ToBytes());
    AppendAt(whole.boneWeights, offset, mesh->boneWeights, BoneWeight{{}, {1}});
  }
  whole.RecalculateBounds();
  return whole;
}

std::string MeshProblem(const Mesh& mesh, size_t mostBones) {
  const auto isBelow = [](int index, size_t count) { return index >= 0 && static_cast<size_t>(index) < count; };
  if (!std::ranges::all_of(mesh.triangles, [&](int corner) { return isBelow(corner, mesh.vertices.size()); }))
    return "a triangle names a vertex that isn't there.";
  if (mesh.bindPoses.size() > mostBones) return "it has more than " + std::to_string(mostBones) + " bones.";
  for (const auto& [bones, weights] : mesh.boneWeights) {
    for (size_t i = 0; i < bones.size(); ++i) {
      // A slot with zero weight may hold any index, as it doesn't move the vertex.
      if (weights[i] != 0 && !isBelow(bones[i], mesh.bindPoses.size()))
        return "a vertex follows a bone without a bind pose.";
    }
  }
  return {};
}

}  // namespace engine
