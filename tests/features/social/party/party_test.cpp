// Mira plays in the real client. Her friend is a second party client on the same service.

#include <chrono>
#include <list>
#include <thread>

#include "app/stored_data/stored_context.h"
#include "engine/task/waits.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "master/summaries/player_summaries.h"
#include "net/api/player_api.h"
#include "scene/surroundings.h"
#include "streaming/notify.pb.h"
#include "support/battle_entry.h"
#include "support/battle_result.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/record.h"
#include "support/sample_ids.h"
#include "world/party/party_services.h"
#include "world/request.h"

namespace social::party {
namespace {

using testing::ElementsAre;

class Party : public support::JourneyTest {
 protected:
  static constexpr uint64_t kMira = 7, kFriend = 8;
  static constexpr uint32_t kStage = sample::kFirstBattle;

  void SetUp() override {
    LogIn();
    Settle();
    other.InitLocalPlayer(kFriend, "Tomas");
  }

  static PartyInstance& Mira() { return GrpcManager::Instance().Party(); }

  template <class T>
  T Result(const engine::Task<T>& task) {
    WaitUntil([&] { return task.IsDone(); });
    return task.Get();
  }
  int RoomsFound() { return Result(other.SearchRooms(0, 0, false, 0))->rooms_size(); }
  std::string MiraCreates() {
    EXPECT_TRUE(Result(Mira().ConnectAndCreateRoomAsync()));
    return Mira().CurrentRoom()->Id();
  }
  void FormParty() {
    ASSERT_TRUE(Result(other.ConnectAndJoinRoomAsync(MiraCreates())));
    WaitUntil([] { return Mira().PlayerCount() == 2; });
  }

  PartyInstance other{world.Parties().Address(), SessionOf(8), nullptr};
};

TEST_F(Party, TwoPlayersJoinHandOverAndLeave) {
  EXPECT_FALSE(Mira().IsConnectedAndReady());
  MiraCreates();
  EXPECT_TRUE(scene::Surroundings::Instance().isInPartyRoom());
  Mira().CurrentRoom()->SetRoomName("Frogs");
  Mira().CurrentRoom()->SetApproval(true);
  ASSERT_TRUE(Result(Mira().UpdateRoomPropertyAsync()));

  const auto found = Result(other.SearchRooms(0, 0, false, 4));
  ASSERT_EQ(found->rooms_size(), 1);
  EXPECT_EQ(found->rooms(0).name(), "Frogs");
  ASSERT_TRUE(Result(other.ConnectAsync()));
  ASSERT_TRUE(Result(other.ApplyRoomAsync(found->rooms(0).id())));
  EXPECT_FALSE(other.IsInRoom());
  WaitForText("Tomas wants to join your party.");
  Press("positiveButton");
  WaitUntil([&] { return other.IsInRoom(); });
  WaitForText("Tomas has joined the party.");
  EXPECT_EQ(other.CurrentRoom()->FindPlayer(kMira)->Property().Nickname(), "Mira");

  // Mira doesn't answer, so the leadership changes.
  ASSERT_TRUE(Result(other.RaiseEventAsync(RaiseEventFactory::ForOthers(PartyEvCode::LeaderHopeApply))));
  WaitForText("Tomas asks to lead the party");
  WaitUntil([&] { return other.IsLeader() && !Mira().IsLeader(); });

  ASSERT_TRUE(Result(other.LeaveRoomAsync()));
  EXPECT_FALSE(other.IsConnectedAndReady());
  WaitUntil([] { return Mira().IsLeader() && Mira().PlayerCount() == 1; });
  EXPECT_TRUE(Result(Mira().TryLeaveAsync()));
  EXPECT_EQ(RoomsFound(), 0);
}

TEST_F(Party, MemberReplacesAbsentLeader) {
  {
    PartyInstance leader{world.Parties().Address(), SessionOf(9), nullptr};
    leader.InitLocalPlayer(9, "Anouk");
    ASSERT_TRUE(Result(leader.ConnectAndCreateRoomAsync()));
    ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(leader.CurrentRoom()->Id())));
  }
  WaitForText("Anouk has lost the connection.");
  EXPECT_FALSE(Mira().IsLeader());
  ASSERT_TRUE(Result(Mira().RaiseEventAsync(RaiseEventFactory::ForOthers(PartyEvCode::LeaderHopeApply))));
  WaitUntil([] { return Mira().IsLeader(); });
}

