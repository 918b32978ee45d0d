#include "app/clock/app_date_time.h"
#include "app/context/guild_context.h"
#include "features/guild/castle/rules/build_rush.h"
#include "features/guild/castle/rules/facility_effects.h"
#include "pmaster/guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "support/journey_test.h"
#include "support/master.h"
#include "support/notice.h"
#include "support/record.h"

namespace guild {
namespace {

using Type = proto::GuildFacilityType;
using net::GuildMemberType;
using testing::Contains;
using testing::StartsWith;

std::string InSeconds(int seconds) {
  return app::AppDateTime::GetUtcHexText(app::AppDateTime::Now().AddSeconds(seconds));
}

TEST(BuildRush, SavesAtMostRemainingTime) {
  const struct {
    uint32_t held, remaining, most, items, saved;
  } cases[] = {
      {10, 1000, 4, 2, 600}, {10, 1000, 4, 4, 1000}, {3, 1000, 3, 3, 900}, {10, 100, 1, 1, 100}, {0, 1000, 1, 0, 0}};
  for (const auto& c : cases) {
    EXPECT_EQ(MostRushItems(c.held, 300, c.remaining), c.most);
    EXPECT_EQ(RushSeconds(c.items, 300, c.remaining), c.saved);
  }
}

TEST(GuildTraining, StopsAtMaximumPoints) {
  const auto level = Record<pmaster::GuildFacilityLv>("blue_skill_point_time: 60 blue_skill_point_max: 3");
  const struct {
    double seconds;
    uint32_t points;
    float progress;
  } cases[] = {{-5, 0, 0}, {30, 0, 0.5f}, {150, 2, 0.5f}, {180, 3, 1}, {9999, 3, 1}};
  for (const auto& c : cases) {
    const Training training = TrainingAfter(c.seconds, level);
    EXPECT_EQ(training.points, c.points) << c.seconds;
    EXPECT_FLOAT_EQ(training.progress, c.progress) << c.seconds;
  }
  EXPECT_EQ(TrainingAfter(100, pmaster::GuildFacilityLv()).points, 0u) << "a level without training";
}

constexpr char kTables[] =
    "guild_facility { id: 10 lv: 6 }"
    "guild_facility_lv { guild_facility_id: 1 lv: 3 member_num: 2 }"
    "guild_facility_lv { guild_facility_id: 4 lv: 4 wood_quantity: 50 required_dodo: 10 }"
    "guild_facility_lv { guild_facility_id: 3 lv: 2 ancient_tower_sweep_boost: 0.045 }"
    "guild_facility_lv { guild_facility_id: 2 lv: 2 }"
    "guild_facility_lv { guild_facility_id: 5 lv: 1 passive_skill_id_1: 7 passive_skill_id_2: 9 }"
    "guild_facility_lv { guild_facility_id: 8 lv: 1 passive_skill_id_1: 7 passive_skill_id_3: 8 }"
    "passive_skill { id: 7 target_param: 2 op_type: 1 op_value: 1200 }"
    "passive_skill { id: 8 target_param: 1 op_type: 1 op_value: 34 }"
    "passive_skill { id: 9 target_param: 80 op_type: 2 op_value: 0.02 }"
    "target_param { id: 1 op_type: 1 } target_param { id: 2 op_type: 1 } target_param { id: 80 op_type: 2 }"
    "guild_personal_mission { lv: 1 } guild_personal_mission { lv: 2 } guild_personal_mission { lv: 3 } "
    "guild_shared_mission { lv: 5 }"
    "constant { key: 'guild_default_member_num' value: '20' }";

GuildCastle Castle(const std::string& facilities) {
  GuildCastle castle;
  app::GuildContext::Instance().Update(
      std::make_shared<proto::GuildDetail>(Record<proto::GuildDetail>("lv: 4 guild { dodo: 10 wood: 50 }")));
  castle.SetFacilityList(Record<proto::GuildFacilityList>(facilities));
  return castle;
}

TEST(GuildCastle, FinishedBuildCountsBeforeReply) {
  const support::MasterInTest master(kTables);
  const GuildCastle castle = Castle("facilities { master_id: 1 level: 3 status: 'building' buildup_at: '" +
                                    InSeconds(-5) + "' } facilities { master_id: 4 level: 3 status: 'finished' }");
  EXPECT_EQ(castle.GetFacilityLv(Type::Obelisk), 4u);
  EXPECT_FALSE(castle.IsBuilding(Type::Obelisk));
  EXPECT_FALSE(castle.IsAnyBuilding(Type::Market));
  EXPECT_TRUE(castle.HasBadge(Type::Market, GuildMemberType::Leader)) << "the obelisk lets it grow";
  EXPECT_FALSE(castle.HasBadge(Type::Market, GuildMemberType::Member)) << "only the leaders build";
  EXPECT_EQ(castle.GetFacilityLv(Type::Temple), 1u);
  EXPECT_EQ(castle.GetReleaseFacilityLv(Type::Temple), 6u);
}

TEST(GuildCastle, OneFacilityIsBuiltAtATime) {
  const support::MasterInTest master(kTables);
  const GuildCastle castle = Castle("facilities { master_id: 1 level: 4 status: 'building' buildup_at: '" +
                                    InSeconds(500) + "' } facilities { master_id: 4 level: 3 status: 'finished' }");
  EXPECT_TRUE(castle.IsBuilding(Type::Obelisk));
  EXPECT_FALSE(castle.IsAnyBuilding(Type::Obelisk));
  EXPECT_FALSE(castle.HasBadge(Type::Market, GuildMemberType::Leader));
  EXPECT_STREQ(castle.FindLevelUpFault(Type::Market, GuildMemberType::Leader),
               "Guild/CastleFacilityLvupErrorOtherBuilding");
}

TEST(GuildCastle, HighestLevelCannotBeRaised) {
  const support::MasterInTest master(kTables);
  const GuildCastle castle = Castle("facilities { master_id: 4 level: 4 status: 'finished' }");
  EXPECT_STREQ(castle.FindLevelUpFault(Type::Market, GuildMemberType::Leader),
               "Guild/CastleFacilityLvupErrorHighestLevel");
}

TEST(GuildCastle, FacilitiesHaveEffectsByLevel) {
  const support::MasterInTest master(kTables);
  const struct {
    Facility facility;
    uint32_t level;
    std::vector<std::string> effects;
  } cases[] = {{Type::Obelisk, 3, {"3", "22"}},
               {Type::Citadel, 2, {"2", "0"}},
               {Type::Wall, 2, {"+4.5%"}},
               {Type::Dormitory, 1, {"1,200", "+2%"}},
               {Type::MagicAcademy, 1, {"34"}}};
  for (const auto& c : cases) {
    std::vector<std::string> texts;
    for (const auto& effect : EffectsOf(c.facility, c.level)) texts.push_back(effect.Text());
    EXPECT_EQ(texts, c.effects) << c.facility;
  }
}

struct CastleJourney : support::JourneyTest {};

TEST_F(CastleJourney, LeaderBuildsAndRushes) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_castle");
  EXPECT_THAT(Texts(), Contains("Opens at guild level 6"));
  const uint32_t points = Stored().player().blue_skill_point();
  Press("buttonSPIcon");
  EXPECT_GT(Stored().player().blue_skill_point(), points);

