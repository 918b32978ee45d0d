/*
 * Checks that a row of the advertising portal emits its type on a press of the jump button just
 * when its video is available. One row is shown twice, first unavailable and then available.
 */
#include "ui/advertising/advertising_portal_list_node_view.h"

#include "engine/ui/button.h"
#include "support/pointer.h"
#include "ui/window_test.h"

namespace ui {
namespace {

using AdvertisingPortalTest = WindowTest;

TEST_F(AdvertisingPortalTest, OnlyVideosThatCanBeWatchedLeadOn) {
  auto& row = engine::Build<AdvertisingPortalListNodeView>();
  std::vector<int> jumps;
  const auto watch = row.ObserveJump().Subscribe([&](auto type) { jumps.push_back(type); });
  for (const bool isAvailable : {false, true}) {
    // The type is the same both times, so the single expected jump also proves that the first
    // press emitted nothing.
    row.Show({.availableToWatch = isAvailable, .type = proto::AdvertisingType::Gacha});
    loop.Step();
    support::Press("jumpButton");
  }
  EXPECT_THAT(jumps, testing::ElementsAre(proto::AdvertisingType::Gacha));
  watch.Dispose();
}

}  // namespace
}  // namespace ui