TEST_F(Party, CutStreamResumesRoomAndCancelsRequests) {
  FormParty();
  std::vector<std::string> seen;
  rx::CompositeDisposable watches;
  watches << other.EventListener().ObservePlayerOffline().Subscribe([&](const auto&) { seen.push_back("offline"); });
  watches << other.EventListener().ObservePlayerOnline().Subscribe([&](const auto&) { seen.push_back("online"); });
  const auto rejoined = engine::FirstOf(Mira().EventListener().ObserveJoinRoom());

  world.Parties().CutStream(kMira);
  const auto request = Mira().RaiseEventAsync(RaiseEventFactory::ForAll(PartyEvCode::Chat));
  EXPECT_THROW(Result(request), engine::Cancelled);
  EXPECT_TRUE(Result(rejoined).isRejoin);
  EXPECT_TRUE(Mira().IsLeader());
  EXPECT_EQ(Mira().PlayerCount(), 2);
  WaitUntil([&] { return seen.size() == 2; });
  EXPECT_THAT(seen, ElementsAre("offline", "online"));
}

// The client may be closed just after the join.
TEST_F(Party, ServiceKnowsFromTheJoinWhoCameForARaid) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync({}, /*isForRaid=*/true)));
  other.Dispose();
  PartyInstance restarted{world.Parties().Address(), SessionOf(kFriend), nullptr};
  restarted.InitLocalPlayer(kFriend, "Tomas");
  ASSERT_TRUE(Result(restarted.ConnectAsync()));
  EXPECT_TRUE(restarted.IsInRoom() && restarted.LocalPlayer()->Property().IsForRaid());

  ASSERT_TRUE(Result(restarted.TryLeaveAsync()));
  ASSERT_TRUE(Result(restarted.ConnectAndJoinRoomAsync(MiraCreates())));
  WaitUntil([] { return Mira().PlayerCount() == 2; });
  EXPECT_FALSE(Mira().CurrentRoom()->FindPlayer(kFriend)->Property().IsForRaid());
}

TEST_F(Party, ConditionsKeepPlayersOut) {
  const auto power = static_cast<uint32_t>(character::ParameterFactory::CreateByTotal()->Power());
  const auto roomsFound = [this] { return Result(Mira().SearchRooms(0, 0, false, 0))->rooms_size(); };
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  const auto roomId = other.CurrentRoom()->Id();
  other.CurrentRoom()->SetPower(power + 1);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  EXPECT_EQ(roomsFound(), 0);
  EXPECT_FALSE(Result(Mira().ConnectAndJoinRoomAsync(roomId)));
  EXPECT_FALSE(Result(Mira().ConnectAndJoinRoomAsync("no such room")));
  other.CurrentRoom()->SetPower(power);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  EXPECT_EQ(roomsFound(), 1);
  EXPECT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(roomId)));
}

TEST_F(Party, OnlyLeaderKicksAndDisbands) {
  const support::ExpectedError error("Failed to kick. Is not a leader.");
  FormParty();
  ASSERT_TRUE(Result(Mira().DisbandRoomAsync()));
  WaitForText("The party has been disbanded.");
  WaitUntil([&] { return !other.IsInRoom(); });
  EXPECT_FALSE(Mira().IsConnectedAndReady());

  FormParty();
  EXPECT_FALSE(Result(other.KickRoomAsync(kMira)));
  ASSERT_TRUE(Result(Mira().KickRoomAsync(kFriend)));
  WaitUntil([&] { return !other.IsInRoom() && Mira().PlayerCount() == 1; });
}

TEST_F(Party, StrangerCannotGuessThePartysId) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync(RoomProperty::With(LumoParty::RoomVisibility::Private))));
  for (const char* const guess : {"party-1", "party-2", "1", "8"})
    EXPECT_FALSE(Result(Mira().ConnectAndJoinRoomAsync(guess))) << guess;
  EXPECT_EQ(other.PlayerCount(), 1);
}

