#include "engine/random/random.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

#include "engine/random/seeded_random.h"

namespace engine {
namespace {

TEST(Random, StaysWithinItsBounds) {
  Random random(1);
  std::set<int> drawn;
  for (int i = 0; i < 200; ++i) drawn.insert(random.Range(-1, 2));
  EXPECT_EQ(drawn, (std::set{-1, 0, 1}));
  EXPECT_EQ(random.Range(5, 5), 5);
  EXPECT_EQ(random.Next(0), 0);
  for (int i = 0; i < 200; ++i) {
    const float value = random.Range(0.5f, 0.75f);
    EXPECT_TRUE(value >= 0.5f && value <= 0.75f) << value;
  }
}

TEST(Random, SharedGeneratorCanBeSeeded) {
  SharedRandom() = Random(7);
  const int first = SharedRandom().Next(1'000'000);
  SharedRandom() = Random(7);
  EXPECT_EQ(SharedRandom().Next(1'000'000), first);
}

TEST(SeededRandom, MatchesTheAgreedNumbers) {
  struct {
    int32_t seed;
    int numbers[3];
  } cases[] = {{0, {1559595546, 1755192844, 1649316166}},
               {1, {534011718, 237820880, 1002897798}},
               {42, {1434747710, 302596119, 269548474}}};
  for (const auto& c : cases) {
    SeededRandom random(c.seed);
    for (const int expected : c.numbers)
      EXPECT_EQ(std::lround(random.Sample() * std::numeric_limits<int32_t>::max()), expected) << c.seed;
  }
  SeededRandom random(42);
  for (const int expected : {66, 14, 12}) EXPECT_EQ(random.Next(100), expected);
  // The seed's sign has no effect, and extreme seeds are valid.
  EXPECT_EQ(SeededRandom(-42).Next(100), 66);
  for (const int32_t seed : {std::numeric_limits<int32_t>::min(), std::numeric_limits<int32_t>::max()}) {
    SeededRandom extreme(seed);
    for (int i = 0; i < 1000; ++i) EXPECT_LT(static_cast<unsigned>(extreme.Next(10)), 10u);
  }
}

}  // namespace
}  // namespace engine
