#include "ui/followers/plate_lifts.h"

#include <gtest/gtest.h>

namespace ui {
namespace {

PlatePlace At(float x, float y, float width = 100) { return {{x, y}, width}; }

TEST(PlateLifts, LabelsDontOverlap) {
  constexpr float kHeight = 40, kHighest = 500;
  const struct {
    std::vector<PlatePlace> places;
    std::vector<float> lifts;
  } cases[] = {
      {{At(0, 0), At(100, 10), At(0, 40)}, {0, 0, 0}},
      {{At(0, 10), At(0, 0)}, {30, 0}},
      {{At(0, 0), At(0, 0), At(0, 0)}, {0, 40, 80}},
      {{At(0, 0), At(50, 10), At(120, 45)}, {0, 30, 35}},  // the third must avoid the second
      {{At(0, 0), At(80, 10, 60), At(-70, 10, 60)}, {0, 0, 30}},
      {{At(0, 490), At(0, 530), At(0, 450), At(300, 510)}, {-30, -30, -30, -10}},  // at the upper limit
  };
  for (const auto& c : cases) EXPECT_EQ(PlateLifts(c.places, kHeight, kHighest), c.lifts);
}

}  // namespace
}  // namespace ui
