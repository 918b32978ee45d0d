// Mira plays in the real client. She and the world's bots meet in the lobby and fight together.

#include <chrono>
#include <thread>

#include "app/clock/app_date_time.h"
#include "app/text/localized_format_string.h"
#include "engine/scene/build.h"
#include "engine/scene/scene_world.h"
#include "engine/simulation/pointer.h"
#include "engine/text/format.h"
#include "features/battle/entry/repeat/battle_around_setting_view.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/dungeons/stages/rules/start/dungeon_party.h"
#include "features/social/chat/requests/recruitment.h"
#include "features/social/lobby/raids/raid_interactor.h"
#include "features/social/lobby/rules/lobby_members.h"
#include "features/social/lobby/rules/party_chat_repository.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "pmisc/raid.pb.h"
#include "proto/player.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/realtime_client.h"
#include "scene/args/field_args.h"
#include "scene/back_key_event.h"
#include "scene/window/window.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "world/party/party_services.h"
#include "world/referee/battles.h"

namespace social {
namespace {

using testing::Contains;

class LobbyJourney : public support::JourneyTest {
 protected:
  static party::PartyInstance& Mira() { return party::GrpcManager::Instance().Party(); }
  void GoToLobby() {
    world.WakeBots();
    Open("dungeon_top");
    Await(Mira().ConnectAndCreateRoomAsync(party::RoomProperty::With(LumoParty::RoomVisibility::Private)));
    Await(Mira().InviteAsync({sample::kJuno}));
    WaitUntil([] { return Mira().PlayerCount() == 2; });
    scene::Transition::Jump("field_lobby");
    Settle();
  }
  void ChooseStage(uint32_t stageId) {
    Await(dungeons::DungeonParty::SetStageIdAsync(stageId));
    WaitUntil([] { return IsAllPlayable(*Mira().CurrentRoom()); });
    Settle();
  }
  // Waits until all members are back in the lobby and in the battle's realtime room.
  void WaitUntilReady() {
    WaitUntil([] {
      const auto players = realtime::PartyService::TryGetPlayerCount();
      return players && players->active == Mira().PlayerCount() && IsAllPlayable(*Mira().CurrentRoom());
    });
  }
  void ReturnAndStart() {
    scene::Transition::Jump("field_lobby");
    Settle();
    WaitUntilReady();
    Press("startButton");
    WaitForScene("battle");
  }
  // The client notices the broken stream in its next frame.
  void BreakStream() {
    world.Parties().CutStream(Mira().LocalPlayer()->Id());
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
  }
  // Mira leads. Tomas never enters the lobby by himself.
  void GoToLobbyWith(party::PartyInstance& tomas) {
    Open("dungeon_top");
    world.AddPlayer(8);
    tomas.InitLocalPlayer(8, "Tomas");
    Await(Mira().ConnectAndCreateRoomAsync());
    Await(tomas.ConnectAndJoinRoomAsync(Mira().CurrentRoom()->Id()));
    scene::Transition::Jump("field_lobby");
    Settle();
  }
  // The service has matched Mira with Tomas, who is the leader and never enters the lobby.
  void GatherWith(party::PartyInstance& tomas) {
    Open("dungeon_top");
    tomas.InitLocalPlayer(8, "Tomas");
    tomas.LocalPlayer()->Property().SetRole(1);
    Await(tomas.ConnectAndCreateRoomAsync());
    Await(Mira().ConnectAsync());
    for (auto* const party : {&tomas, &Mira()}) Await(party->AutoMatchingStartAsync(sample::kFirstBattle));
    WaitForScene("field_lobby");
    WaitForText("The battle is about to begin.");
    Settle();
  }
  void PressRow(const char* list, int row) {
    Press(engine::Format("{0}/scrollView/scrollRect/viewport/content/Cell{1}/button", list, row));
  }
};

TEST_F(LobbyJourney, PartyFightsAndReturnsToLobby) {
  GoToLobby();
  WaitForText("I'm ready!");  // Mira leads, so she is always ready
  WaitForText("No stage has been chosen yet.");
  WaitForText("Lantern Watch");  // Juno's guild
  Press("dungeonSelect");
  PressRow("contentsView", 0);
  PressRow("contentsView", 1);
  PressRow("storyView", 0);
  PressRow("storyView", 1);
  Press("selectButton");
  WaitForText("First blow");

  WaitUntil([] {
    const auto juno = Mira().CurrentRoom()->FindPlayer(sample::kJuno);
    return juno->Property().IsReady() && juno->Property().StageId() == Mira().CurrentRoom()->Property().StageId();
  });
  Press("startButton");
  player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
  WaitForText("+10%");  // the bonus for a party of two
  const auto team = world.Battles().LastFight()->Team(true);
  ASSERT_EQ(team.size(), 2u);
  EXPECT_EQ(team[1].characters.at(0).name, "Juno") << "with her own team";
  world.Battles().ForceWin();
  player.GoOnUntil([] { return Scene() == "field_lobby"; });

  // The next battle uses another realtime room.
  WaitUntilReady();
  Press("startButton");
  player.WaitUntil([] { return Scene() == "battle"; }, "the second battle");
}

TEST_F(LobbyJourney, PartyBonusCountsMembersInBattle) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  Press("startButton");
  WaitForScene("battle");
  WaitForText("+10%");
  Await(Mira().InviteAsync({sample::kEdda}));
  WaitUntil([] { return Mira().PlayerCount() == 3; });
  player.Wait(1);
  EXPECT_TRUE(Shows("+10%")) << "Edda waits for the next battle";
  world.Battles().Script(0, realtime::EvCode::BattleRetire, world.Battles().LastFight()->Team(true)[1].id);
  WaitUntil([] { return !Shows("+10%"); });
}

TEST_F(LobbyJourney, MembersCanJoinAfterUnansweredStart) {
  GoToLobby();
  Await(dungeons::DungeonParty::SetStageIdAsync(sample::kFirstBattle));
  WaitUntil([] { return IsAllPlayable(*Mira().CurrentRoom()); });
  Settle();
  world.Battles().ignoresEvents = true;
  const auto isOpen = [] { return realtime::RealtimeClient::Current().CurrentRoom()->isOpen; };
  player.Touch("startButton");
  WaitUntil([&] { return !isOpen(); });
  realtime::MultiplayManager::SetDisconnectTimeoutDefault(60'000);  // answers to pings take real time
  for (int second = 0; second < 31; ++second) loop.Step(1);
  WaitForText(std::string(app::Term("Battle/FailedToEntry")));
  WaitUntil(isOpen);
}

TEST_F(LobbyJourney, RiskDungeonShowsMembersRisks) {
  GoToLobby();
  EXPECT_THAT(Texts(), testing::Not(Contains("3")));
  Await(dungeons::DungeonParty::SetStageIdAsync(sample::kRiskStage));
  player.WaitUntil([] { return testing::Value(Texts(), testing::IsSupersetOf({"3", "1"})); }, "Mira's risk and Juno's");
}

TEST_F(LobbyJourney, GuildContestIsRequestedByGuildMembersOnly) {
  constexpr uint32_t kCourtyard = 3180201;
  GoToLobby();
  Await(dungeons::DungeonParty::SetStageIdAsync(kCourtyard));
  WaitForText("The courtyard");
  Settle();
  EXPECT_EQ(Requests("/gve/top"), 0);
}

TEST_F(LobbyJourney, PartyFollowsRaidAndAsksForHelp) {
  ChangePlayer("guild_info { guild_id: 1 }");
  GoToLobby();
  uint32_t raidId = 0;
  Await([](uint32_t& id) -> engine::Task<> {
    id = co_await RaidInteractor::AvailableRaidId(sample::kRaidStage, 0);
  }(raidId));
  Mira().CurrentRoom()->SetRaidId(raidId);
  Await(dungeons::DungeonParty::SetStageIdAsync(sample::kRaidStage));
  WaitForText("Lamp eater");
  player.WaitUntil([] { return testing::Value(Texts(), Contains("1.")); }, "those who have begun");

  Press("rescueRequest");
  ChangePlayer("guild_info { guild_id: 2 }");  // Mira's client hasn't loaded this yet
  Press("Guild");
  WaitForText("You can't chat here at the moment.");
  Press("positiveButton");
  Press("World");
  WaitForText("Your call for help has been posted.");

  WaitUntil([] { return IsAllPlayable(*Mira().CurrentRoom()); });
  Settle();
  Press("startButton");
  player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
  world.Battles().ForceWin();
  player.GoOnUntil([] { return Scene() == "field_lobby"; });
  // The leader's client opens the next raid.
  WaitUntil([raidId] { return Mira().CurrentRoom()->Property().RaidId() != raidId; });
}

TEST_F(LobbyJourney, LeaderStartsWhenMemberIsReady) {
  world.WakeBots();
  Open("dungeon_top");
  for (const char* button : {"partyButton", "searchButton"}) Press(button);
  WaitForText("Cake run");
  Press("Cell0/joinButton");
  WaitUntil([] { return Mira().IsInRoom(); });
  scene::Transition::Jump("field_lobby");
  Settle();
  WaitForText("First blow");
  EXPECT_FALSE(Shows("Choose a stage"));
  Press("startButton");
  player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
  WaitUntil([this] { return world.Battles().LastFight(); });

  // The next battle starts only when the player is ready again.
  world.Battles().ForceWin();
  player.GoOnUntil([] { return Scene() == "field_lobby"; });
  player.Wait(10);
  EXPECT_EQ(Scene(), "field_lobby");
}

// Tomas's client has no realtime connection yet, though his character says "Ready".
TEST_F(LobbyJourney, LeaderReadsWhoIsMissing) {
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  GoToLobbyWith(tomas);
  auto& his = tomas.LocalPlayer()->Property();
  his.SetStageId(sample::kFirstBattle);
  his.SetIsInLobby(true);
  his.SetIsPlayable(true);
  his.SetIsReady(true);
  Await(tomas.UpdatePlayerPropertyAsync());
  ChooseStage(sample::kFirstBattle);
  Press("startButton");
  const std::string name = Mira().CurrentRoom()->FindPlayer(8)->Property().Nickname();
  WaitForText("Still on the way: " + name + ".");
  Press("positiveButton");

  his.SetIsPlayable(false);  // he has no tries left
  Await(tomas.UpdatePlayerPropertyAsync());
  WaitUntil([] { return !IsAllPlayable(*Mira().CurrentRoom()); });
  Press("startButton");
  WaitForText("unable to play this stage: " + name + ".");
}

TEST_F(LobbyJourney, NewLeaderCancelsStartOfPreviousLeader) {
  Open("dungeon_top");
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  Await(Mira().ConnectAndJoinRoomAsync(tomas.CurrentRoom()->Id()));
  scene::Transition::Jump("field_lobby");
  Settle();
  tomas.CurrentRoom()->SetState(party::RoomProperty::StateReady);
  Await(tomas.UpdateRoomPropertyAsync());
  WaitForText("The battle is about to begin.");
  Await(tomas.LeaveRoomAsync());
  player.WaitUntil([] { return !Shows("The battle is about to begin."); }, "the waiting to end");
}

TEST_F(LobbyJourney, BattleLoadsDespiteBrokenPartyStream) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  player.Touch("startButton");
  WaitUntil([] { return Mira().CurrentRoom()->Property().State() == party::RoomProperty::StateBattle; });
  ASSERT_EQ(Scene(), "field_lobby");
  BreakStream();
  WaitForScene("battle");
  Settle();
  EXPECT_TRUE(realtime::MultiplayManager::InParty());
  world.Battles().ForceWin();
  player.GoOnUntil([] { return Scene() == "field_lobby"; });

  // All members must find the next battle's room, even if the service didn't learn that the last battle began.
  WaitUntil([] { return Mira().IsInRoom(); });
  WaitUntilReady();
  Press("startButton");
  WaitForScene("battle");
}

TEST_F(LobbyJourney, PlayerReturnsToLobbyDespiteBrokenPartyStream) {
  GoToLobby();
  scene::Transition::Jump("friend");
  WaitForScene("friend");
  Settle();
  BreakStream();
  WaitUntil([] { return !Mira().IsInRoom(); });
  scene::Transition::Back();
  WaitForScene("field_lobby");
  WaitUntil([] { return Mira().IsInRoom(); });
  Settle();
  EXPECT_EQ(Scene(), "field_lobby");
}

TEST_F(LobbyJourney, LeavingLeaderCancelsStart) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  world.Battles().ignoresEvents = true;
  player.Touch("startButton");
  const auto state = [] { return Mira().CurrentRoom()->Property().State(); };
  WaitUntil([&] { return state() == party::RoomProperty::StateReady; });
  scene::Transition::Jump("dungeon_top");
  WaitForScene("dungeon_top");
  WaitUntil([&] { return state() == party::RoomProperty::StateNone; });
}

