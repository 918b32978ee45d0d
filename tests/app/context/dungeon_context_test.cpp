/*
 * Checks that a stage id is asked of whichever screen listens at that moment, and that none is
 * returned when nobody does.
 */
#include "app/context/dungeon_context.h"

#include <gtest/gtest.h>

namespace app {
namespace {

TEST(DungeonContext, OpenScreenReportsItsStage) {
  DungeonContext dungeon;
  EXPECT_EQ(dungeon.TryGetStageIdForSearchParty(), std::nullopt) << "no such screen is open";
  // The subscriber plays the open screen: it is called during the query and must set its answer
  // before it returns.
  const auto screen =
      dungeon.ObserveOpenPartyMenuDialog().Subscribe([&](auto) { dungeon.SetStageIdForSearchParty(7); });
  EXPECT_EQ(dungeon.TryGetStageIdForSearchParty(), 7u);
  screen.Dispose();
  EXPECT_EQ(dungeon.TryGetStageIdForSearchParty(), std::nullopt) << "an answer counts once";
}

}  // namespace
}  // namespace app
