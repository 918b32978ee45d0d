#include "ui/followers/plate_lifts.h"

#include <gtest/gtest.h>

namespace ui {
namespace {

TEST(PlateLifts, LabelsDontOverlap) {
  constexpr glm::vec2 kSize{100, 40};
  constexpr float kHighest = 500;
  const struct {
    std::vector<glm::vec2> places;
    std::vector<float> lifts;
  } cases[] = {
      {{{0, 0}, {100, 10}, {0, 40}}, {0, 0, 0}},
      {{{0, 10}, {0, 0}}, {30, 0}},
      {{{0, 0}, {0, 0}, {0, 0}}, {0, 40, 80}},
      {{{0, 0}, {50, 10}, {120, 45}}, {0, 30, 35}},                        // the third must avoid the second
      {{{0, 490}, {0, 530}, {0, 450}, {300, 510}}, {-30, -30, -30, -10}},  // at the upper limit
  };
  for (const auto& c : cases) EXPECT_EQ(PlateLifts(c.places, kSize, kHighest), c.lifts);
}

}  // namespace
}  // namespace ui