TEST_F(LobbyJourney, LeaderWhoLeavesBeforeStartIsAnnouncedCancelsIt) {
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  GoToLobbyWith(tomas);
  std::vector<int32_t> states;  // as the member hears of them
  const rx::Guard hearing(tomas.EventListener().ObserveRoomPropertyChanged().Subscribe(
      [&states](const auto& property) { states.push_back(property.State()); }));
  Mira().CurrentRoom()->SetState(party::RoomProperty::StateReady);
  Mira().UpdateRoomPropertyAsync().Forget();
  engine::SceneWorld::Current().Replace("dungeon_top");
  WaitUntil([&states] { return states.size() == 2; });
  EXPECT_THAT(states, testing::ElementsAre(party::RoomProperty::StateReady, party::RoomProperty::StateNone));
}

TEST_F(LobbyJourney, LeaderWhoLosesBattleRoomCancelsStart) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  world.Battles().ignoresEvents = true;
  player.Touch("startButton");
  WaitForText("The battle is about to begin.");
  world.Battles().HangUp(Mira().LocalPlayer()->Id());
  WaitForScene("dungeon_top");
  WaitUntil([] { return Mira().CurrentRoom()->Property().State() == party::RoomProperty::StateNone; });
}

// The others fight. The party's next battle needs another realtime room.
TEST_F(LobbyJourney, LeaderWhoMissesTheBeginningCanStartAgain) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  player.Touch("startButton");
  WaitUntil([this] { return world.Battles().LastFight(); });
  realtime::MultiplayManager::Disconnect().Forget();
  WaitForScene("dungeon_top");
  ReturnAndStart();
}

