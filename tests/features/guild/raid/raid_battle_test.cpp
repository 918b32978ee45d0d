#include "app/context/guild_context.h"
#include "features/dungeons/dungeon_test.h"
#include "features/guild/raid/requests/guild_holy_beast_repository.h"
#include "features/guild/raid/rules/dungeon_holy_beast.h"
#include "proto/dungeon.pb.h"
#include "support/record.h"

namespace guild {
namespace {

using dungeons::January;
using testing::ElementsAre;
using State = RaidBattleState;

struct HolyBeasts : dungeons::DungeonTest {
  RaidBattleStatus status;
};

TEST_F(HolyBeasts, RaidEndsWithoutReply) {
  std::vector<State> states;
  const rx::Guard subscription(status.ObserveState().Subscribe([&](State state) { states.push_back(state); }));
  const guild::RaidBattle raid{State::Opened, 7, January(1, 12).AddSeconds(90.6), 0};
  EXPECT_TRUE(status.Update(raid));
  EXPECT_FALSE(status.Update(raid));
  EXPECT_EQ(raid.TimeRemaining(), engine::TimeSpan(0, 1, 30));

  SetNow(January(1, 12, 2));
  loop.Step(1.1);
  EXPECT_THAT(states, ElementsAre(State::Unavailable, State::Opened, State::Unavailable));
  EXPECT_EQ(status.RaidId(), 7u);
}

TEST_F(HolyBeasts, RaidWithoutEndStaysOpen) {
  status.Update({.state = State::BattleStarted, .raidId = 7});
  EXPECT_EQ(status.State(), State::BattleStarted);
  status.Deactivate();
  EXPECT_EQ(status.State(), State::Unavailable);
}

TEST_F(HolyBeasts, NewBeastReplacesLast) {
  GuildHolyBeastRepository raids;
  raids.Update(Record<proto::HolyBeastInfo>("raid_id: 7 stage_id: 11 raid_end_at: " + dungeons::Hex(January(1, 13))));
  EXPECT_EQ(raids.GetByStageId(11)->State(), State::Opened);
  raids.Update(Record<proto::HolyBeastInfo>("raid_id: 8 stage_id: 12 battle_start: true raid_end_at: '?'"));
  EXPECT_EQ(raids.GetByStageId(11)->RaidId(), 0u);
  EXPECT_EQ(raids.GetByStageId(12)->State(), State::BattleStarted);
  raids.Update({});
  EXPECT_FALSE(raids.GetByStageId(12)->IsLiving());
}

TEST_F(HolyBeasts, AreaHasBadgeIfBeastCanBeSummoned) {
  const std::string always = dungeons::kAlways;
  Tables("contents { id: 10 type: 10 " + always + "} area { id: 5 contents_id: 10 " + always +
         "} stage { id: 11 area_id: 5 " + always + "} stage { id: 12 area_id: 5 " + always +
         "} item { id: 91 } item { id: 92 } holy_beast_reward { stage_id: 99 }"
         "contents_resource { id: 1 target_id: 11 item_id: 91 cost: 2 }"
         "contents_resource { id: 1 target_id: 12 item_id: 91 cost: 1 }"
         "contents_resource { id: 1 target_id: 12 item_id: 92 cost: 1 }");
  GuildHolyBeastRepository raids;
  const auto area = FindHolyBeasts(0, [&](uint32_t id) { return raids.GetByStageId(id); }).areas.at(0);
  const auto& second = ToHolyBeastStage(area->Stages().at(1));
  EXPECT_FALSE(area->IsShowBadge());
  EXPECT_EQ(area->GetDefaultViewStage()->Id(), 11u);

  const auto setTickets = [](const std::string& items) {
    app::GuildContext::Instance().Update(std::make_shared<proto::GuildDetail>(Record<proto::GuildDetail>(items)));
  };
  const std::string one = "guild_items { item_id: 91 quantity: 1 }";
  support::Merge(support::Set("guild_info", "guild_id: 7 guild_member_role: 1"));
  setTickets(one);
  EXPECT_TRUE(second.IsTicketShort());
  EXPECT_FALSE(area->IsShowBadge());
  setTickets(one + " guild_items { item_id: 92 quantity: 1 }");
  EXPECT_TRUE(area->IsShowBadge());
  support::Merge(support::Set("guild_info", "guild_id: 7 guild_member_role: 0"));
  EXPECT_FALSE(area->IsShowBadge()) << "plain members can't summon";
  support::Merge(support::Set("guild_info", "guild_id: 7 guild_member_role: 2"));

  raids.GetByStageId(12)->Update({.state = State::Opened, .raidId = 7});
  EXPECT_FALSE(area->IsShowBadge());
  EXPECT_EQ(area->GetDefaultViewStage()->Id(), 12u);
}

}  // namespace
}  // namespace guild