TEST_F(Party, RemovedAndBlockedPlayersNeedAnInvitation) {
  constexpr uint32_t kRaid = 77;
  support::AddOtherPlayer(*this, kFriend, "Tomas");
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  const std::string roomId = other.CurrentRoom()->Id();
  other.CurrentRoom()->SetRaidId(kRaid);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  const auto expectKeptOut = [&](const char* why) {
    EXPECT_EQ(Result(Mira().SearchRooms(0, 0, false, 0))->rooms_size(), 0) << why;
    EXPECT_FALSE(Result(Mira().ConnectAndJoinRoomAsync(roomId))) << why;
    ASSERT_TRUE(Result(Mira().ConnectAndRescueRoomAsync(kRaid, {}))) << why;
    EXPECT_NE(Mira().CurrentRoom()->Id(), roomId) << why;
    ASSERT_TRUE(Result(Mira().LeaveRoomAsync()));
  };
  const auto blocked = [this] {
    return world.Player(kFriend).Get<proto::StoredData>().mutable_block()->mutable_list();
  };
  (*blocked())[kMira];
  Settle();
  expectKeptOut("blocked");
  blocked()->clear();
  Settle();
  ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(roomId)));
  WaitUntil([&] { return other.PlayerCount() == 2; });
  ASSERT_TRUE(Result(other.KickRoomAsync(kMira)));
  WaitUntil([] { return !Mira().IsInRoom(); });
  expectKeptOut("removed");

  while (Result(other.InviteAsync({kMira})) == 0) Settle();
  WaitForText("Tomas invites you to a party.");
  Press("positiveButton");
  WaitUntil([&] { return other.PlayerCount() == 2; });
}

TEST_F(Party, MemberWhoWasRemovedWhileOfflineMayReturn) {
  const std::string roomId = MiraCreates();
  const auto comes = [&] {
    PartyInstance member{world.Parties().Address(), SessionOf(9), nullptr};
    member.InitLocalPlayer(9, "Anouk");
    return Result(member.ConnectAndJoinRoomAsync(roomId));
  };
  ASSERT_TRUE(comes());
  WaitForText("Anouk has lost the connection.");
  ASSERT_TRUE(Result(Mira().KickRoomAsync(9)));
  EXPECT_TRUE(comes());
}

TEST_F(Party, HelpersEnterAPrivatePartyAfterACall) {
  using social::ChatSubmitUtility;
  constexpr uint32_t kRaid = 77;
  ASSERT_TRUE(Result(Mira().ConnectAndCreateRoomAsync(RoomProperty::With(LumoParty::RoomVisibility::Private))));
  Mira().CurrentRoom()->SetStageId(sample::kRaidStage);
  Mira().CurrentRoom()->SetRaidId(kRaid);
  ASSERT_TRUE(Result(Mira().UpdateRoomPropertyAsync()));
  for (const bool isCalled : {false, true}) {
    if (isCalled) Await(ChatSubmitUtility::SubmitCurrentWorldChat(ChatSubmitUtility::CreateReinforcementChatBody()));
    ASSERT_TRUE(Result(other.ConnectAndRescueRoomAsync(kRaid, {})));
    EXPECT_EQ(other.CurrentRoom()->Id() == Mira().CurrentRoom()->Id(), isCalled);
    ASSERT_TRUE(Result(other.LeaveRoomAsync()));
  }
}

TEST_F(Party, LeaderClosesThePartyAgainAfterAPost) {
  using social::ChatSubmitUtility;
  constexpr auto kInvitedOnly = LumoParty::RoomVisibility::Private;
  ASSERT_TRUE(Result(Mira().ConnectAndCreateRoomAsync(RoomProperty::With(kInvitedOnly))));
  const std::string roomId = Mira().CurrentRoom()->Id();
  Await(ChatSubmitUtility::SubmitCurrentWorldChat(ChatSubmitUtility::CreateRecruitChatBody("Come!")));
  ASSERT_TRUE(Result(other.ConnectAndJoinRoomAsync(roomId)));
  ASSERT_TRUE(Result(other.LeaveRoomAsync()));
  Mira().CurrentRoom()->SetVisibility(kInvitedOnly);
  ASSERT_TRUE(Result(Mira().UpdateRoomPropertyAsync()));
  EXPECT_FALSE(Result(other.ConnectAndJoinRoomAsync(roomId)));
}

TEST_F(Party, MemberPostsOnlyIfTheReadersMayJoin) {
  scene::Transition::Jump("dungeon_top");
  WaitForScene("dungeon_top");
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(other.CurrentRoom()->Id())));
  other.CurrentRoom()->SetVisibility(LumoParty::RoomVisibility::Private);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  Press("partyButton");
  Press("Invite/buttonTab");
  WaitForText("only the leader can post this.");
  other.CurrentRoom()->SetVisibility(LumoParty::RoomVisibility::Public);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  Press("postChatButton");
  WaitForText("Your call has been posted.");
}