TEST_F(LobbyJourney, PlayerWhoReturnsAtOnceRejoinsBattleRoom) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  scene::Transition::Back();
  WaitForScene("dungeon_top");
  ReturnAndStart();
}

TEST_F(LobbyJourney, MemberCanLeaveWhileLeaderIsOffline) {
  Open("dungeon_top");
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  Await(Mira().ConnectAndJoinRoomAsync(tomas.CurrentRoom()->Id()));
  scene::Transition::Jump("field_lobby");
  Settle();
  tomas.LocalPlayer()->Property().SetIsInLobby(true);
  Await(tomas.UpdatePlayerPropertyAsync());
  tomas.CurrentRoom()->SetState(party::RoomProperty::StateReady);
  Await(tomas.UpdateRoomPropertyAsync());
  WaitForText("The battle is about to begin.");
  scene::BackKeyEvent::Press();
  Settle();
  EXPECT_EQ(Scene(), "field_lobby");
  tomas.Disconnect();
  WaitUntil([] { return Mira().CurrentRoom()->FindPlayer(8)->IsInactive(); });
  scene::BackKeyEvent::Press();
  WaitForScene("dungeon_top");
}

TEST_F(LobbyJourney, PartyMenuKeepsMatchedPartyThatGathers) {
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  GatherWith(tomas);
  Press("partyButton");
  EXPECT_TRUE(Mira().IsInRoom());
}

