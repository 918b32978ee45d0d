#include "engine/geometry/shapes.h"

#include <gtest/gtest.h>

#include <glm/geometric.hpp>

namespace engine {
namespace {

constexpr glm::vec3 kUp{0, 1, 0};

// A rotation about the y axis.
glm::quat Turned(float degrees) { return glm::angleAxis(glm::radians(degrees), kUp); }

// A hill with its ridge at x = 1.
const HeightMap kHill{
    .columns = 3, .rows = 2, .heights = std::make_shared<std::vector<float>>(std::vector<float>{0, 2, 0, 0, 2, 0})};

TEST(Shapes, CastFindsTheFirstContact) {
  const glm::vec3 kNone{0};
  struct {
    const char* name;
    Ray ray;
    float radius, length;
    Shape shape;
    float distance;
    glm::vec3 normal;
  } cases[] = {
      {"down on a box", {{0, 5, 0}}, 0, 9, OrientedBox{}, 4.5f, kUp},
      {"too far", {{0, 5, 0}}, 0, 4, OrientedBox{}, -1, kNone},
      {"past it", {{0.6f, 5, 0}}, 0, 9, OrientedBox{}, -1, kNone},
      {"a turned one", {{0.6f, 5, 0}}, 0, 9, OrientedBox{.rotation = Turned(45)}, 4.5f, kUp},
      {"a ball on its face", {{0, 5, 0}}, 1, 9, OrientedBox{}, 3.5f, kUp},
      {"a ball on its edge", {{1.3f, 5, 0}}, 1, 9, OrientedBox{}, 3.9f, {0.8f, 0.6f, 0}},
      {"far from the origin",
       {{1110, 0, 1095}, glm::normalize(glm::vec3(0, 215, -180))},
       0,
       280.4f,
       OrientedBox{{1105, 45, 1045}, {45, 45, 25}},
       38.945f,
       {0, 0, 1}},
      {"from inside", {{0, 0.2f, 0}}, 0, 9, OrientedBox{}, -1, kNone},
      {"a ball that touches already", {{0, 1, 0}}, 1, 9, OrientedBox{}, -1, kNone},
      {"a ball on a ball", {{0, 9, 0}}, 1, 9, Capsule{{0, 0, 0}, {0, 0, 0}, 2}, 6, kUp},
      {"the side of a capsule", {{-9, 1, 0}, {1, 0, 0}}, 0, 20, Capsule{{0, 0, 0}, {0, 2, 0}, 2}, 7, {-1, 0, 0}},
      {"a slope", {{0.5f, 9, 0.5f}}, 0, 20, kHill, 8, {-0.894427f, 0.447214f, 0}},
      {"over a ridge", {{-0.5f, 1, 0.5f}, {1, 0, 0}}, 0, 9, kHill, 1, {-0.894427f, 0.447214f, 0}},
      {"beside the ground", {{5, 9, 0.5f}}, 0, 20, kHill, -1, kNone},
  };
  for (const auto& c : cases) {
    const auto touch = Cast(c.ray, c.radius, c.length, c.shape);
    EXPECT_NEAR(touch ? touch->distance : -1, c.distance, 1e-3) << c.name;
    if (touch) {
      EXPECT_NEAR(glm::distance(touch->normal, c.normal), 0, 1e-2) << c.name;
      EXPECT_NEAR(glm::distance(touch->point, c.ray.At(touch->distance)), c.radius, 1e-3) << c.name;
    }
  }
}

TEST(Shapes, Overlap) {
  const Capsule standing{{0, 1, 0}, {0, 3, 0}, 1};
  struct {
    const char* name;
    Shape other;
    bool overlaps;
  } cases[] = {
      {"a leaning capsule", Capsule{{3, 2, 0}, {1.5f, 2, 0}, 0.6f}, true},
      {"one beside it", Capsule{{3, 2, 0}, {1.7f, 2, 0}, 0.6f}, false},
      {"a zone around it", OrientedBox{.half = {9, 9, 9}}, true},
      {"a zone beside it", OrientedBox{.center = {3, 0, 0}, .half = {1.9f, 9, 9}}, false},
      {"the ground it stands in", HeightMap::Flat(100, 0.1f), true},
      {"the ground below", HeightMap::Flat(100, -0.1f), false},
  };
  for (const auto& c : cases) {
    EXPECT_EQ(Overlap(standing, c.other), c.overlaps) << c.name;
    EXPECT_EQ(Overlap(c.other, standing), c.overlaps) << c.name;
  }
}

}  // namespace
}  // namespace engine
