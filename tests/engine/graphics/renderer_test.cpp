#include "engine/graphics/renderer.h"

#include <gtest/gtest.h>

#include <glm/ext/matrix_transform.hpp>

#include "engine/loop/frame_loop.h"
#include "engine/scene/scene_object.h"

namespace engine {
namespace {

TEST(Meshes, CombineInOrder) {
  const auto triangle = std::make_shared<Mesh>(Mesh{
      .vertices = {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}},
      .normals = std::vector<glm::vec3>(3, {0, 0, -1}),
      .uv = {std::vector<glm::vec2>{{0, 0}, {0, 1}, {1, 0}}},
      .triangles = {0, 1, 2},
      .boneWeights = std::vector<BoneWeight>(3),
  });
  const Mesh whole = CombineMeshes({{triangle}, {triangle, glm::translate(glm::mat4(1), {4, 0, 2})}});
  EXPECT_EQ(whole.vertices[4], glm::vec3(4, 1, 2));
  EXPECT_EQ(whole.normals[4], glm::vec3(0, 0, -1));
  EXPECT_EQ(whole.triangles, (std::vector<int>{0, 1, 2, 3, 4, 5}));
  EXPECT_EQ(whole.uv[0].size() + whole.boneWeights.size(), 12u);
  EXPECT_EQ(whole.bounds.center, glm::vec3(2.5, 0.5, 1));
}

TEST(Renderers, CopyTheirMaterialOnRequest) {
  FrameLoop loop;
  auto& one = SceneObject::Make("one").Add<MeshRenderer>();
  auto& other = SceneObject::Make("other").Add<MeshRenderer>();
  const auto body = std::make_shared<Material>("body2");
  one.SetMaterials({body});
  other.SetMaterials({body});
  EXPECT_EQ(one.SharedMaterials()[0], body);
  one.Materials()[0]->Set("_Alpha", 0.5f);
  EXPECT_EQ(one.SharedMaterials()[0]->name, "body2 (Instance)");
  EXPECT_EQ(one.Materials()[0]->Get<float>("_Alpha"), 0.5f);
  EXPECT_FALSE(other.SharedMaterials()[0]->Has("_Alpha"));
}

}  // namespace
}  // namespace engine