TEST_F(LobbyJourney, FirstLineOfReturningMemberIsShown) {
  Open("dungeon_top");
  Await(Mira().ConnectAndCreateRoomAsync());
  scene::Transition::Jump("field_lobby");
  Settle();
  party::PartyInstance tamsin(world.Parties().Address(), SessionOf(sample::kTamsin), nullptr);
  tamsin.InitLocalPlayer(sample::kTamsin, "Tamsin");
  ChatRepository chat(tamsin);
  for (const char* const greeting : {"Hello!", "Here I am again."}) {
    Await(tamsin.ConnectAndJoinRoomAsync(Mira().CurrentRoom()->Id()));
    chat.SendMessage(greeting);  // sent before her character has loaded
    WaitForText(greeting);
    Await(tamsin.LeaveRoomAsync());
    WaitUntil([] { return Mira().PlayerCount() == 1; });
  }
}

TEST_F(LobbyJourney, MatchedPartyBecomesUsualWhenLeaderLeavesStart) {
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  GatherWith(tomas);
  tomas.CurrentRoom()->SetState(party::RoomProperty::StateReady);
  Await(tomas.UpdateRoomPropertyAsync());
  WaitUntil([] { return Mira().CurrentRoom()->Property().State() == party::RoomProperty::StateReady; });
  Await(tomas.LeaveRoomAsync());
  player.WaitUntil([] { return !Shows("The battle is about to begin."); }, "the waiting to end");
  Settle();
  scene::BackKeyEvent::Press();
  WaitForScene("dungeon_top");
}

