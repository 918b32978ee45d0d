#include "engine/text/format.h"
#include "engine/ui/input.h"
#include "features/gvg/bidding/war_entry.h"
#include "features/gvg/field/gvg_field_root_behaviour.h"
#include "features/gvg/session/war_sgl.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "net/api/gvg_api.h"
#include "pmisc/gvg.pb.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/handlers/economy/presents.h"
#include "world/handlers/guild/guilds.h"
#include "world/handlers/gvg/practice.h"
#include "world/party/party_services.h"
#include "world/routes.h"
#include "world/war/war_host.h"

namespace gvg {
namespace {

using testing::Contains;

struct PracticeJourney : support::JourneyTest {
  PracticeJourney() { ChangePlayer("guild_info { guild_id: 1 guild_member_role: 1 guild_name: 'Lantern Watch' }"); }

  uint32_t Presents() {
    uint32_t count = 0;
    world.Edit(7, [&count](world::Request& request) { count = world::CountPresents(request); });
    return count;
  }
  void Wait(int seconds) { world.SetUnixNow(world.UnixNow() + seconds); }
  // Plans a battle with the guild of another player, and enters it alone.
  void FightAlone() {
    world.AddPlayer(8).Merge("proto.StoredData { guild_info { guild_id: 4 guild_member_role: 1 } }");
    Plan(1);
    LogIn();
    scene::Transition::Jump("gvg_field", std::make_shared<GvGFieldSceneArgs>(6));
    WaitUntil([] { return WarSgl::Instance().myState == eWarState::War; });
  }
  void Plan(uint64_t id) {
    world.Shared().Merge(
        engine::Format("pmisc.GvgPracticeBattleList {{ list {{ id: {0} status: 1 gvg_id: 2 guild1_id: 1 guild2_id: 4 "
                       "battle_field_id: 6"
                       " match_time: 15 start_battle_date: '{1:x}' }} }}",
                       id, world.UnixNow()));
  }
  void Type(std::string_view field, const std::string& text) {
    Press(field);
    engine::Input::Current().Type(text);
  }
};

TEST_F(PracticeJourney, GuildChallengesRoomAndFightsThere) {
  Open("gvg_training");
  Press("buttonSearchRoom");
  Press("Cell1/buttonMatchRequest");
  Type("inputPassword", "shoe");
  Press("object/buttonMatchRequest");
  EXPECT_TRUE(Shows("the password is wrong"));
  Press("positiveButton");
  Press("Cell1/buttonMatchRequest");
  Type("inputPassword", "shiny");
  Press("object/buttonMatchRequest");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Magpie Company"));

  Wait(90);
  Press("buttonHistory");  // any request updates the client's clock
  Press("closeButton");
  WaitUntil(
      [] { return std::ranges::any_of(Texts(), [](auto& text) { return text.starts_with("The battle begins"); }); });
  // A player in a party is offered to leave it for the battle, even if the party looks for more members.
  using social::party::GrpcManager;
  auto& party = GrpcManager::Instance().Party();
  Await(party.ConnectAndCreateRoomAsync(social::party::RoomProperty::With(LumoParty::RoomVisibility::Private)));
  Await(party.AutoMatchingStartAsync(sample::kFirstBattle));
  Press("buttonMain");
  Press("negativeButton");
  EXPECT_TRUE(GrpcManager::IsInRoom());
  Press("buttonMain");
  Press("positiveButton");
  WaitUntil([] { return WarSgl::Instance().myState == eWarState::War; });
  EXPECT_FALSE(GrpcManager::IsInRoom());
  EXPECT_EQ(WarSgl::Instance().GetWar()->gvgBattleFieldId, 6);
  EXPECT_THAT(Texts(), testing::Not(Contains("Rewards left today: 0")));
  const uint32_t presents = Presents();
  world.Wars().End(eWarEndReason::TimeUp, eTeam::None);
  WaitUntil([] { return WarSgl::Instance().resultInfo.has_value(); });
  Press("battleFinishButton");
  WaitUntil([] { return Scene() == "gvg_training"; });
  Settle();
  EXPECT_THAT(Texts(), Contains("Rewards left today: 0"));
  EXPECT_GT(Presents(), presents);
  EXPECT_THAT(Texts(), Contains("Ready to practise"));
}

TEST_F(PracticeJourney, EntryWithdrawsRequestsToJoinParties) {
  using social::party::PartyInstance;
  Plan(1);
  LogIn();
  PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  tomas.CurrentRoom()->SetApproval(true);
  Await(tomas.UpdateRoomPropertyAsync());
  PartyInstance& party = social::party::GrpcManager::Instance().Party();
  Await(party.ConnectAsync());
  Await(party.ApplyRoomAsync(tomas.CurrentRoom()->Id()));
  ASSERT_TRUE(party.ExistsRoomRequest(tomas.CurrentRoom()->Id()));
  WarEntry::Enter(6);
  WaitUntil([] { return WarSgl::Instance().myState == eWarState::War; });
  const auto accepted = tomas.AcceptRoomAsync(7);
  Await(accepted);
  EXPECT_FALSE(accepted.Get());
}

TEST_F(PracticeJourney, RoomOpensAfterRefusedRequestAndCloses) {
  Open("gvg_training");
  Press("buttonCreateRoom");
  Type("inputFieldPassword", "lamp");
  RefuseNext("/gvg/practice/entry");
  Press("buttonCreate");
  Press("positiveButton");
  Press("positiveButton");
  Press("buttonCreate");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Room of Lantern Watch"));
  Press("buttonCancel");
  Press("positiveButton");
  Press("positiveButton");
  EXPECT_THAT(Texts(), Contains("Ready to practise"));
}

TEST_F(PracticeJourney, RoomsOfBotsAlwaysWait) {
  constexpr uint64_t kMember = 8;
  world.AddPlayer(kMember).Merge("proto.StoredData { guild_info { guild_id: 4 guild_member_role: 0 } }");
  // A save in which the room has expired, as it did when a member looked at it.
  for (auto& room : *world.Shared().Get<pmisc::GvgPracticeMatchingList>().mutable_list()) {
    room.set_entry_at("65a00000");
    room.set_status(90);
  }
  Open("gvg_training");
  Press("buttonSearchRoom");
  EXPECT_TRUE(Shows("Magpie Company"));
  Press("closeButton");
  world.Edit(kMember, [](world::Request& request) { world::Routes::Find("/gvg/practice/top")->handle(request); });
  Wait(40 * 60);
  Press("buttonSearchRoom");
  EXPECT_TRUE(Shows("Magpie Company"));
}

TEST_F(PracticeJourney, RoomWithoutChallengerExpires) {
  Open("gvg_training");
  Press("buttonCreateRoom");
  Type("inputFieldPassword", "lamp");
  for (const char* button : {"buttonCreate", "positiveButton", "positiveButton"}) Press(button);
  EXPECT_THAT(Texts(), Contains("Room of Lantern Watch"));
  Wait(31 * 60);
  WaitForText("Ready to practise");
  Press("buttonCreateRoom");
  EXPECT_TRUE(Shows("Room of Lantern Watch"));
}

TEST_F(PracticeJourney, BothGuildsWaitAfterBattleWithoutPlayers) {
  world.AddPlayer(8).Merge("proto.StoredData { guild_info { guild_id: 4 guild_member_role: 1 } }");
  world.Shared().Merge(
      "pmisc.GvgPracticeBattleList { list { id: 1 status: 1 gvg_id: 2 guild1_id: 1 guild2_id: 4 battle_field_id: 6"
      " match_time: 15 start_battle_date: '65a00000' } }");
  LogIn();
  Await(net::GvGTrainingApi::TopAsync(2));
  world.Edit(0, [](world::Request& request) {
    for (const uint64_t guild : {1, 4})
      EXPECT_EQ(world::GuildById(request, guild).gvg_practice_penalty_type(),
                proto::GvgPracticePenaltyType::NotParticipated);
  });
}

TEST_F(PracticeJourney, NewDeputyMaySurrender) {
  ChangePlayer("guild_info { guild_member_role: 2 }");
  world.Player().Get<pmisc::GuildMember>().set_last_joined_at(engine::Format("{0:x}", world.UnixNow()));
  FightAlone();
  EXPECT_TRUE(WarSgl::Instance().GetPlayer()->isMaster);
}

TEST_F(PracticeJourney, GuildThatLeavesTheOtherAloneMustWait) {
  FightAlone();
  world.Wars().End(eWarEndReason::TimeUp, eTeam::None);
  world.Edit(0, [](world::Request& request) {
    using Penalty = proto::GvgPracticePenaltyType;
    EXPECT_EQ(world::GuildById(request, 1).gvg_practice_penalty_type(), Penalty::None);
    EXPECT_EQ(world::GuildById(request, 4).gvg_practice_penalty_type(), Penalty::NotParticipated);
  });
}

TEST_F(PracticeJourney, BattleThatEndsLateLeavesTheNextOnePlanned) {
  FightAlone();
  Wait(20 * 60);  // the computer has slept
  Plan(2);
  world.Wars().End(eWarEndReason::TimeUp, eTeam::None);
  const auto& battles = world.Shared().Get<pmisc::GvgPracticeBattleList>().list();
  EXPECT_EQ(battles.at(0).status(), world::kPracticeFinished);
  EXPECT_EQ(battles.at(1).status(), world::kPracticePlanned);
}

TEST_F(PracticeJourney, DisbandingCallsOffNoMissedBattle) {
  world.AddPlayer(8).Merge("proto.StoredData { guild_info { guild_id: 90 guild_member_role: 1 } }");
  world.Shared().Merge(
      "proto.GuildSummaryList { guilds { guild_id: 90 name: 'Voles' member_count: 1 } }"
      " pmisc.GvgPracticeBattleList { list { id: 1 status: 1 gvg_id: 2 guild1_id: 90 guild2_id: 1 battle_field_id: 6"
      " match_time: 15 start_battle_date: '65a00000' } }");
  world.Edit(8, [](world::Request& request) { world::LeaveGuild(request, 8); });
  EXPECT_EQ(world.Shared().Get<pmisc::GvgPracticeBattleList>().list(0).status(), world::kPracticePlanned);
}

TEST_F(PracticeJourney, BattleIsCalledOffWhenOpponentDisbands) {
  constexpr uint64_t kLeader = 8;
  world.AddPlayer(kLeader).Merge("proto.StoredData { guild_info { guild_id: 90 guild_member_role: 1 } }");
  world.Shared().Merge(engine::Format(
      "proto.GuildSummaryList {{ guilds {{ guild_id: 90 name: 'Voles' member_count: 1 }} }}"
      " pmisc.GvgPracticeBattleList {{ list {{ id: 1 status: 1 gvg_id: 2 guild1_id: 90 guild2_id: 1 battle_field_id: 6"
      " match_time: 15 start_battle_date: '{0:x}' }} }}",
      world.UnixNow() + 100));
  Open("gvg_training");
  EXPECT_TRUE(Shows("Voles"));
  world.Edit(kLeader, [](world::Request& request) { world::LeaveGuild(request, kLeader); });
  WaitForText("The practice battle was called off.");
  WaitForText("Ready to practise");
  for (const char* button : {"buttonRamdomMatch", "positiveButton"}) Press(button);
  WaitForText("Battle start");
}

TEST_F(PracticeJourney, SearchIsRestoredAfterViewingGuild) {
  Open("gvg_training");
  Press("buttonSearchRoom");
  Type("inputFieldSearchWord", "Magpie");
  Press("buttonSearch");
  Press("Cell0/guildSymbolIcon/button");
  EXPECT_EQ(Scene(), "guild_top");
  Press("back");
  EXPECT_THAT(Texts(), Contains("Magpie Company"));
  EXPECT_THAT(Texts(), testing::Not(Contains("Crown of Embers")));
  Press("closeButton");
  Press("buttonSearchRoom");
  EXPECT_THAT(Texts(), Contains("Crown of Embers")) << "a new search";
}

}  // namespace
}  // namespace gvg
