/*
 * Checks the static functions of Numeric that split digits, wrap pages, scale gauges and measure
 * spread, mainly at their edges.
 */
#include "app/numeric.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace app {
namespace {

TEST(Numeric, SplitsDigits) {
  struct {
    int x, digits;
  } cases[] = {{0, 1}, {9, 1}, {10, 2}, {-120, 3}, {999, 3}, {1000, 4}, {std::numeric_limits<int>::min(), 10}};
  for (const auto& c : cases) EXPECT_EQ(Numeric::Digit(c.x), c.digits) << c.x;
  // CutHead keeps the first two digits of 12345, Round drops the last two and Take keeps just
  // those.
  EXPECT_EQ(Numeric::CutHead(12345, 2), 12);
  EXPECT_EQ(Numeric::CutHead(12, 5), 12);
  EXPECT_EQ(Numeric::Round(12345, 2), 123u);
  EXPECT_EQ(Numeric::Take(12345, 2), 45u);
}

TEST(Numeric, CalculatesPagesAndGauges) {
  // One step before the first page wraps to the last, 4, since the upper bound is included.
  EXPECT_EQ(Numeric::Repeat(-1, 0, 4), 4);
  EXPECT_EQ(Numeric::Repeat(5, 0, 4), 0);
  EXPECT_EQ(Numeric::Repeat(3u, 0u, 4u), 3u);
  EXPECT_EQ(Numeric::Ratio(1, 0), 0);
  EXPECT_EQ(Numeric::Normalize(3, 2, 4), 0.5f);
  // Ratio answers 0 for a zero divisor, but Normalize over an empty range gives no finite number,
  // so callers must check for it.
  EXPECT_FALSE(std::isfinite(Numeric::Normalize(3, 2, 2)));
  EXPECT_EQ(Numeric::MultipleCeil(7, 3), 9);
  EXPECT_EQ(Numeric::MultipleCeil(-7, 3), -6);
  EXPECT_EQ(Numeric::MultipleCeil(7, 0), 0);
}

TEST(Numeric, StandardDeviation) {
  // The mean is 5 and the squared distances add up to 32; divided by all 8 values that is 4, whose
  // root is 2.
  EXPECT_FLOAT_EQ(Numeric::StdDev(std::vector{2.f, 4.f, 4.f, 4.f, 5.f, 5.f, 7.f, 9.f}), 2);
  EXPECT_EQ(Numeric::StdDev(std::vector{0.1f, 0.1f, 0.1f}), 0);
  EXPECT_TRUE(std::isnan(Numeric::StdDev({})));
}

}  // namespace
}  // namespace app
