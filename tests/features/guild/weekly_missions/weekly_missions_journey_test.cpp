#include "engine/text/format.h"
#include "master/master_repository.h"
#include "net/api/mission_api.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/conditions.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/guild/weekly_missions.h"

namespace guild {
namespace {

using testing::Contains;

struct WeeklyMissionsJourney : support::JourneyTest {
  void OpenInGuild(const std::string& scene) {
    ChangePlayer("guild_info { guild_id: 1 }");
    Open(scene);
  }
};

TEST_F(WeeklyMissionsJourney, OneLevelOrAllReachedLevelsAreReceived) {
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);  // the others have done almost all of their part
  OpenInGuild("guild_achievements");
  const uint64_t coins = Stored().player().guild_coin();
  RefuseNext("/mission/guild/weekly/complete");
  Press("missionList.0/buttonToGainReward");
  Press("positiveButton");
  EXPECT_EQ(Stored().player().guild_coin(), coins);

  Press("missionList.0/buttonToGainReward");
  EXPECT_EQ(Stored().player().guild_coin(), coins + 30);
  Press("buttonOk");
  EXPECT_THAT(Texts(), Contains("Level 2 of 5"));
  Press("buttonGetAllRewardMission");
  EXPECT_EQ(Stored().player().guild_coin(), coins + 30 + 60 + 30);
}

TEST_F(WeeklyMissionsJourney, AllLevelsOfSingleMissionAreReceived) {
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  const std::shared_ptr<google::protobuf::Message> tables(master::MasterRepository::Data().All().New());
  tables->CopyFrom(master::MasterRepository::Data().All());
  const auto* const levels = tables->GetDescriptor()->FindFieldByName("guild_weekly_mission");
  constexpr int kLevelsOfTheFirst = 5;
  while (tables->GetReflection()->FieldSize(*tables, levels) > kLevelsOfTheFirst)
    tables->GetReflection()->RemoveLast(tables.get(), levels);
  master::MasterRepository::Set(std::make_shared<master::MasterData>(tables));

  scene::Transition::Jump("guild_achievements");
  Settle();
  const uint64_t coins = Stored().player().guild_coin();
  Press("buttonGetAllRewardMission");
  EXPECT_EQ(Stored().player().guild_coin(), coins + 30 + 60);
}

TEST_F(WeeklyMissionsJourney, LevelIsPaidOncePerGuildAndMember) {
  const std::vector<uint32_t> level = {101};
  support::GoToWeekday(world, engine::DayOfWeek::Sunday);
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  const auto sand = [this] { return world.Shared().Get<pmisc::GuildList>().list(0).star(); };
  const uint64_t before = sand(), coins = Stored().player().guild_coin();
  Await(net::MissionApi::GuildWeeklyMissionComplete(level));
  EXPECT_EQ(Stored().player().guild_coin(), coins + 30);
  EXPECT_EQ(sand(), before + 20);

  world.Player().Get<puser::GuildWeeklyMissionRewardList>().Clear();  // as for the next member
  Await(net::MissionApi::GuildWeeklyMissionComplete(level));
  EXPECT_EQ(Stored().player().guild_coin(), coins + 60);
  EXPECT_EQ(sand(), before + 20);

  // In the next guild the member's progress counts, and so does what was paid for it.
  ChangePlayer("guild_info { guild_id: 2 }");
  EXPECT_THROW(Await(net::MissionApi::GuildWeeklyMissionComplete(level).InBackground()), engine::Cancelled);
  EXPECT_EQ(Stored().player().guild_coin(), coins + 60);
}

TEST_F(WeeklyMissionsJourney, ProgressStaysWhenMemberLeaves) {
  constexpr uint64_t kOther = 8;
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  ChangePlayer("guild_info { guild_id: 1 }");
  LogIn();
  world.AddPlayer(kOther);
  const auto progress = [this] {
    uint32_t battles = 0;
    world.Edit(sample::kMira,
               [&](world::Request& request) { battles = world::WeeklyMissions(request).list(0).progress(); });
    return battles;
  };
  const uint32_t before = progress();
  world.Edit(kOther, [](auto& request) { world::CountCondition(request, proto::ConditionTypeID::StageClear, 40); });
  ASSERT_EQ(progress(), before + 40);
  world.Edit(kOther, [](auto& request) { world::LeaveGuild(request, kOther); });
  EXPECT_EQ(progress(), before + 40);
  world.Edit(kOther, [](auto& request) { world::EnterGuild(request, 1, kOther, proto::GuildMemberRole::Member); });
  EXPECT_EQ(progress(), before + 40) << "it counts once";
}

TEST_F(WeeklyMissionsJourney, ContributionDialogListsRewards) {
  OpenInGuild("guild_joined_top");
  Press("positiveButton");
  Press("buttonMenuOpen");
  Press("buttonContribution");
  EXPECT_THAT(Texts(), Contains("Your contribution this week"));
  EXPECT_THAT(Texts(), Contains("100 ～ 299"));
  Press("Your guild/buttonTab");
  EXPECT_THAT(Texts(), Contains("1,000 ～ 4,999"));
}

}  // namespace
}  // namespace guild
