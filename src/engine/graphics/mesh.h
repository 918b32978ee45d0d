// The shape of a model as data: triangles, and how its bones move them.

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
  glm::vec3 center{0}, extents{0};  // extents: half the size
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
  std::array<std::vector<glm::vec2>, 4> uv;  // sets of texture coordinates; all but the first may be empty
  std::vector<Color32> colors;               // one a vertex, or none for white
  std::vector<int> triangles;                // three vertices each
  std::vector<BoneWeight> boneWeights;       // one a vertex, if it has bones
  std::vector<glm::mat4> bindPoses;          // one a bone
  std::vector<std::string> boneNames;        // one a bone, or none
  Bounds bounds;

  void RecalculateBounds();
};

// One mesh with the vertices of all in their order, each part moved by its matrix. Bones stay those of the parts: give
// it bind poses that fit them all.
struct MeshPart {
  MeshPtr mesh;
  glm::mat4 place{1};
};
Mesh CombineMeshes(const std::vector<MeshPart>& parts);

// Why it can't be drawn; empty if it can.
std::string MeshProblem(const Mesh& mesh, size_t mostBones);

}  // namespace engine