  Press("facilities.5/button");
  RefuseNext("/guild/facility/level/up/start");
  Press("buttonLvUp");
  Press("positiveButton");
  Press("positiveButton");
  Press("buttonLvUp");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains(StartsWith("01:")));

  Press("facilities.0/button");
  Press("buttonLvUp");
  EXPECT_THAT(Texts(), Contains("Your guild builds one facility at a time."));
  Press("positiveButton");
  Press("closeButton");

  Press("facilities.5/button");
  Press("buttonLvUpShortcut");
  Press("maxButton");
  Press("buttonOk");
  Press("positiveButton");
  const auto& facilities = world.Shared().Get<pmisc::GuildFacilityList>().list();
  const auto forge = std::ranges::find(facilities, uint32_t{Type::Blacksmith}, &pmisc::GuildFacility::master_id);
  EXPECT_EQ(forge->level(), 3u);
}

TEST_F(CastleJourney, DialogFollowsBuildsOfOthers) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_castle");
  Press("facilities.5/button");
  auto& facilities = *world.Shared().Get<pmisc::GuildFacilityList>().mutable_list();
  const auto forge = std::ranges::find(facilities, uint32_t{Type::Blacksmith}, &pmisc::GuildFacility::master_id);
  forge->set_level(GuildCastle::GetFacilityMaxlv(Type::Blacksmith));
  support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Fenwick");
  WaitUntil([] { return !journey::FindTouchable("buttonLvUp"); });
  EXPECT_FALSE(Shows("Takes"));
}

TEST_F(CastleJourney, RushNeedsHourglasses) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  world.Shared().Get<pmisc::GuildList>().mutable_list(0)->set_facility_item_count(0);
  Open("guild_castle");
  Press("facilities.5/button");
  Press("buttonLvUp");
  Press("positiveButton");
  Press("facilities.5/button");
  Press("buttonLvUpShortcut");
  Press("buttonOk");
  EXPECT_TRUE(Shows("Your guild has no hourglasses."));
}

TEST_F(CastleJourney, LevelUpEffectEndsDespiteNotices) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("guild_castle");
  auto& facilities = *world.Shared().Get<pmisc::GuildFacilityList>().mutable_list();
  const auto forge = std::ranges::find(facilities, uint32_t{Type::Blacksmith}, &pmisc::GuildFacility::master_id);
  forge->set_level(forge->level() + 1);
  support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Fenwick");
  WaitForText("New level!");
  support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Maren");
  player.Wait(4);
  EXPECT_FALSE(Shows("New level!"));
}

TEST_F(CastleJourney, PlayerWithoutGuildIsLedHome) {
  LogIn();
  scene::Transition::Jump("guild_castle");
  WaitForText("You don't belong to a guild.");
  player.Touch("positiveButton");
  WaitForScene("field_normal");
}

TEST_F(CastleJourney, MemberCannotBuild) {
  ChangePlayer("guild_info { guild_id: 1 }");
  Open("guild_castle");
  Press("facilities.5/button");
  Press("buttonLvUp");
  EXPECT_THAT(Texts(), Contains("Only the leader and the deputies can do this."));
}

}  // namespace
}  // namespace guild