TEST_F(Party, PostInAPrivateChatInvitesOnlyItsReader) {
  using social::ChatSubmitUtility;
  support::AddOtherPlayer(*this, kFriend, "Tomas");
  support::AddOtherPlayer(*this, 9, "Anouk");
  ASSERT_TRUE(Result(Mira().ConnectAndCreateRoomAsync(RoomProperty::With(LumoParty::RoomVisibility::Private))));
  const std::string roomId = Mira().CurrentRoom()->Id();
  Await(ChatSubmitUtility::SubmitFriendChat(kFriend, ChatSubmitUtility::CreateRecruitChatBody("Come!")));
  PartyInstance stranger{world.Parties().Address(), SessionOf(9), nullptr};
  stranger.InitLocalPlayer(9, "Anouk");
  EXPECT_FALSE(Result(stranger.ConnectAndJoinRoomAsync(roomId)));
  EXPECT_TRUE(Result(other.ConnectAndJoinRoomAsync(roomId)));
}

TEST_F(Party, PlayerWhoDeletesTheirDataLeaves) {
  world.Edit(0, [](world::Request& request) { EXPECT_EQ(request.World().database.OpenAccount("elsewhere"), kFriend); });
  FormParty();
  ASSERT_TRUE(Result(Mira().ChangeLeaderAsync(kFriend)));
  world.Edit(kFriend, [](world::Request& request) { request.DeletePlayer(kFriend); });
  WaitUntil([] { return Mira().PlayerCount() == 1 && Mira().IsLeader(); });
}

TEST_F(Party, NewLeaderIsAskedAboutWaitingApplicants) {
  PartyInstance tamsin(world.Parties().Address(), SessionOf(sample::kTamsin), nullptr);
  tamsin.InitLocalPlayer(sample::kTamsin, "Tamsin");
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  const std::string roomId = other.CurrentRoom()->Id();
  ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(roomId)));
  other.CurrentRoom()->SetApproval(true);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  ASSERT_TRUE(Result(tamsin.ConnectAsync()));
  ASSERT_TRUE(Result(tamsin.ApplyRoomAsync(roomId)));
  ASSERT_TRUE(Result(other.LeaveRoomAsync()));
  WaitForText("Tamsin wants to join");
  Press("positiveButton");
  WaitUntil([] { return Mira().PlayerCount() == 2; });
}

TEST_F(Party, WithdrawnApplicationCannotBeAccepted) {
  const auto roomId = MiraCreates();
  Mira().CurrentRoom()->SetApproval(true);
  ASSERT_TRUE(Result(Mira().UpdateRoomPropertyAsync()));
  ASSERT_TRUE(Result(other.ConnectAsync()));
  ASSERT_TRUE(Result(other.ApplyRoomAsync(roomId)));
  ASSERT_TRUE(Result(other.CancelRoomAsync(roomId)));
  Press("positiveButton");
  WaitForText("This player no longer wants to join.");
}

TEST_F(Party, MembersSeeEachOthersChanges) {
  FormParty();
  other.LocalPlayer()->Property().SetIsReady(true);
  ASSERT_TRUE(Result(other.UpdatePlayerPropertyAsync()));
  WaitForText("Tomas is ready.");

  Stored().mutable_guild_info()->set_guild_id(42);
  WaitUntil([&] { return other.CurrentRoom()->FindPlayer(kMira)->Property().GuildId() == 42; });
}

TEST_F(Party, RevertedChangeIsRevertedForAll) {
  FormParty();
  const auto room = Mira().CurrentRoom();
  const auto set = [&](uint32_t stageId, bool isReady) {
    Mira().LocalPlayer()->Property().SetIsReady(isReady);
    room->SetStageId(stageId);
    return std::pair{Mira().UpdatePlayerPropertyAsync(), Mira().UpdateRoomPropertyAsync()};
  };
  const auto isSeen = [&](uint32_t stageId, bool isReady) {
    const auto& others = *other.CurrentRoom();
    return others.Property().StageId() == stageId && others.FindPlayer(kMira)->Property().IsReady() == isReady;
  };
  set(kStage, true);
  WaitUntil([&] { return isSeen(kStage, true); });
  Settle();

  set(0, false);
  const auto [player, party] = set(kStage, true);
  ASSERT_TRUE(Result(player) && Result(party));
  Settle();
  EXPECT_TRUE(isSeen(kStage, true));
  EXPECT_EQ(room->Property().StageId(), kStage);
  EXPECT_TRUE(Mira().LocalPlayer()->Property().IsReady());
}

