#include "engine/animation/curve.h"

#include <gtest/gtest.h>

#include <limits>

#include "engine/animation/gradient.h"

namespace engine {
namespace {

TEST(Curves, InterpolateBetweenKeys) {
  constexpr float kJump = std::numeric_limits<float>::infinity();
  const Curve steps({{1, 5, 0, 0}, {0, 2, 0, kJump}});  // keys may come in any order
  const Curve hill({{0, 0, 0, 4}, {1, 0, -4, 0}});
  struct {
    Curve curve;
    float time, value;
  } cases[] = {
      {{}, 1, 0},
      {Curve::Constant(3), 7, 3},
      {Curve::Linear(1, 10, 3, 20), 1.5f, 12.5f},
      {Curve::Linear(1, 10, 3, 20), 0, 10},
      {Curve::Linear(1, 10, 3, 20), 9, 20},
      {Curve::EaseInOut(), 0.25f, 0.15625f},
      {steps, 0.99f, 2},
      {steps, 1, 5},
      {hill, 0.5f, 1},
  };
  for (const auto& c : cases) EXPECT_FLOAT_EQ(c.curve.Evaluate(c.time), c.value) << c.time;
}

TEST(Gradients, InterpolateColourAndOpacitySeparately) {
  const std::vector<Gradient::ColorKey> colors{{0, kBlack}, {0.5, {1, 0, 0, 0}}, {1, kWhite}};
  const Gradient smooth(colors, {{0, 1}, {1, 0}}), hard(colors, {}, Gradient::Mode::Fixed);
  EXPECT_EQ(smooth.Evaluate(0.25), (Color{0.5, 0, 0, 0.75}));
  EXPECT_EQ(smooth.Evaluate(2), (Color{1, 1, 1, 0}));
  EXPECT_EQ(hard.Evaluate(0.25), (Color{1, 0, 0, 1}));
  EXPECT_EQ(Gradient().Evaluate(0.5), kWhite);
}

}  // namespace
}  // namespace engine
