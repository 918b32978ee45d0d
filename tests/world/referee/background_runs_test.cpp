#include "world/referee/background_runs.h"

#include <gtest/gtest.h>

#include "app/clock/app_date_time.h"
#include "app/clock/game_day.h"
#include "engine/loop/frame_loop.h"
#include "engine/net/http_request.h"
#include "master/look_up.h"
#include "net/api/battle_api.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_data.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/game_world.h"
#include "world/referee/battles.h"
#include "world/refusal.h"
#include "world/stage_tries.h"

namespace world {
namespace {

// A player's run while the world is closed.
struct BackgroundRuns : testing::Test {
  puser::BackgroundBattle ComeBackAfter(int days, uint32_t stageId, uint32_t count) {
    auto& player = world.AddPlayer(sample::kMira);
    world.Edit(sample::kMira,
               [&](Request& request) { BeginBackgroundRun(request, {.stageId = stageId, .count = count}); });
    world.SetUnixNow(world.UnixNow() + int64_t{24 * 3600} * days);
    const auto run = [&player] { return player.Get<proto::StoredData>().background_battle(); };
    while (run().status() == "open") world.Step(0);
    return run();
  }

  engine::FrameLoop loop;
  GameWorld world{{}};
};

TEST_F(BackgroundRuns, FightAllOrderedBattles) {
  const auto run = ComeBackAfter(1, sample::kFirstBattle, 100);
  EXPECT_EQ(run.total(), 100u);
  EXPECT_EQ(run.status(), "close");
}

TEST_F(BackgroundRuns, IncludeNpcsAndMercenaries) {
  constexpr uint32_t kPartyStage = sample::kBossStage;
  auto& player = world.AddPlayer(sample::kMira);
  auto& hire = (*player.Get<proto::StoredData>().mutable_mercenary_hire()->mutable_list())[sample::kNoor];
  hire.set_mercenary_id(sample::kNoor);
  hire.set_expired_at("7fffffff");
  ComeBackAfter(1, kPartyStage, 1);
  EXPECT_EQ(world.Battles().LastFight()->Team(true).size(), 2u);
}

// Runs that began with the first release take 20 seconds for a battle, as the player was told.
TEST_F(BackgroundRuns, KeepTheirPaceAfterAnUpdate) {
  world.AddPlayer(sample::kMira);
  world.Edit(sample::kMira, [](Request& request) {
    BeginBackgroundRun(request, {.stageId = sample::kFirstBattle, .count = 1000});
    request.Data().mutable_background_battle()->set_summary(
        engine::Format(R"({{"endsWhenLost":false,"stage":{0}}})", uint32_t{sample::kFirstBattle}));
  });
  world.SetUnixNow(world.UnixNow() + 65);
  for (int step = 0; step < 10; ++step) world.Step(0);
  EXPECT_EQ(world.Player(sample::kMira).Get<proto::StoredData>().background_battle().total(), 3u);
}

TEST_F(BackgroundRuns, TakeTurnsBetweenPlayers) {
  const auto begin = [&](uint64_t id, uint32_t count) {
    world.AddPlayer(id);
    world.Edit(
        id, [&](Request& request) { BeginBackgroundRun(request, {.stageId = sample::kFirstBattle, .count = count}); });
  };
  begin(7, 1000);
  begin(8, 1);
  world.SetUnixNow(world.UnixNow() + 24 * 3600);
  world.Step(0);
  EXPECT_EQ(world.Player(sample::kMira).Get<proto::StoredData>().background_battle().status(), "open");
  EXPECT_EQ(world.Player(8).Get<proto::StoredData>().background_battle().status(), "close");
}

TEST_F(BackgroundRuns, CountBattlesForTheDayTheyWereDue) {
  constexpr uint32_t kTowerStage = 3190001, kTriesADay = 3;
  EXPECT_EQ(ComeBackAfter(2, kTowerStage, 10).total(), kTriesADay);
  world.Edit(sample::kMira, [](Request& request) {
    EXPECT_TRUE(HasTry(request, Existing(master::Find<pmaster::Stage>(kTowerStage))));
    for (const auto& [id, used] : request.Data().contents_condition().list())
      EXPECT_FALSE(app::IsSameAppdate(used.last_update_at(), request.Now()));
  });
}

struct AfterANight : support::JourneyTest {};

TEST_F(AfterANight, OnlyTheRunsPlayerWaits) {
  constexpr uint32_t kBattles = 200;
  LogIn();
  world.Edit(sample::kMira, [](Request& request) {
    BeginBackgroundRun(request, {.stageId = sample::kFirstBattle, .count = kBattles});
  });
  world.SetUnixNow(world.UnixNow() + 24 * 3600);

  engine::HttpRequest other(world.Address() + "/account/authorize?uuid=other");
  other.Send();
  WaitUntil([&] { return other.IsDone(); });
  EXPECT_LT(Stored().background_battle().total(), kBattles);
  Await(net::FieldApi::RequestFiledPlayerDetailsAsync({}));
  EXPECT_EQ(Stored().background_battle().total(), kBattles);
}

TEST_F(BackgroundRuns, AreRefusedLikeBattles) {
  world.AddPlayer(sample::kMira);
  world.Edit(sample::kMira, [](Request& request) { request.Data().mutable_contents()->clear_list(); });
  constexpr uint32_t kLocked = sample::kBossStage, kHolyBeast = 3100012;
  for (const uint32_t stageId : {kLocked, uint32_t{sample::kArenaStage}, kHolyBeast, uint32_t{sample::kWarStage}}) {
    const auto begin = [=](Request& request) { BeginBackgroundRun(request, {.stageId = stageId, .count = 1}); };
    EXPECT_THROW(world.Edit(sample::kMira, begin), Refusal) << stageId;
  }
}

}  // namespace
}  // namespace world