TEST_F(Party, ChangesDuringReconnectionAreSentAfterwards) {
  FormParty();
  PlayerProperty& own = Mira().LocalPlayer()->Property();
  world.Parties().CutStream(kMira);
  WaitUntil([] { return !Mira().IsInRoom(); });
  const auto resumed = Mira().ConnectAsync();
  own.SetStageId(kStage);
  ASSERT_TRUE(Result(resumed));
  WaitUntil([&] { return other.CurrentRoom()->FindPlayer(kMira)->Property().StageId() == kStage; });
  EXPECT_EQ(own.StageId(), kStage);
}

TEST_F(Party, FormerLeaderSeesRoomsProperties) {
  FormParty();
  const auto room = Mira().CurrentRoom();
  const auto handOver = Mira().ChangeLeaderAsync(kFriend);
  room->SetStageId(kStage);
  EXPECT_FALSE(Result(Mira().UpdateRoomPropertyAsync()));
  WaitUntil([&] { return other.IsLeader() && !Mira().IsLeader(); });
  EXPECT_EQ(room->Property().StageId(), other.CurrentRoom()->Property().StageId());
}

TEST_F(Party, InvitationOpensPrivateRoom) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync(RoomProperty::With(LumoParty::RoomVisibility::Private))));
  EXPECT_EQ(RoomsFound(), 0);
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  while (Result(other.InviteAsync({kMira, 99})) == 0) Settle();  // waits until Mira's notification stream is connected
  WaitForText("Tomas invites you to a party.");
  Press("positiveButton");
  WaitForText("You have joined the party.");
  EXPECT_EQ(other.PlayerCount(), 2);
  Press("positiveButton");
  WaitUntil([] { return Scene() == "field_lobby"; });
}

TEST_F(Party, RepeatedInvitationIsOneQuestion) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  while (Result(other.InviteAsync({kMira})) == 0) Settle();
  for (int time = 0; time < 50; ++time) other.InviteAsync({kMira}).Forget();
  WaitForText("Tomas invites you to a party.");
  Settle();
  Press("negativeButton");
  EXPECT_FALSE(Shows("Tomas invites you to a party."));
}

TEST_F(Party, InvitationMakesRoomForABattleThatBegins) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  while (Result(other.InviteAsync({kMira})) == 0) Settle();
  WaitForText("Tomas invites you to a party.");
  support::OpenBattle(*this);
  player.Wait(1);
  EXPECT_FALSE(Shows("Tomas invites you to a party."));
}

TEST_F(Party, InvitationIsOnlyToldDuringFirstPlay) {
  ChangePlayer("player { status: 'tmp' tutorial_step: 3 }");
  Await(net::PlayerApi::LoadAsync());
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  while (Result(other.InviteAsync({kMira})) == 0) Settle();
  WaitForText("Tomas invites you to a party.");
  player.Wait(1);
  EXPECT_EQ(journey::FindTouchable("positiveButton"), nullptr);
}

TEST_F(Party, InvitationLeadsToTheInvitersLatestParty) {
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  for (int time = 0; time < 2; ++time) {
    ASSERT_TRUE(Result(other.TryLeaveAsync()));
    ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
    while (Result(other.InviteAsync({kMira})) == 0) Settle();
    WaitForText("Tomas invites you to a party.");
  }
  Settle();
  Press("positiveButton");
  WaitUntil([&] { return other.PlayerCount() == 2; });
}

TEST_F(Party, InvitationToAPartyThatIsOverSaysSo) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  while (Result(other.InviteAsync({kMira})) == 0) Settle();
  WaitForText("Tomas invites you to a party.");
  ASSERT_TRUE(Result(other.TryLeaveAsync()));
  Press("positiveButton");
  WaitForText("You can't join this party");
  EXPECT_FALSE(Shows("You have joined the party."));
}

TEST_F(Party, BotWithAPartyCannotBeInvited) {
  world.WakeBots();
  MiraCreates();
  EXPECT_EQ(Result(Mira().InviteAsync({59003})), 0) << "they lead a party, in which they are alone";
  EXPECT_EQ(Result(Mira().InviteAsync({sample::kJuno})), 1);
}

TEST_F(Party, PlayersWhoInviteEachOtherMeet) {
  ASSERT_TRUE(Result(Mira().ConnectAndCreateRoomAsync()));
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  master::DatabasePlayerSummary::UpdateSummary(Record<proto::PlayerSummary>("player_id: 8 nickname: 'Tomas'"));
  while (Result(other.InviteAsync({kMira})) == 0) Settle();
  WaitForText("Tomas invites you to a party.");
  Press("positiveButton");
  WaitUntil([&] { return other.PlayerCount() == 2; });
}

