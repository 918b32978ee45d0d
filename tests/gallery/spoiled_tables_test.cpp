// With master data of a newer server every scene can still be used, though without the rows that the client can't use.

#include "gallery/tour.h"
#include "journey/explorer.h"
#include "support/expected_error.h"

namespace gallery {
namespace {

struct SpoiledTables : Tour, testing::WithParamInterface<uint32_t> {};

TEST_P(SpoiledTables, CloseNoScene) {
  constexpr int kSteps = 3;
  const support::ExpectedError rowsLeftOut("", support::ExpectedError::May);
  world.SpoilTables(GetParam());
  Open("field_normal");
  GoOn();
  journey::Explorer explorer(player, GetParam());
  for (const auto& scene : Scenes()) {
    try {
      EXPECT_EQ(Visit(scene), "") << scene;
      for (int step = 0; step < kSteps; ++step) explorer.Step();
      GoOn();
    } catch (const std::exception& error) {
      FAIL() << scene << ": " << error.what() << '\n' << explorer.Report();
    }
  }
}

INSTANTIATE_TEST_SUITE_P(Gallery, SpoiledTables, testing::ValuesIn(Tour::Seeds({8, 9, 18})));

}  // namespace
}  // namespace gallery
