#include "world/handlers/guild/deputies.h"

#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/gvg_api.h"
#include "net/api/shop_api.h"
#include "pmisc/guild.pb.h"
#include "pmisc/gvg.pb.h"
#include "proto/enum_guild.pb.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"
#include "proto/gvg.pb.h"
#include "proto/nocontent.pb.h"
#include "proto/player.pb.h"
#include "proto/reward.pb.h"
#include "proto/shop.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/world_clock.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/wars.h"
#include "world/server/neighbours.h"

namespace guild {
namespace {

using net::ApiErrorCode;
using testing::Contains;

// A player in the guild that the game suggests, which bots lead.
struct Newcomer : support::JourneyTest {
  static constexpr uint64_t kGuild = 1;

  template <class T>
  std::shared_ptr<const T> Ask(const net::Call<T>& call) {
    std::shared_ptr<const T> reply;
    others << call.Subscribe([&reply](const auto& told) { reply = told; });
    WaitUntil([&reply] { return reply != nullptr; });
    EXPECT_EQ(ApiErrorCode::Get(reply->error()), ApiErrorCode::None);
    return reply;
  }
  void Join() { Ask(net::GuildJoinApi::RequestAsync(kGuild)); }
  void VisitHallAfter(int days) {
    support::SetTimeOfDay(world, {13, 0, 0}, days);
    Ask(net::GuildLoginApi::SummaryAsync());
  }
  bool IsDeputy() { return Stored().guild_info().guild_member_role() == proto::GuildMemberRole::SubMaster; }
};

TEST_F(Newcomer, TakesPartInEverythingForFourWeeks) {
  constexpr uint32_t kAssaultOrder = 520142, kBuff = 520121, kPractice = 2;
  int wars = 0;
  LogIn();
  Join();
  VisitHallAfter(0);
  EXPECT_FALSE(IsDeputy());
  for (int day = 1; day <= 28; ++day) {
    SCOPED_TRACE("day " + std::to_string(day));
    VisitHallAfter(1);
    ASSERT_TRUE(IsDeputy());
    const auto guild = Ask(net::GuildApi::DetailAsync());
    EXPECT_NE(guild->gvg_leader_field_id() + guild->gvg_bidding_field_id(), 0u);
    Ask(net::GvGTrainingApi::EntryRandomMatchAsync(kPractice));
    if (day == 1) {
      Ask(net::GuildFacilityApi::LevelUpStartAsync(proto::GuildFacilityType::TrainingCenter));
      Ask(net::ShopApi::BuffUpAsync(kBuff, 1));
      Ask(net::ShopApi::BuyAsync(kAssaultOrder, 1, 0, false));
    }
    if (app::AppDateTime::FromUnixTime(world.UnixNow()).DayOfWeek() != engine::DayOfWeek::Thursday) continue;
    ++wars;
    const uint32_t field = guild->gvg_battle_field().battle_field_id();
    ASSERT_NE(field, 0u);
    world.Edit(sample::kMira, [field](world::Request& request) {
      const auto terms = world::TermsOfWar(request, field);
      ASSERT_EQ(terms->guilds.size(), 2u);
      const std::array guilds{terms->guilds[0].guild_id(), terms->guilds[1].guild_id()};
      const uint64_t rival = guilds[0] == kGuild ? guilds[1] : guilds[0];
      world::SettleWar(request, {.battleFieldId = field, .guilds = guilds, .winner = rival});
    });
  }
  EXPECT_EQ(wars, 4);
}

TEST_F(Newcomer, LearnsOfNewRoleInHall) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  LogIn();
  Join();
  support::SetTimeOfDay(world, {13, 0, 0}, 1);
  scene::Transition::Jump("guild_joined_top");
  WaitForText("Your share:");
  EXPECT_FALSE(Shows("You now help to lead your guild.")) << "players would overlook it above the daily bonus";
  player.Touch("positiveButton");
  WaitForText("You now help to lead your guild.");
  EXPECT_TRUE(IsDeputy());
}

TEST_F(Newcomer, IsAppointedOncePerMembership) {
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  LogIn();
  Join();
  VisitHallAfter(1);
  ASSERT_TRUE(IsDeputy());
  Ask(net::GuildMemberApi::RoleSetAsync(sample::kMira, net::GuildMemberType::Member));
  VisitHallAfter(1);
  EXPECT_FALSE(IsDeputy()) << "she has resigned";

  Ask(net::GuildMemberApi::LeaveAsync());
  support::SetTimeOfDay(world, {14, 0, 0});
  Join();
  VisitHallAfter(1);
  EXPECT_TRUE(IsDeputy());
}

TEST_F(Newcomer, ExpelsNobodyInFirstWeek) {
  LogIn();
  Join();
  VisitHallAfter(1);
  ASSERT_TRUE(IsDeputy());
  const auto members = [this] { return Ask(net::GuildApi::DetailAsync())->members_size(); };
  const int before = members();
  const auto expel = [this] {
    scene::Transition::Jump("guild_members");
    Settle();
    for (const char* button : {"Manage/buttonTab", "buttons.6", "positiveButton"}) Press(button);
  };
  expel();
  WaitForText("New deputies can after a week in the guild.");
  EXPECT_EQ(members(), before);

  VisitHallAfter(7);
  expel();
  EXPECT_EQ(members(), before - 1);
}

TEST_F(Newcomer, IsNotAskedToAdmitBots) {
  LogIn();
  Join();
  VisitHallAfter(1);
  ASSERT_TRUE(IsDeputy());
  world.Shared().Get<pmisc::GuildMemberRequestList>().Clear();  // as if she had refused the last ones
  world::Neighbours(world).Approach(sample::kMira);
  EXPECT_TRUE(world.Shared().Get<pmisc::GuildMemberRequestList>().list().empty());
}

TEST_F(Newcomer, IsAppointedByBotsOnly) {
  constexpr uint64_t kOther = 8;
  LogIn();
  Join();
  world.AddPlayer(kOther).Merge("proto.StoredData { guild_info { guild_member_role: 1 } }");
  VisitHallAfter(1);
  EXPECT_FALSE(IsDeputy()) << "a player leads the guild";
  world.Player(kOther).Merge("proto.StoredData { guild_info { guild_member_role: 2 } }");
  VisitHallAfter(1);
  EXPECT_TRUE(IsDeputy()) << "a guild may have several deputies";
}

TEST_F(Newcomer, IsDeputyAfterHandingGuildToBot) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  LogIn();
  VisitHallAfter(0);
  Ask(net::GuildMemberApi::RoleSetAsync(sample::kTamsin, net::GuildMemberType::Leader));
  VisitHallAfter(0);
  EXPECT_FALSE(IsDeputy());
  VisitHallAfter(1);
  EXPECT_TRUE(IsDeputy());
}

