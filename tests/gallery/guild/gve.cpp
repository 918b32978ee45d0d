#include "gallery/gallery.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "scene/navigation/transition.h"
#include "support/master.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/belongings.h"
#include "world/handlers/guild/histories.h"

namespace {

void OpenContest(Gallery& gallery, int hour, int day = 0) {
  gallery.JoinGuild();
  support::SetTimeOfDay(gallery.world, {hour, 15, 0}, day);
  gallery.Open("gve_top");
}

const gallery::WayToScene dungeon("dungeon_gve", [](Gallery& gallery) {
  gallery.JoinGuild();
  gallery.Open("dungeon_gve");
});
const gallery::WayToScene top("gve_top", [](Gallery& gallery) {
  OpenContest(gallery, 11);
  gallery.Press("closeButton");  // yesterday's result
});

TEST_F(Gallery, GuildContestAssault) {
  OpenContest(*this, 14);
  Look("result");
  Press("closeButton");
  Look("assault");
}

// Its first round is tomorrow.
TEST_F(Gallery, GuildContestOfNewGuild) {
  support::SetTimeOfDay(world, {9, 0, 0});
  world.Edit(
      0, [](world::Request& request) { world::AddHistory(request, 1, proto::GuildHistoryIdentityType::CreateGuild); });
  OpenContest(*this, 10);
  Look();
}

TEST_F(Gallery, GuildContestBoosts) {
  constexpr uint32_t kWarDrums = 520141, kCallToAssault = 520142;
  OpenContest(*this, 11);
  Press("closeButton");
  world.Edit(sample::kMira, [](world::Request& request) {
    for (const uint32_t boost : {kWarDrums, kCallToAssault}) world::StartBoost(request, boost, 1);
  });
  scene::Transition::Jump("gve_top");
  player.Settle();
  Look();
}

// One test for each phase: a new day takes the client back to the title.
TEST_F(Gallery, GuildContestEntry) {
  JoinGuild();
  Open("guild_members");
  support::AddMasterRows(
      "gve { id: 1 open_date: '1' close_date: '7fffffff' start_date: '7ffffff0' round_start_time: '06:00:00' "
      "round_end_time: '22:00:00' total_round: 7 contents_id: 18 }");
  scene::Transition::Jump("gve_top");
  player.Settle();
  Look();
}

TEST_F(Gallery, GuildContestMatching) {
  OpenContest(*this, 5);
  Press("closeButton");
  Look();
}

TEST_F(Gallery, GuildContestCounting) {
  OpenContest(*this, 22);
  Press("closeButton");
  Look();
}

TEST_F(Gallery, GuildContestEnd) {
  OpenContest(*this, 12, 7);
  Look();
}

TEST_F(Gallery, GuildContestDialogs) {
  OpenContest(*this, 11);
  Press("closeButton");
  Press("buttonCheckSchedule");
  Look("schedule");
  Press("buttonClose");
  Press("buttonRewardList");
  Look("round rewards");
  Press("closeButton");
  Press("buttonReward");
  Look("prizes");
  Press("closeButton");
  Press("buttonRanking");
  Look("guilds");
  Press("Players/buttonTab");
  Look("players");
  Press("closeButton");
  Press("buttonBattleLog");
  Look("log");
}

TEST_F(Gallery, GuildContestExchange) {
  OpenContest(*this, 11);
  Press("closeButton");
  Press("buttonExchange");
  Look();
}

TEST_F(Gallery, GuildContestDungeon) {
  OpenContest(*this, 11);
  Press("closeButton");
  Press("buttonBattle");
  Look("alone");
  Press("The keep/buttonTab");
  Look("party");
}

}  // namespace
