/*
 * Checks the vertices that the mesh builders append, without a scene or a frame loop. Vertices are
 * reduced to pairs of x and y, which are compared with corners worked out by hand.
 */
#include "engine/ui/mesh.h"

#include <gmock/gmock.h>

namespace engine {
namespace {

std::pair<float, float> Place(const UiVertex& v) { return {v.position.x, v.position.y}; }

// Pointwise passes pairs of a found and a wanted place; the tolerance absorbs the rounding of
// floats.
MATCHER(IsNear, "") {
  const auto& [found, wanted] = arg;
  return std::hypot(found.first - wanted.first, found.second - wanted.second) < 1e-4f;
}

TEST(Mesh, NineSlicesAreOrderedByColumn) {
  UiMesh mesh;
  // The x lines and y lines have no number in common but differ by 10, so swapped axes would show.
  // The same lines serve as texture coordinates, so each checked vertex must have equal place and
  // uv.
  const GridLines lines{{0, 1, 2, 3}, {10, 11, 12, 13}};
  AddNineSlices(mesh, lines, lines, {});
  ASSERT_EQ(mesh.size(), 54u);
  struct {
    size_t vertex;
    // A quad is two triangles: lower left, upper left, upper right, then upper right, lower right,
    // lower left.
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
  EXPECT_EQ(Place(hollow[24]), std::pair(1.0f, 12.0f));  // without the centre, the quad above it follows the one below
}

TEST(Mesh, PiesGrowClockwise) {
  const struct {
    float part;
    std::vector<std::pair<float, float>> edge;  // positions that the clock hand has passed
  } cases[] = {{0, {}},
               {0.125f, {{5, 4}, {10, 4}}},
               {0.25f, {{5, 4}, {10, 4}, {10, 2}}},
               {1, {{5, 4}, {10, 4}, {10, 0}, {0, 0}, {0, 4}, {5, 4}}}};
  for (const auto& c : cases) {
    UiMesh mesh;
    AddPie(mesh, {0, 0, 10, 4}, {0, 0, 1, 1}, c.part, {});
    std::vector<std::pair<float, float>> edge;
    for (size_t i = 0; i < mesh.size(); i += 3) {
      EXPECT_EQ(Place(mesh[i]), std::pair(5.f, 2.f));
      // Each triangle starts at the centre and adds one point to the edge; just the first one also
      // supplies the starting point.
      if (edge.empty()) edge.push_back(Place(mesh[i + 1]));
      edge.push_back(Place(mesh[i + 2]));
    }
    EXPECT_THAT(edge, testing::Pointwise(IsNear(), c.edge)) << c.part;
  }
}

}  // namespace
}  // namespace engine
