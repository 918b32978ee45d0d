// A model's geometry: vertices, triangles, and their weights for skeletal animation.

#pragma once

#include <array>
#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <memory>
#include <string>
#include <vector>

#include "engine/values/color.h"

namespace engine {

struct Bounds {
  glm::vec3 center{0}, extents{0};  // `extents` is half the size
};

struct BoneWeight {
  std::array<int, 4> bones{};
  std::array<float, 4> weights{};
};

struct Mesh;
using MeshPtr = std::shared_ptr<const Mesh>;

struct Mesh {
  std::string name;
  std::vector<glm::vec3> vertices, normals;
  std::array<std::vector<glm::vec2>, 4> uv;  // texture coordinates; all sets except for the first may be empty
  std::vector<Color32> colors;               // one for each vertex, or empty for white
  std::vector<int> triangles;                // three vertex indices each
  std::vector<BoneWeight> boneWeights;       // one for each vertex if the mesh has bones
  std::vector<glm::mat4> bindPoses;          // one for each bone
  std::vector<std::string> boneNames;        // one for each bone, or empty
  Bounds bounds;

  void RecalculateBounds();
};

// Combines meshes into one, with each part transformed by its matrix. Bone indices are unchanged, so set bind poses
// that fit all parts.
struct MeshPart {
  MeshPtr mesh;
  glm::mat4 place{1};
};
Mesh CombineMeshes(const std::vector<MeshPart>& parts);

// Returns the reason why a mesh can't be drawn; empty if it can.
std::string MeshProblem(const Mesh& mesh, size_t mostBones);

}  // namespace engine