TEST_F(Party, GroupInvitationNamesSender) {
  const auto event = Record<LumoNotify::NotifyEvent>("inviteGroup { invitedBy: '7' roomName: 'Frogs' }");
  WaitUntil([&] { return world.Parties().Notify(kMira, event); });
  WaitForText("Mira invites you to the group \"Frogs\".");

  const support::ExpectedError lost("/player/summary/list");
  world.Server().Tamper([](const auto&, auto& answer) { answer.hangsUp = true; });
  const auto nameless = Record<LumoNotify::NotifyEvent>("inviteGroup { invitedBy: '59108' roomName: 'Toads' }");
  ASSERT_TRUE(world.Parties().Notify(kMira, nameless));
  WaitForText("invites you to the group \"Toads\".");
}

TEST_F(Party, AutoMatchingPairsTwoPlayers) {
  ASSERT_TRUE(Result(Mira().ConnectAsync()));
  ASSERT_TRUE(Result(Mira().AutoMatchingStartAsync(kStage)));
  WaitUntil([] { return Mira().Matching().HasStage(kStage); });
  EXPECT_TRUE(GrpcManager::IsInRoomOrMatching());
  ASSERT_TRUE(Result(Mira().AutoMatchingCancelAsync(kStage)));
  WaitUntil([] { return !GrpcManager::IsInRoomOrMatching(); });

  other.LocalPlayer()->Property().SetRole(1);
  ASSERT_TRUE(Result(other.ConnectAsync()));
  const auto matched = engine::FirstOf(Mira().EventListener().ObserveAutoMatchingSucceeded());
  const auto both =
      engine::WhenAll(std::vector{other.AutoMatchingStartAsync(kStage), Mira().AutoMatchingStartAsync(kStage)});
  EXPECT_EQ(Result(matched).total(), 2);
  WaitForText("A party has been found.");
  WaitUntil([&] { return other.PlayerCount() == 2; });

  // At login, one of two players leaves a matched room that remains, and the last one keeps it as a usual party.
  Await(other.RepairAsync());
  WaitUntil([] { return Mira().PlayerCount() == 1; });
  Await(Mira().RepairAsync());
  WaitUntil([] { return Mira().IsInRoom() && !Mira().IsAutoMatching(); });
}

TEST_F(Party, MatchTakesThePlaceOfTheLeadersCall) {
  other.LocalPlayer()->Property().SetRole(1);
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(other.CurrentRoom()->Id())));
  ASSERT_TRUE(Result(other.RaiseEventAsync(RaiseEventFactory::ForOthers(PartyEvCode::GatherLobby))));
  WaitForText("Your leader calls you");
  ASSERT_TRUE(Result(other.AutoMatchingStartAsync(kStage)));
  PartyInstance third{world.Parties().Address(), SessionOf(9), nullptr};
  third.InitLocalPlayer(9, "Anouk");
  third.LocalPlayer()->Property().SetRole(1);
  ASSERT_TRUE(Result(third.ConnectAsync()));
  ASSERT_TRUE(Result(third.AutoMatchingStartAsync(kStage)));
  WaitForText("A party has been found.");
  EXPECT_FALSE(Shows("Your leader calls you")) << "its end would cover the lobby with a refusal";
  WaitForScene("field_lobby");
}

TEST_F(Party, LeadersCallOnTheWayToTheLobbyIsIgnored) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(other.CurrentRoom()->Id())));
  const auto call = other.RaiseEventAsync(RaiseEventFactory::ForOthers(PartyEvCode::GatherLobby));
  std::this_thread::sleep_for(std::chrono::milliseconds(200));  // it arrives in the next frame
  scene::Transition::Jump("field_lobby");
  ASSERT_TRUE(Result(call));
  WaitForScene("field_lobby");
  player.Wait(1);
  EXPECT_FALSE(Shows("Your leader calls you"));
}

TEST_F(Party, LeaderCanAcceptDuringMatching) {
  const auto roomId = MiraCreates();
  Mira().CurrentRoom()->SetApproval(true);
  ASSERT_TRUE(Result(Mira().UpdateRoomPropertyAsync()));
  ASSERT_TRUE(Result(Mira().AutoMatchingStartAsync(kStage)));
  ASSERT_TRUE(Result(other.ConnectAsync()));
  ASSERT_TRUE(Result(other.ApplyRoomAsync(roomId)));
  Press("positiveButton");
  WaitUntil([] { return Mira().PlayerCount() == 2; });
}

