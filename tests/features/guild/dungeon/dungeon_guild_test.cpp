#include "engine/text/localization.h"
#include "features/dungeons/dungeon_test.h"
#include "features/guild/dungeon/rules/dungeon_guild_area.h"
#include "features/guild/dungeon/rules/dungeon_guild_stage.h"
#include "support/record.h"

namespace guild {
namespace {

using dungeons::Hex;
using dungeons::January;
using Status = DungeonGuildBossGroupStatus;
using Size = DungeonGuildBossSizeType;

const std::string kNever = " last_clear_at: '0' last_reset_at: '0' raid_end_at: '0' ";

// An area with the dungeons 1 and 2, whose bosses are the stages 11 to 13 and 21 to 23. It is Wednesday noon.
struct GuildDungeon : dungeons::DungeonTest {
  GuildDungeon() {
    SetNow(January(3, 12));
    const std::string always = dungeons::kAlways;
    std::string rows = "contents { id: 9 type: 9 " + always + "} area { id: 5 contents_id: 9 text_name: 7 " + always +
                       "} text_lang { id: 7 text: 'Archive' } text_lang { id: 31002 text: 'Normal' }"
                       "guild_dungeon { id: 1 area_id: 5 difficulty: 2 reset_price: 300 }"
                       "guild_dungeon { id: 2 area_id: 5 difficulty: 4 guild_lv: 3 guild_tower_lv: 2 "
                       "previous_dungeon_id: 1 }"
                       "guild_dungeon { id: 3 area_id: 5 difficulty: 5 } guild_dungeon_reward { stage_id: 11 }";
    for (const int stage : {11, 12, 13, 21, 22, 23})
      rows += engine::Format("stage {{ id: {0} area_id: 5 difficulty: {1} min_job_lv: {2} {3} }}", stage,
                             stage / 10 * 2, stage / 10 * 10, always);
    Tables(rows);
    support::Merge(support::Add("job", 1, "level: 30"));
  }

  static GuildAreaPtr Area(const std::string& top) {
    const auto dungeon = FindGuildDungeon(0, Record<proto::GuildDungeonTop>(top));
    return ToGuildArea(dungeon.areas.at(0));
  }
  // The first dungeon, with these statuses of its bosses.
  static BossGroupPtr Group(std::vector<int> bosses, const std::string& record) {
    std::string list;
    for (size_t i = 0; i < bosses.size(); ++i)
      list += engine::Format(" stage_list {{ key: {0} value: {1} }}", 11 + i, bosses[i]);
    return Area("guild { dungeon_reset_type: 3 } guild_dungeon_raid { key: 1 value { guild_dungeon { " + record + " }" +
                list + " } }")
        ->BossGroupList()
        .at(0);
  }

