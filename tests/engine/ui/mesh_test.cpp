#include "engine/ui/mesh.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

std::pair<float, float> Place(const UiVertex& v) { return {v.position.x, v.position.y}; }

TEST(Mesh, NineSlicesComeColumnByColumnFromTheBottom) {
  UiMesh mesh;
  const GridLines lines{{0, 1, 2, 3}, {10, 11, 12, 13}};
  AddNineSlices(mesh, lines, lines, {});
  ASSERT_EQ(mesh.size(), 54u);
  struct {
    size_t vertex;
    std::pair<float, float> place;
  } cases[] = {{0, {0, 10}},  {1, {0, 11}},  {2, {1, 11}},  {3, {1, 11}},  {4, {1, 10}},  {5, {0, 10}},
               {13, {0, 13}}, {24, {1, 11}}, {25, {1, 12}}, {40, {3, 10}}, {41, {2, 10}}, {48, {2, 12}}};
  for (const auto& c : cases) {
    EXPECT_EQ(Place(mesh[c.vertex]), c.place) << c.vertex;
    EXPECT_EQ(mesh[c.vertex].uv[0], glm::vec4(c.place.first, c.place.second, 0, 0)) << c.vertex;
  }

  UiMesh hollow;
  AddNineSlices(hollow, lines, lines, {}, false);
  EXPECT_EQ(hollow.size(), 48u);
  EXPECT_EQ(Place(hollow[24]), std::pair(1.0f, 12.0f));  // the quad above the centre follows the one below it
}

}  // namespace
}  // namespace engine