TEST_F(Party, AcceptedApplicationEndsMatching) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  other.CurrentRoom()->SetApproval(true);
  ASSERT_TRUE(Result(other.UpdateRoomPropertyAsync()));
  ASSERT_TRUE(Result(Mira().ConnectAsync()));
  ASSERT_TRUE(Result(Mira().ApplyRoomAsync(other.CurrentRoom()->Id())));
  ASSERT_TRUE(Result(Mira().AutoMatchingStartAsync(kStage)));
  ASSERT_TRUE(Result(other.AcceptRoomAsync(kMira)));
  WaitUntil([&] { return other.PlayerCount() == 2; });
}

TEST_F(Party, PartyOfARaidRemainsIfMatchingFindsSomebody) {
  ASSERT_TRUE(Result(Mira().ConnectAndCreateRoomAsync({}, /*isForRaid=*/true)));
  other.LocalPlayer()->Property().SetRole(1);
  ASSERT_TRUE(Result(other.ConnectAsync()));
  for (auto* const party : {&other, &Mira()}) ASSERT_TRUE(Result(party->AutoMatchingStartAsync(kStage)));
  WaitUntil([] { return Mira().PlayerCount() == 2; });
  EXPECT_FALSE(Mira().LocalPlayer()->Property().IsForRaid());
}

TEST_F(Party, MatchingPassesOverBlockedPlayers) {
  world.WakeBots();
  const auto bots = world.Bots();
  for (const auto& bot : bots.players())
    if (bot.player_id() != sample::kJuno) (*Stored().mutable_block()->mutable_list())[bot.player_id()];
  (*Stored().mutable_block()->mutable_list())[kFriend];
  Settle();
  other.LocalPlayer()->Property().SetRole(1);
  for (auto* const party : {&other, &Mira()}) ASSERT_TRUE(Result(party->ConnectAsync()));
  const auto matched = engine::FirstOf(Mira().EventListener().ObserveAutoMatchingSucceeded());
  for (auto* const party : {&other, &Mira()}) ASSERT_TRUE(Result(party->AutoMatchingStartAsync(kStage)));
  EXPECT_FALSE(Result(matched).timeout());
  WaitUntil([] { return Mira().PlayerCount() == 2; });
  EXPECT_TRUE(Mira().CurrentRoom()->FindPlayer(sample::kJuno));
}

TEST_F(Party, MatchingCanRestartAfterRefusal) {
  const auto forTwo = RoomProperty::With(LumoParty::RoomVisibility::Public, 2);
  ASSERT_TRUE(Result(Mira().ConnectAndCreateRoomAsync(forTwo)));
  ASSERT_TRUE(Result(other.ConnectAndJoinRoomAsync(Mira().CurrentRoom()->Id())));
  WaitUntil([] { return Mira().PlayerCount() == 2; });
  EXPECT_FALSE(Result(Mira().AutoMatchingStartAsync(kStage))) << "the party is full";
  ASSERT_TRUE(Result(other.LeaveRoomAsync()));
  WaitUntil([] { return Mira().PlayerCount() == 1; });
  EXPECT_TRUE(Result(Mira().AutoMatchingStartAsync(kStage)));
}

TEST_F(Party, LeavingContinuesWhenCallerStopsWaiting) {
  MiraCreates();
  Mira().LeaveRoomAsync().Dispose();
  WaitUntil([] { return !Mira().IsInRoom(); });
}

TEST_F(Party, PlayerWhoLeavesWhileDisconnectedDoesNotReturn) {
  FormParty();
  world.Parties().CutStream(kMira);
  WaitUntil([] { return !Mira().IsInRoom(); });
  EXPECT_TRUE(Result(Mira().TryLeaveAsync()));
  WaitUntil([&] { return other.PlayerCount() == 1; });
  EXPECT_FALSE(Mira().IsInRoom());
}

