#include "world/referee/background_runs.h"

#include <gtest/gtest.h>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/loop/frame_loop.h"
#include "master/look_up.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_data.pb.h"
#include "world/game_world.h"
#include "world/refusal.h"
#include "world/stage_tries.h"

namespace world {
namespace {

// What goes on while the world is closed.
struct BackgroundRuns : testing::Test {
  const puser::BackgroundBattle& ComeBackAfter(int days, uint32_t stageId, uint32_t count) {
    auto& player = world.AddPlayer(7);
    world.Edit(7, [&](Request& request) { BeginBackgroundRun(request, {.stageId = stageId, .count = count}); });
    world.SetUnixNow(world.UnixNow() + int64_t{24 * 3600} * days);
    world.Step(0);
    return player.Get<proto::StoredData>().background_battle();
  }

  engine::FrameLoop loop;
  GameWorld world{{}};
};

TEST_F(BackgroundRuns, AreFoughtToTheirEndBeforeAnybodyAsks) {
  const auto& run = ComeBackAfter(1, 111002, 100);
  EXPECT_EQ(run.total(), 100u);
  EXPECT_EQ(run.status(), "close");
}

TEST_F(BackgroundRuns, UseTheTriesOfTheirDay) {
  constexpr uint32_t kTowerStage = 3190001, kTriesADay = 3;
  EXPECT_EQ(ComeBackAfter(2, kTowerStage, 10).total(), kTriesADay);
  world.Edit(7, [](Request& request) {
    EXPECT_TRUE(HasTry(request, Existing(master::Find<pmaster::Stage>(kTowerStage))));
    for (const auto& [id, used] : request.Data().contents_condition().list())
      EXPECT_FALSE(app::IsSameAppdate(used.last_update_at(), request.Now()));
  });
}

}  // namespace
}  // namespace world
