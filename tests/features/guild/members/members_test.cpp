#include "features/guild/members/requests/member_actions.h"
#include "pmisc/guild.pb.h"
#include "proto/player.pb.h"
#include "scene/args/social_args.h"
#include "support/journey_test.h"
#include "support/notice.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "world/handlers/guild/guilds.h"

namespace guild {
namespace {

using enum MemberAction;
using net::GuildMemberType;
using testing::Contains;
using testing::Not;

TEST(GuildMembers, ButtonsDependOnRoles) {
  using enum GuildMemberType;
  const struct {
    MembersTab tab;
    GuildMemberType own, other;
    std::vector<MemberAction> actions;
  } cases[] = {{MembersTab::Member, Member, Leader, {ReceiveYell, SendYell}},
               {MembersTab::ApprovalPending, Member, None, {Deny, Approve}},
               {MembersTab::Management, Leader, SubLeader, {DismissSubMaster, Expel}},
               {MembersTab::Management, SubLeader, Member, {Expel}},
               {MembersTab::Management, SubLeader, SubLeader, {}},
               {MembersTab::Management, SubLeader, Leader, {}},
               {MembersTab::Management, Member, Member, {}},
               {MembersTab::Appointment, Leader, Member, {AppointSubMaster, AppointMaster}},
               {MembersTab::Appointment, Leader, SubLeader, {AppointMaster}},
               {MembersTab::Appointment, SubLeader, Member, {}}};
  for (const auto& c : cases) EXPECT_EQ(ActionsOf(c.tab, c.own, c.other, false), c.actions);
  EXPECT_TRUE(ActionsOf(MembersTab::Member, Leader, Leader, /*isSelf=*/true).empty());
}

TEST(GuildMembers, CannotBeCheeredBeyondDailyLimit) {
  GuildMembers members;
  const auto reply = Record<proto::GuildMemberList>(
      "members { player_summary { player_id: 1 } can_send_yell: 1 } members { player_summary { player_id: 2 } "
      "can_send_yell: 1 } today_sent_count: 12");
  members.ResetMembers(reply, /*ownId=*/1, /*yellsPerDay=*/30);
  EXPECT_EQ(members.CanSendYellCount(), 18u);
  EXPECT_EQ(members.GetList(MembersTab::Member)[0]->can_send_yell(), 0u) << "the player's own row";
  EXPECT_TRUE(members.HasYells());
  members.SetTodaySentCount(31, 30);
  EXPECT_EQ(members.CanSendYellCount(), 0u);
  EXPECT_FALSE(members.HasYells());
}

TEST(GuildMembers, KeepPlacesAndRowsAfterReload) {
  GuildMembers members;
  const auto load = [&members](std::vector<uint64_t> ids, uint32_t power) {
    proto::GuildMemberList reply;
    for (const uint64_t id : ids) {
      auto& player = *reply.add_members()->mutable_player_summary();
      player.set_player_id(id);
      player.set_power(power);
    }
    members.ResetMembers(reply, /*ownId=*/1, /*yellsPerDay=*/30);
  };
  load({1, 2, 3}, 10);
  const MemberRow third = members.GetList(MembersTab::Member)[2];
  load({4, 3, 1}, 20);
  std::vector<uint64_t> ids;
  for (const MemberRow& row : members.GetList(MembersTab::Member)) ids.push_back(row->player_summary().player_id());
  EXPECT_EQ(ids, (std::vector<uint64_t>{1, 3, 4}));
  EXPECT_EQ(members.GetList(MembersTab::Member)[1], third) << "a cheer for them may be under way";
  EXPECT_EQ(third->player_summary().power(), 20u);
}

TEST(GuildMembers, FormerLeaderBecomesMember) {
  GuildMembers members;
  const auto reply = Record<proto::GuildMemberList>(
      "members { player_summary { player_id: 1 guild_member_type: 1 } } members { player_summary { player_id: 2 } }");
  members.ResetMembers(reply, 1, 0);
  const auto& rows = members.GetList(MembersTab::Appointment);
  Apply(AppointMaster, MembersTab::Appointment, 2, 1, members);
  EXPECT_EQ(rows[0]->player_summary().guild_member_type(), 0u);
  EXPECT_EQ(rows[1]->player_summary().guild_member_type(), 1u);
}

struct MembersJourney : support::JourneyTest {
  uint64_t GuildOf(uint64_t playerId) {
    return world.Player(playerId).Get<proto::StoredData>().guild_info().guild_id();
  }
};

TEST_F(MembersJourney, LeaderCheersAllAndAcceptsRequest) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  for (auto& request : *world.Shared().Get<pmisc::GuildMemberRequestList>().mutable_list())
    if (request.player_id() == sample::kFenwick) request.set_comment("I bring\nmy own books.");
  Open("guild_members");
  const uint64_t coins = Stored().player().guild_coin();
  Press("buttonYellAll");
  EXPECT_EQ(Stored().player().guild_coin(), coins + 45) << "five for each of the others";

  Press("Requests/buttonTab");
  EXPECT_THAT(Texts(), Contains("I bring my own books."));
  RefuseNext("/guild/join/approve", net::ApiErrorCode::GuildMemberLimitError);
  Press("Cell0/buttons.3");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_EQ(GuildOf(sample::kFenwick), 0u);
  EXPECT_THAT(Texts(), Contains("Fenwick")) << "the request stays";
  Press("Cell0/buttons.3");
  Press("positiveButton");
  EXPECT_EQ(GuildOf(sample::kFenwick), 1u);
  EXPECT_THAT(Texts(), Not(Contains("Fenwick")));
}

TEST_F(MembersJourney, NewDeputyIsShownAfterReload) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_members");
  Press("Roles/buttonTab");
  const auto plainMembers = [] { return std::ranges::count(Texts(), "Make deputy"); };
  const auto before = plainMembers();
  Press("buttons.8");
  support::HearNotice(proto::PushNotificationGenericType::GuildNewMember, "Fenwick");
  Settle();
  Press("positiveButton");
  EXPECT_EQ(plainMembers(), before - 1);
}

TEST_F(MembersJourney, RequestAnsweredByDeputyLeavesList) {
  ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 }");
  Open("guild_members");
  Press("Requests/buttonTab");
  EXPECT_THAT(Texts(), Contains("Fenwick"));
  constexpr uint64_t kDeputy = sample::kTamsin;
  world.Edit(kDeputy,
             [](world::Request& request) { world::TakeRequest(request, world::kApplication, 1, sample::kFenwick); });
  Press("Cell0/buttons.3");
  Press("positiveButton");
  WaitUntil([] { return !Shows("Fenwick"); });
}

TEST_F(MembersJourney, MembersOfOtherGuildHaveNoButtons) {
  LogIn();
  const auto arg = std::make_shared<scene::GuildMembersArgs>();
  arg->guildId = 2;
  arg->dispMode = scene::GuildMembersArgs::DispMode::NotJoined;
  scene::Transition::Jump("guild_members", arg);
  Settle();
  EXPECT_THAT(Texts(), Contains("Ysolde"));
  EXPECT_THAT(Texts(), Not(Contains("Cheer")));
}

}  // namespace
}  // namespace guild
