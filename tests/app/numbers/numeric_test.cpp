/*
 * Checks the free number functions at the values where their results change, such as borders, zero
 * divisors and empty input.
 */
#include "app/numbers/numeric.h"

#include <gtest/gtest.h>

#include <cmath>
#include <limits>

namespace app::numbers {
namespace {

TEST(Numeric, TakesNumbersApart) {
  struct {
    int x, digits;
  } cases[] = {{0, 1}, {9, 1}, {10, 2}, {-120, 3}, {999, 3}, {1000, 4}, {std::numeric_limits<int>::min(), 10}};
  // The sign isn't counted, and the smallest int, which has no positive counterpart, still has 10
  // digits.
  for (const auto& c : cases) EXPECT_EQ(Digit(c.x), c.digits) << c.x;
  EXPECT_EQ(CutHead(12345, 2), 12);
  // Asking for more digits than there are returns the number whole.
  EXPECT_EQ(CutHead(12, 5), 12);
  EXPECT_EQ(Round(12345, 2), 123u);
  EXPECT_EQ(Take(12345, 2), 45u);
}

TEST(Numeric, ServesPagesAndGauges) {
  EXPECT_EQ(Repeat(-1, 0, 4), 4);
  // Both bounds belong to the range, so one step past the last page 4 leads to page 0.
  EXPECT_EQ(Repeat(5, 0, 4), 0);
  EXPECT_EQ(Repeat(3u, 0u, 4u), 3u);
  EXPECT_EQ(Ratio(1, 0), 0);
  EXPECT_EQ(Normalize(3, 2, 4), 0.5f);
  EXPECT_FALSE(std::isfinite(Normalize(3, 2, 2)));
  EXPECT_EQ(MultipleCeil(7, 3), 9);
  // Rounds towards positive infinity, so -7 goes up to -6, not down to -9.
  EXPECT_EQ(MultipleCeil(-7, 3), -6);
  EXPECT_EQ(MultipleCeil(7, 0), 0);
}

TEST(Numeric, MeasuresTheSpread) {
  EXPECT_FLOAT_EQ(StdDev(std::vector{2.f, 4.f, 4.f, 4.f, 5.f, 5.f, 7.f, 9.f}), 2);
  // Equal values must give exactly 0, without a remainder from rounding the mean.
  EXPECT_EQ(StdDev(std::vector{0.1f, 0.1f, 0.1f}), 0);
  EXPECT_TRUE(std::isnan(StdDev({})));
}

}  // namespace
}  // namespace app::numbers
