#include "world/draw_by_weight.h"

#include <gtest/gtest.h>

#include <vector>

namespace world {
namespace {

TEST(DrawByWeight, FollowsTheWeights) {
  engine::Random random(1);
  const std::vector<uint32_t> weights = {0, 1, 3, 0};
  std::vector<int> drawn(weights.size());
  for (int i = 0; i < 4000; ++i) ++drawn.at(DrawByWeight(random, weights, std::identity()) - weights.begin());
  EXPECT_EQ(drawn[0] + drawn[3], 0);
  EXPECT_NEAR(drawn[1], 1000, 100);
}

TEST(DrawByWeight, ReturnsTheEndWithoutWeights) {
  engine::Random random(1);
  const std::vector<uint32_t> none, zeros(3);
  EXPECT_EQ(DrawByWeight(random, none, std::identity()), none.end());
  EXPECT_EQ(DrawByWeight(random, zeros, std::identity()), zeros.end());
}

}  // namespace
}  // namespace world