TEST_F(LobbyJourney, GivingUpAloneSkipsLobbyWithoutParty) {
  Open("dungeon_top");
  Await(Mira().ConnectAndCreateRoomAsync());
  scene::Transition::Jump("field_lobby");
  Settle();
  ChooseStage(sample::kFirstBattle);
  WaitUntilReady();
  world.Battles().isFrozen = true;
  world.Battles().ForceLoss();
  player.Touch("startButton");
  player.Touch("retireButton");
  player.Touch("positiveButton");
  player.WaitUntil([] { return Scene() != "battle"; }, "the way back");
  EXPECT_EQ(Scene(), "dungeon_top");
}

struct GodsJourney : LobbyJourney {
  static constexpr uint32_t kEasierThunder = 3130012;

  uint32_t AvailableRaid(uint32_t stageId) {
    uint32_t raidId = 0;
    Await([](uint32_t stage, uint32_t& id) -> engine::Task<> {
      id = co_await RaidInteractor::AvailableRaidId(stage, 0);
    }(stageId, raidId));
    return raidId;
  }
  // Takes Mira's party to the raid.
  uint32_t GoToRaid() {
    GoToLobby();
    const uint32_t raidId = AvailableRaid(sample::kRaidStage);
    Mira().CurrentRoom()->SetRaidId(raidId);
    Await(dungeons::DungeonParty::SetStageIdAsync(sample::kRaidStage));
    WaitForText("Lamp eater");
    return raidId;
  }
  static uint32_t RaidOfParty() { return Mira().CurrentRoom()->Property().RaidId(); }
};

TEST_F(GodsJourney, StageChosenOnDungeonScreenGetsOwnRaid) {
  GoToRaid();
  Await(dungeons::DungeonParty::SetStageIdAsync(kEasierThunder));  // as the dungeon screens choose it
  const uint32_t wanted = AvailableRaid(kEasierThunder);
  WaitUntil([wanted] { return RaidOfParty() == wanted; });
}

TEST_F(GodsJourney, PartyMovesOnWhenOthersDefeatBoss) {
  const uint32_t raidId = GoToRaid();
  Settle();
  for (auto& raid : *world.Shared().Get<pmisc::AngelRaidList>().mutable_list()) raid.set_status("over");
  player.WaitUntil([raidId] { return RaidOfParty() != raidId && RaidOfParty() != 0; }, "the next raid");
}

