#include "engine/values/rounding.h"

#include <gtest/gtest.h>

#include <cstdint>
#include <utility>

namespace engine {
namespace {

TEST(Rounding, HalvesBecomeEven) {
  const std::pair<double, double> cases[] = {{0.5, 0}, {1.5, 2}, {2.5, 2}, {-2.5, -2}, {2.4, 2}};
  for (const auto& [value, even] : cases) EXPECT_EQ(RoundHalfEven(value), even);
}

TEST(Rounding, TruncatesAnyValue) {
  constexpr double infinity = std::numeric_limits<double>::infinity();
  EXPECT_EQ(TruncateTo<int32_t>(-2.9), -2);
  EXPECT_EQ(TruncateTo<uint32_t>(-0.5), 0u);
  EXPECT_EQ(TruncateTo<uint32_t>(-7.0), 0u);
  EXPECT_EQ(TruncateTo<uint32_t>(4294967295.0), 4294967295u);
  EXPECT_EQ(TruncateTo<uint32_t>(infinity), 4294967295u);
  EXPECT_EQ(TruncateTo<int32_t>(std::numeric_limits<float>::quiet_NaN()), 0);
  EXPECT_EQ(TruncateTo<int64_t>(9.3e18), std::numeric_limits<int64_t>::max());
  EXPECT_EQ(TruncateTo<int64_t>(-infinity), std::numeric_limits<int64_t>::min());
  EXPECT_EQ(TruncateTo<uint64_t>(18446744073709551616.0), std::numeric_limits<uint64_t>::max());
}

}  // namespace
}  // namespace engine