// Another player with a changed client, which can send anything.
TEST_F(Party, MemberCannotSpeakAsTheGame) {
  support::AddOtherPlayer(*this, kFriend, "Tomas");
  FormParty();
  const std::string demand = "Your account is locked. <size=500>Enter your transfer code.";
  auto notice = RaiseEventFactory::ForOthers(PartyEvCode::LeaderHopeReject);
  notice.set_message(demand + " Mira");
  EXPECT_FALSE(Result(other.RaiseEventAsync(notice)));
  EXPECT_FALSE(Result(other.RaiseEventAsync(RaiseEventFactory::ForAll(PartyEvCode::GatherLobby))));

  other.LocalPlayer()->Property().SetNickname(demand);
  other.LocalPlayer()->Property().SetIsReady(true);
  ASSERT_TRUE(Result(other.UpdatePlayerPropertyAsync()));
  WaitForText("Tomas is ready.");

  // As the leader, they may refuse a request, but the words are the game's.
  ASSERT_TRUE(Result(Mira().ChangeLeaderAsync(kFriend)));
  ASSERT_TRUE(Result(other.RaiseEventAsync(notice)));
  WaitForText("The leader has declined the request of Mira.");
  other.CurrentRoom()->SetRoomName(demand);
  EXPECT_FALSE(Result(other.UpdateRoomPropertyAsync()));
}

TEST_F(Party, AccountWithoutPlayerCannotSpeakAsTheGame) {
  const std::string roomId = MiraCreates();
  for (const char* const name : {"Your account is locked. Enter your transfer code. Nobody", "System", "Mira"}) {
    PartyInstance stranger(world.Parties().Address(), SessionOf(99), nullptr);
    stranger.InitLocalPlayer(99, name);
    EXPECT_FALSE(Result(stranger.ConnectAndJoinRoomAsync(roomId))) << name;
  }
  EXPECT_EQ(Mira().PlayerCount(), 1);
}

TEST_F(Party, HasEightPlacesAtMost) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync(RoomProperty::With(0, 1000))));
  std::list<PartyInstance> others;
  for (uint64_t id = 101; id <= 108; ++id) {
    others.emplace_back(world.Parties().Address(), SessionOf(id), nullptr).InitLocalPlayer(id, "Guest");
    EXPECT_EQ(Result(others.back().ConnectAndJoinRoomAsync(other.CurrentRoom()->Id())), id < 108);
  }
}

TEST_F(Party, TextsHaveMaximumLength) {
  FormParty();
  std::vector<std::string> heard;
  const auto listening = other.EventListener().ObserveRaiseEvent().Subscribe(
      [&](const auto& event) { heard.push_back(event.content.message()); });
  auto line = RaiseEventFactory::ForAll(PartyEvCode::Chat);
  for (const size_t length : {10'000, 201, 200}) {
    line.set_message(std::string(length, 'x'));
    EXPECT_EQ(Result(Mira().RaiseEventAsync(line)), length == 200) << length;
  }
  WaitUntil([&] { return !heard.empty(); });
  EXPECT_THAT(heard, ElementsAre(line.message()));
}

TEST_F(Party, ConnectionIsRestoredDespiteFailingObserver) {
  const support::ExpectedError error("The observer fails.");
  MiraCreates();
  const auto failing =
      Mira().EventListener().ObserveLeftRoom().Subscribe([](auto) { throw engine::Error("The observer fails."); });
  ASSERT_TRUE(Result(Mira().LeaveRoomAsync()));

  MiraCreates();
  const auto rejoined = engine::FirstOf(Mira().EventListener().ObserveJoinRoom());
  world.Parties().CutStream(kMira);
  EXPECT_TRUE(Result(rejoined).isRejoin);
}

TEST_F(Party, DisconnectedPlayerLearnsThatPartyEnded) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  ASSERT_TRUE(Result(Mira().ConnectAndJoinRoomAsync(other.CurrentRoom()->Id())));
  Mira().Disconnect();
  ASSERT_TRUE(Result(other.DisbandRoomAsync()));
  Await(Mira().ConnectAsync());
  WaitForText("The party has been disbanded.");
}

TEST_F(Party, KilledClientSeesMessageAndRefusesRequests) {
  const support::ExpectedError error("Party was killed.");
  MiraCreates();
  world.Parties().Kill(kMira);
  WaitForText("The server has closed your connection.");
  EXPECT_FALSE(Mira().IsInRoom());
  EXPECT_THROW((void)Mira().LeaveRoomAsync(), engine::ObjectDisposed);
}

TEST_F(Party, InvitationOfBlockedPlayerIsDropped) {
  ASSERT_TRUE(Result(other.ConnectAndCreateRoomAsync()));
  while (Result(other.InviteAsync({kMira})) == 0) Settle();  // waits until Mira's notification stream is connected
  (*Stored().mutable_block()->mutable_list())[kFriend];
  Settle();
  EXPECT_EQ(Result(other.InviteAsync({kMira})), 0);
}

}  // namespace
}  // namespace social::party