TEST_F(GodsJourney, MemberWaitsForLeaderAfterBossIsDefeated) {
  Open("dungeon_top");
  world.AddPlayer(8);
  const uint32_t raidId = AvailableRaid(sample::kRaidStage);
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  tomas.CurrentRoom()->SetStageId(sample::kRaidStage);
  tomas.CurrentRoom()->SetRaidId(raidId);
  Await(tomas.UpdateRoomPropertyAsync());
  Await(Mira().ConnectAndJoinRoomAsync(tomas.CurrentRoom()->Id()));
  scene::Transition::Jump("field_lobby");
  WaitForText("Lamp eater");
  WaitUntil([] { return realtime::MultiplayManager::InParty(); });
  for (auto& raid : *world.Shared().Get<pmisc::AngelRaidList>().mutable_list()) raid.set_status("over");
  player.Wait(30);

  const uint32_t next = AvailableRaid(sample::kRaidStage);
  tomas.CurrentRoom()->SetRaidId(next);
  Await(tomas.UpdateRoomPropertyAsync());
  WaitUntil([next] { return RaidOfParty() == next; });
}

TEST_F(GodsJourney, HelperLeavesPartyWithLobby) {
  Open("dungeon_top");
  const auto joining = JoinRecruiter({.stageId = sample::kRaidStage, .raidId = AvailableRaid(sample::kRaidStage)});
  Await(joining);
  ASSERT_EQ(joining.Get(), JoinResult::InLobby);
  scene::Transition::Jump("field_lobby");
  WaitForText("Lamp eater");
  Settle();
  Press("back");
  WaitUntil([] { return !Mira().IsInRoom(); });
}

TEST_F(GodsJourney, HelperWithoutTryReadsWhy) {
  const std::string now = app::AppDateTime::GetUtcHexText(app::AppDateTime::Now());
  ChangePlayer(
      "contents_condition { list { key: 1 value { id: 1 contents_id: 13 target_type: 2 target_id: 13001 "
      "free_count: 3 last_update_at: '" +
      now + "' } } }");
  Open("dungeon_top");
  Await(JoinRecruiter({.stageId = sample::kRaidStage, .raidId = AvailableRaid(sample::kRaidStage)}));
  scene::Transition::Jump("field_lobby");
  WaitForText("Lamp eater");
  Settle();
  WaitForText("No tries left");
}

struct RepeatJourney : LobbyJourney {
  static const battle::BattleAroundSettingView* Settings() {
    return scene::Window::Instance().Object().GetInChildren<battle::BattleAroundSettingView>();
  }
  // Starts the first of several repeat battles.
  void StartRun() {
    GoToLobby();
    Await(dungeons::DungeonParty::SetStageIdAsync(sample::kFirstBattle));
    WaitUntil([] { return IsAllPlayable(*Mira().CurrentRoom()); });
    Settle();
    Press("aroundButtonView/button");
    ASSERT_TRUE(Settings());
    engine::simulation::Press(engine::Part<engine::Button>(*Settings(), "startButton").Object());
    WaitUntil([] { return Mira().CurrentRoom()->AutoBattleCount() > 1; });
    world.Battles().ForceWin();
    Press("startButton");
    player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
    battle::RepeatRun::SetLowBatteryMode(true);  // skips the result screens
  }
};

TEST_F(RepeatJourney, WholePartyFightsAgainAutomatically) {
  StartRun();
  const int count = battle::RepeatRun::BattlesLeft();
  WaitUntil([count] { return battle::RepeatRun::BattlesLeft() == count - 1; });
  player.WaitUntil([] { return Scene() == "battle"; }, "the second battle");
}

TEST_F(RepeatJourney, LeaderCanStopInLobby) {
  GoToLobby();
  ChooseStage(sample::kFirstBattle);
  battle::RepeatRun::Start(battle::RepeatSettings::Load(std::nullopt), sample::kFirstBattle,
                           battle::RepeatRole::Leader);
  Press("aroundButtonView/button");
  ASSERT_TRUE(Settings());
  engine::simulation::Press(engine::Part<engine::Button>(*Settings(), "endButton").Object());
  Settle();
  EXPECT_FALSE(battle::RepeatRun::IsActive());
}