  const engine::TextsInTest texts;
};

TEST_F(GuildDungeon, StatusFollowsBossesAndDatesOfWeek) {
  const auto dates = [](engine::DateTime clear, engine::DateTime reset, engine::DateTime end) {
    return "last_clear_at: " + Hex(clear) + " last_reset_at: " + Hex(reset) + " raid_end_at: " + Hex(end);
  };
  const auto lastWeek = app::AppDateTime::FromUnixTime(1);
  const struct {
    std::vector<int> bosses;
    std::string record;
    Status status;
  } cases[] = {
      {{1, 0, 0}, kNever, Status::None},
      {{1, 0, 0}, "", Status::None},  // no date at all
      {{3, 2, 0}, dates(lastWeek, lastWeek, January(3, 13)), Status::Challenging},
      {{3, 2, 0}, dates(lastWeek, lastWeek, January(3, 11)), Status::Failed},
      {{3, 4, 0}, dates(January(2, 12), lastWeek, January(3, 13)), Status::Failed},  // given up
      {{3, 3, 3}, dates(January(2, 12), lastWeek, January(3, 13)), Status::Cleared},
      {{3, 3, 3}, dates(January(2, 12), January(2, 13), lastWeek), Status::None},        // reset since
      {{3, 3, 3}, dates(January(1, 3, 59), lastWeek, January(1, 3, 59)), Status::None},  // before Monday's 4 o'clock
  };
  for (const auto& c : cases) EXPECT_EQ(Group(c.bosses, c.record)->GetBossGroupStatus(), c.status) << c.record;
}

TEST_F(GuildDungeon, FirstUndefeatedBossIsNext) {
  const auto group = Group({3, 3, 2}, "raid_end_at: " + Hex(January(3, 13)));
  EXPECT_EQ(group->ViewDungeonStage()->Id(), 13u);
  EXPECT_EQ(group->Timer().RemainTime(), engine::TimeSpan(1, 0, 0));
  EXPECT_EQ(Group({3, 3, 3}, kNever)->ViewDungeonStage()->Id(), 11u);

  const auto failed = Group({3, 2, 0}, "raid_end_at: " + Hex(January(3, 11)));
  EXPECT_EQ(failed->GetBossStatusBySize(Size::Medium), DungeonGuildBossStatus::NotRelease);
  EXPECT_FALSE(failed->Timer().IsInTime());
}

TEST_F(GuildDungeon, LockListsMissingConditions) {
  const auto lock = [](const std::string& top) { return Area(top)->FindBossGroup(2)->Lock(); };
  EXPECT_EQ(lock("guild_lv: 1 guild_tower_lv: 1")->GetConditionText(),
            "Lock/ConditionGuildLv\nLock/ConditionGuildGuardTowerLv\nLock/ConditionPreviousStage");
  const std::string guild = "guild_lv: 3 guild_tower_lv: 2 guild_dungeon_raid { key: 1 value { guild_dungeon { ";
  const auto open = lock(guild + "is_once_cleared: 1 last_clear_at: '1' } } }");
  EXPECT_TRUE(open->IsUnlocked());
  EXPECT_FALSE(lock(guild + "last_clear_at: '1' } } }")->IsUnlocked());  // weeks ago

  support::Merge(support::Add("job", 1, "level: 19"));
  EXPECT_EQ(open->GetConditionText(), "Lock/ConditionJobLv");
}

TEST_F(GuildDungeon, RunningRaidIsSelectedFirst) {
  const auto raid = [](int id, int hour) {
    return engine::Format("guild_dungeon_raid {{ key: {0} value {{ guild_dungeon {{ raid_id: {0} raid_end_at: ", id) +
           Hex(January(3, hour)) + " } } } ";
  };
  const auto quiet = Area("");
  EXPECT_EQ(quiet->BossGroupList().size(), 2u);  // one has no stages
  EXPECT_EQ(quiet->GetDefaultViewBossGroup()->Id(), 1u);
  EXPECT_EQ(quiet->GetDefaultViewBossGroup(2)->Id(), 2u);
  EXPECT_TRUE(quiet->IsShowBadge());
  EXPECT_EQ(FindStartObstacle(*quiet, *quiet->FindBossGroup(1)), nullptr);

  const auto both = Area(raid(1, 18) + raid(2, 15));
  EXPECT_EQ(both->GetDefaultViewBossGroup(1)->Id(), 2u);
  EXPECT_EQ(both->Timer().RemainTime(), engine::TimeSpan(3, 0, 0));
  EXPECT_FALSE(both->IsShowBadge());

  const auto one = Area(raid(2, 15));
  EXPECT_STREQ(FindStartObstacle(*one, *one->FindBossGroup(1)), "Dungeon/GuildFightsAnother");
  EXPECT_EQ(FindStartObstacle(*one, *one->FindBossGroup(2)), nullptr);
}

TEST_F(GuildDungeon, ResetIsLimitedByDayAndPermission) {
  const std::string cleared = "last_clear_at: " + Hex(January(3, 11));
  EXPECT_TRUE(Group({3, 3, 3}, cleared)->IsEnableResetButton());
  EXPECT_FALSE(Group({3, 3, 2}, cleared)->IsEnableResetButton());
  const auto again = Group({3, 3, 3}, cleared + " reset_count: 1 last_reset_at: " + Hex(January(3, 10)));
  EXPECT_FALSE(again->IsEnableResetButton());
  SetNow(January(4, 4));
  EXPECT_TRUE(again->IsEnableResetButton());

  const struct {
    int permission, role;
    bool may;
  } cases[] = {{0, 1, false}, {1, 1, true}, {1, 2, false}, {2, 2, true}, {2, 0, false}, {3, 0, true}};
  for (const auto& [permission, role, may] : cases) {
    support::Merge(support::Set("guild_info", engine::Format("guild_member_role: {0}", role)));
    const auto area = Area(engine::Format("guild {{ dungeon_reset_type: {0} }}", permission));
    EXPECT_EQ(area->BossGroupList()[0]->IsEnableResetPermission(), may) << permission << role;
  }
}

}  // namespace
}  // namespace guild
