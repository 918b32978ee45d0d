#include "engine/graphics/mesh.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine {
namespace {

template <class T>
void Append(std::vector<T>& to, const std::vector<T>& from) {
  to.insert(to.end(), from.begin(), from.end());
}

}  // namespace

void Mesh::RecalculateBounds() {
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
    const auto offset = static_cast<int>(whole.vertices.size());
    for (const auto& vertex : mesh->vertices) whole.vertices.emplace_back(place * glm::vec4(vertex, 1));
    for (const auto& normal : mesh->normals) whole.normals.push_back(glm::normalize(glm::mat3(place) * normal));
    for (const int corner : mesh->triangles) whole.triangles.push_back(corner + offset);
    for (size_t set = 0; set < whole.uv.size(); ++set) Append(whole.uv[set], mesh->uv[set]);
    Append(whole.boneWeights, mesh->boneWeights);
  }
  whole.RecalculateBounds();
  return whole;
}

}  // namespace engine