TEST_F(RepeatJourney, FailedStartIsRepeated) {
  StartRun();
  player.WaitUntil([] { return Scene() == "field_lobby"; }, "the way back");
  const auto state = [] { return Mira().CurrentRoom()->Property().State(); };
  player.WaitUntil([&] { return state() == party::RoomProperty::StateReady; }, "the start");
  const support::ExpectedError error("Job deck not found");
  const auto decks = std::exchange(*Stored().mutable_job_deck(), {});  // the world refuses players without a deck
  player.WaitUntil([&] { return state() == party::RoomProperty::StateNone; }, "its failure");
  *Stored().mutable_job_deck() = decks;
  player.WaitUntil([] { return Scene() == "battle"; }, "the second battle");
}

TEST_F(RepeatJourney, MemberWhoJoinsAfterSetupTakesPart) {
  Open("dungeon_top");
  world.AddPlayer(8);
  party::PartyInstance tomas(world.Parties().Address(), SessionOf(8), nullptr);
  tomas.InitLocalPlayer(8, "Tomas");
  Await(tomas.ConnectAndCreateRoomAsync());
  tomas.CurrentRoom()->SetStageId(sample::kFirstBattle);
  tomas.CurrentRoom()->SetAutoBattleCount(10);
  Await(tomas.UpdateRoomPropertyAsync());
  Await(Mira().ConnectAndJoinRoomAsync(tomas.CurrentRoom()->Id()));
  scene::Transition::Jump("field_lobby");
  Settle();
  Press("aroundButtonView/button");
  ASSERT_TRUE(Settings());
  EXPECT_FALSE(Shows("Stop conditions")) << "the leader decides";
}

TEST_F(LobbyJourney, MatchedPartyStartsAutomatically) {
  world.WakeBots();
  Open("dungeon_top");
  Await(Mira().ConnectAsync());
  Await(Mira().AutoMatchingStartAsync(sample::kFirstBattle));
  WaitForText("A party has been found.");
  player.WaitUntil([] { return Scene() == "field_lobby"; }, "the lobby");
  player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
}

// Nobody else looks for a party, so after a while the service lets the player begin alone.
TEST_F(LobbyJourney, NobodyIsMatchedAloneForStagesThatNeedTwo) {
  constexpr uint32_t kBattlefield = 3400011;
  Open("dungeon_top");
  Await(Mira().ConnectAsync());
  Await(Mira().AutoMatchingStartAsync(kBattlefield));
  WaitForText("Nobody else was found.");
  player.WaitUntil([] { return Scene() == "field_lobby"; }, "the lobby");
  WaitForText("No party could be formed.");
  player.WaitUntil([] { return Scene() == "dungeon_top"; }, "the way back");
  EXPECT_FALSE(Mira().IsInRoom());
}

TEST_F(LobbyJourney, CursedMineBeginsAloneIfNobodyIsMatched) {
  Open("dungeon_top");
  Await(Mira().ConnectAsync());
  Await(Mira().AutoMatchingStartAsync(sample::kRiskStage));
  WaitForText("Nobody else was found.");
  player.WaitUntil([] { return Scene() == "battle"; }, "the battle");
}

TEST_F(LobbyJourney, BackFromNextHeroStageSkipsFirstLobby) {
  GoToLobby();
  scene::Transition::Jump("field_lobby_hero", std::make_shared<scene::FieldLobbyArgs>());
  Settle();
  Press("back");
  EXPECT_EQ(Scene(), "dungeon_top");
}

TEST_F(LobbyJourney, LeavingPartyLeavesLobby) {
  GoToLobby();
  Await(Mira().LeaveRoomAsync());
  WaitForText("You have left the party.");
  player.WaitUntil([] { return Scene() == "dungeon_top"; }, "the way back");
}

}  // namespace
}  // namespace social