TEST_F(Newcomer, FindsBotsActiveWhileDeputyIsAway) {
  LogIn();
  const auto isUpToPlayers = [this](const char* membership, int daysAway) {
    ChangePlayer(membership);
    bool isUp = false;
    world.Edit(0, [&](world::Request& request) {
      request.World().database.lastSeen[sample::kMira] = world.UnixNow() - daysAway * 86'400;
      isUp = world::IsUpToPlayers(request, kGuild, GuildRight::AnswerRequests);
    });
    return isUp;
  };
  EXPECT_FALSE(isUpToPlayers("guild_info { guild_id: 1 guild_member_role: 0 }", 0));
  EXPECT_TRUE(isUpToPlayers("guild_info { guild_id: 1 guild_member_role: 2 }", 6));
  EXPECT_FALSE(isUpToPlayers("guild_info { guild_id: 1 guild_member_role: 2 }", 8));
  EXPECT_TRUE(isUpToPlayers("guild_info { guild_id: 1 guild_member_role: 1 }", 8));
}

TEST_F(Newcomer, IsHandedPresentsFromWarehouse) {
  constexpr int kMost = 3;  // in a week
  support::GoToWeekday(world, engine::DayOfWeek::Monday);
  LogIn();
  Join();
  const auto received = [this] {
    return std::ranges::count(world.Player().Get<proto::PresentBoxList>().list(), "From your guild",
                              [](const auto& present) { return present.box_info().present_title(); });
  };
  VisitHallAfter(0);
  EXPECT_EQ(received(), 0) << "new accounts could take them all";
  for (int day = 1; day < 5; ++day) VisitHallAfter(1);
  EXPECT_EQ(received(), kMost);
}

TEST_F(Newcomer, NewGuildHasNoBonusForYesterday) {
  LogIn();
  Await(net::GuildApi::CreateAsync("Owls", 1, 1, 1));
  const uint64_t owls = Stored().guild_info().guild_id();
  world.Edit(sample::kMira, [owls](world::Request& request) {
    for (const uint64_t id : {sample::kFenwick, uint64_t{59003}})
      world::EnterGuild(request, owls, id, proto::GuildMemberRole::Member);
  });
  const auto today = Ask(net::GuildLoginApi::SummaryAsync());
  EXPECT_EQ(today->yesterday_login_member_count(), 0u);
  EXPECT_EQ(today->can_receive_reward(), 0u);
  support::SetTimeOfDay(world, {13, 0, 0}, 1);
  EXPECT_EQ(Ask(net::GuildLoginApi::SummaryAsync())->yesterday_login_member_count(), 3u);
}

}  // namespace
}  // namespace guild
