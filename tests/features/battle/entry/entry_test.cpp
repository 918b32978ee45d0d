#include <gmock/gmock.h>

#include <thread>

#include "app/busy/shared_interactable_mask.h"
#include "engine/task/waits.h"
#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/gvg/gvg_battle_entry.h"
#include "features/battle/entry/resume_entry.h"
#include "features/battle/entry/retry_battle_entry.h"
#include "features/battle/entry/room/multi_battle_entry.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "master/look_up.h"
#include "master/queries/presentation.h"
#include "pmaster/stage.pb.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "realtime/service/realtime_client.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/sample_ids.h"
#include "support/sample_war.h"
#include "support/world_clock.h"
#include "world/referee/battles.h"

namespace battle {
namespace {

using realtime::MultiplayManager;

// Records failures without changing the scene.
struct StayingPresenter : IBattleEntryPresenter {
  void Start() override { real.Start(); }
  void Succeed(const BattleArgsPtr& args) override {
    real.WillError();
    battle = args;
  }
  void Fail() override {
    real.Fail();
    ++failures;
  }
  void WillError() override { real.WillError(); }
  void Error() override { ++failures; }

  BattleEntryPresenter real;
  BattleArgsPtr battle;
  int failures = 0;
};

struct BattleEntry : support::JourneyTest {
  BattleEntry() { LogIn(); }

  static EntryStage Stage(uint32_t id = sample::kBossStage) { return {&*master::Find<pmaster::Stage>(id)}; }
  void WaitForOutcome() {
    WaitUntil([this] { return presenter.battle || presenter.failures > 0; });
  }

  // The player is Blue, and attacks a building in a war.
  void AttackInWar() {
    war.emplace(std::vector<uint64_t>{101, Stored().player().id()});
    world.Battles().findWarFight = [fight = war->Attack(war->Mill(), 1)](auto&) { return fight; };
  }

  void ExpectFreeOutsideAnyRoom() {
    Settle();
    EXPECT_FALSE(presenter.battle);
    EXPECT_FALSE(MultiplayManager::InParty());
    EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
  }

  // Disconnects without leaving the room, as a killed client does. Returns the name of the room.
  std::string InterruptedBattle(uint32_t stageId = sample::kBossStage) {
    PvESingleBattleEntryInteractor entry(shown);
    entry.SelectStage(Stage(stageId));
    entry.Start();
    WaitForOutcome();
    Await(LeaveRoom(true));
    return Stored().battle_member().room_id();
  }

  const std::shared_ptr<StayingPresenter> shown = std::make_shared<StayingPresenter>();
  StayingPresenter& presenter = *shown;
  std::optional<support::SampleWar> war;
};

TEST_F(BattleEntry, StartsAnOpenBattleIfThereIsNoneToJoin) {
  PvESingleBattleEntryInteractor entry(shown, /*canIntrude=*/true);
  entry.Intrude();  // no stage yet
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
  entry.SelectStage(Stage());
  entry.Intrude();
  WaitForOutcome();
  ASSERT_TRUE(presenter.battle);
  EXPECT_FALSE(presenter.battle->player.isMidwayJoin);
  EXPECT_EQ(presenter.battle->response->Allies().at(0).actorNr, presenter.battle->player.actorNumber);
  EXPECT_TRUE(realtime::RealtimeClient::Current().CurrentRoom()->isOpen);
  WaitForText("Nobody is fighting there at the moment, so you begin alone.");
}

TEST_F(BattleEntry, RefusedEntryLeavesTheRoom) {
  PvESingleBattleEntryInteractor entry(shown);
  Stored().mutable_job_deck()->mutable_list()->at(1).Clear();
  const support::ExpectedError error("Job deck not found");
  entry.SelectStage(Stage());
  entry.Start();
  Press("positiveButton");
  WaitForOutcome();
  ExpectFreeOutsideAnyRoom();
}

TEST_F(BattleEntry, LostConnectionOrTimeoutShowsTheDialog) {
  PvESingleBattleEntryInteractor entry(shown);
  entry.SelectStage(Stage());
  world.Battles().ignoresEvents = true;
  for (const bool hangsUp : {false, true}) {
    presenter.failures = 0;
    entry.Start();
    WaitUntil(MultiplayManager::InParty);
    if (hangsUp) world.Battles().HangUp(sample::kMira);
    for (int second = 0; !hangsUp && second < 31; ++second) {
      loop.Step(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));  // lets the connection's pings pass
    }
    WaitForOutcome();
    Press("positiveButton");
    ExpectFreeOutsideAnyRoom();
  }
}

TEST_F(BattleEntry, ArenaNeedsAnOpponent) {
  support::SetTimeOfDay(world, {12, 0, 0});  // seasons change in the morning
  ArenaBattleEntryInteractor entry(shown);
  entry.SelectStage(Stage(sample::kArenaStage));
  const support::ExpectedError error("Opponent player id has not been set.");
  entry.Start({});
  Press("positiveButton");
  ExpectFreeOutsideAnyRoom();

  world.Player().Merge("proto.ArenaOpponentResponse { list { opponent { player_summary { player_id: 59101 } } } }");
  entry.Start({sample::kTamsin, false});
  WaitUntil([this] { return presenter.battle != nullptr; });
  EXPECT_TRUE(presenter.battle->response->Enemies().at(0).characters.at(0).IsAvatar());
}

TEST_F(BattleEntry, PartyEntersFromItsRoomOnce) {
  MultiBattleEntry room(BattleReady::Instance(), 4);
  MultiBattleEntryInteractor entry(shown, room);
  Await(room.JoinOrCreate("party"));
  WaitUntil([] { return realtime::PartyService::TargetUserIsReady("7"); });
  entry.SelectStage(Stage());
  entry.Start(MultiEntryOption::CreateForRaid(5, "party", "Friends"));
  WaitForOutcome();
  ASSERT_TRUE(presenter.battle);
  EXPECT_EQ(presenter.battle->response->raidId, 5u);
  EXPECT_THROW(room.Enter({.stageId = sample::kBossStage}), engine::InvalidOperation);
}

TEST_F(BattleEntry, LeavingMemberDoesNotEnterTheBattle) {
  MultiBattleEntry room(BattleReady::Instance(), 4);
  MultiBattleEntryInteractor entry(shown, room);
  Await(room.JoinOrCreate("party"));
  WaitUntil([] { return realtime::PartyService::TargetUserIsReady("7"); });
  entry.SelectStage(Stage());
  entry.Start({});
  Await(AbandonRoom());  // before the referee's answer arrives
  WaitForOutcome();
  Press("positiveButton");
  ExpectFreeOutsideAnyRoom();
}

TEST_F(BattleEntry, FailedRaidLeavesItsPartyRoom) {
  using social::party::GrpcManager;
  RaidBattleEntryInteractor entry(shown);
  Stored().mutable_job_deck()->mutable_list()->at(1).Clear();
  const support::ExpectedError error("Job deck not found");
  entry.SelectStage(Stage());
  entry.Start();
  WaitUntil(GrpcManager::IsInRoom);
  Press("positiveButton");
  WaitUntil([] { return !GrpcManager::IsInRoom(); });
  Settle();
  EXPECT_FALSE(presenter.battle);
  EXPECT_FALSE(MultiplayManager::InParty());
}

TEST_F(BattleEntry, ClosingTheMenuDuringTheEntryLeavesTheRoom) {
  world.Battles().ignoresEvents = true;
  for (const auto moment : {realtime::ClientState::Entering, realtime::ClientState::InRoom}) {
    {
      PvESingleBattleEntryInteractor entry;
      entry.SelectStage(Stage());
      entry.Start();
      WaitUntil([moment] { return realtime::RealtimeClient::Current().State() == moment; });
    }
    ExpectFreeOutsideAnyRoom();
  }
}

TEST_F(BattleEntry, WarBattleFailsWithAnInvalidRequest) {
  GvgBattleEntryInteractor entry(presenter);
  GvgBattleEntryErrorTrackerCreator trackers;
  realtime::messages::GvgEntryRequest request{sample::kFirstBattle, 3, 1, realtime::messages::GvgBattleType::PvE};
  request.teams.resize(2);
  request.players = {{7, {1, 1, 1}, {1, 1, 1}}};
  entry.SetTracker(trackers.Create(1, "first", request));
  EXPECT_THROW(Await(entry.EnterAfterStandby("first", 1, request, {})), engine::ArgumentError);  // no wave
  EXPECT_EQ(presenter.failures, 1);
  Await(entry.ReleaseStandby());

  request.gvgWaveId = sample::kWarWave;
  AttackInWar();
  const auto tracker = trackers.Create(2, "second", request);
  EXPECT_THAT(tracker->ToString(),
              testing::HasSubstr("RoomId:first, BattleType:PvE, PlayerIds:7, ReadyType:Entry, State:Fail"));
  entry.SetTracker(tracker);
  Await(entry.EnterAfterStandby("second", 1, request, {}));
  WaitUntil([this] { return presenter.battle != nullptr; });
  EXPECT_EQ(presenter.battle->player.teamNumber, 1);
}

TEST_F(BattleEntry, PlayerWhoJoinsAWarBattleWaitsForItsRoom) {
  GvgBattleEntryInteractor entry(presenter);
  const auto joining = entry.IntrudeAfterStandby("late", 1, {});
  player.Wait(8);
  EXPECT_EQ(presenter.failures, 0) << "the player who has started the battle may still be opening the room";
  Await(joining);
  EXPECT_EQ(presenter.failures, 1);
}

TEST_F(BattleEntry, FinishedWarBattleIsNotShown) {
  GvgBattleEntryInteractor entry(presenter);
  realtime::messages::GvgEntryRequest request{sample::kFirstBattle, 3, 1, realtime::messages::GvgBattleType::PvE,
                                              sample::kWarWave};
  request.teams.resize(2);
  request.players = {{7, {1, 1, 1}, {1, 1, 1}}};
  AttackInWar();
  Await(entry.EnterAfterStandby("over", 1, request, {}));
  Await(entry.ReleaseStandby());  // before the referee's answer arrives
  ExpectFreeOutsideAnyRoom();
}

TEST_F(BattleEntry, DemoIsFoughtByNpcs) {
  const auto entering = RetryBattleEntryInteractor::EnterDemo(*Stage(master::TutorialStage::DemoId).stage);
  Await(entering);
  const auto& characters = entering.Get()->response->Allies().at(0).characters;
  EXPECT_EQ(characters.size(), 3u);
  EXPECT_TRUE(characters.at(0).IsNpc());
}

TEST_F(BattleEntry, InterruptedBattleIsResumed) {
  const auto resuming = ResumeEntryInteractor::Resume(InterruptedBattle());
  Press("positiveButton");
  Await(resuming);
  EXPECT_TRUE(resuming.Get()->player.isMidwayJoin);
}

TEST_F(BattleEntry, InterruptedBattleCanBeGivenUp) {
  const auto resuming = ResumeEntryInteractor::Resume(InterruptedBattle());
  Press("negativeButton");
  Await(resuming);
  EXPECT_FALSE(resuming.Get());
  EXPECT_FALSE(MultiplayManager::InParty());
  EXPECT_EQ(Stored().battle_member().status(), "close");
}

TEST_F(BattleEntry, BattleThatEndsBeforeTheResumeLeadsHome) {
  // The second player is on the losing side of a war.
  for (const auto& [team, news] :
       {std::pair(uint8_t{0}, "Your party has won this battle."), {uint8_t{1}, "This battle is already over."}}) {
    presenter.battle.reset();
    const std::string room = InterruptedBattle(sample::kOneWaveStage);
    Await(realtime::PartyService::ReJoin(room));
    realtime::RaiseEvent::SendOthers(realtime::EvCode::ResumeEntry);
    realtime::RaiseEvent::SendSelf(realtime::EvCode::MidwayReady, uint8_t{1});
    realtime::PlayerProperty::Clear().SetBattleWave(1).SetTeam(team).Send();
    world.Battles().ForceWin();
    Await(engine::FirstOf(realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::BattleExit)));
    Await(LeaveRoom(true));

    const auto resuming = ResumeEntryInteractor::Resume(room);
    Press("positiveButton");
    WaitForText(news);
    Press("positiveButton");
    Await(resuming);
    EXPECT_FALSE(resuming.Get());
    EXPECT_FALSE(MultiplayManager::InParty());
  }
}

TEST_F(BattleEntry, BattleWithoutItsRoomIsQuit) {
  ChangePlayer("battle_member { room_id: 'gone' status: 'open' }");
  Await(ResumeEntryInteractor::Resume("gone"));
  EXPECT_EQ(Stored().battle_member().status(), "close");
}

TEST_F(BattleEntry, BackgroundRunIsPaidAndRestartsTheClient) {
  constexpr uint64_t kPaid = 35 / 4;  // a quarter of the stage's reward
  const uint64_t exp = Stored().job().list().at(1).exp();
  PvESingleBattleEntryInteractor entry(shown);
  bool restarts = false;
  rx::CompositeDisposable watch;
  watch << scene::SoftReset::ObserveSoftReset().Subscribe([&](rx::Unit) { restarts = true; });
  entry.SelectStage(Stage(sample::kFirstBattle));
  entry.StartInBackground({3, true});
  WaitUntil([&] { return restarts; });
  EXPECT_EQ(Stored().background_battle().total(), 0u);
  world.SetUnixNow(world.UnixNow() + 180);
  for (int battle = 0; battle < 3; ++battle) world.Step(static_cast<int64_t>(loop.Time().unscaled * 1000));
  EXPECT_EQ(Stored().background_battle().status(), "close");
  EXPECT_EQ(Stored().background_battle().win(), 3u);
  const auto& reward = world.Player().Get<proto::BattleBackgroundReward>();
  EXPECT_EQ(reward.win(), 3u);
  EXPECT_EQ(reward.after().job_total_exp(), reward.before().job_total_exp() + 3 * kPaid);
  EXPECT_EQ(Stored().job().list().at(1).exp(), exp + 3 * kPaid);
}

TEST_F(BattleEntry, LoginContinuesIfABackgroundRunCannotBeQuit) {
  puser::BackgroundBattle run;
  run.set_status("abort");
  run.set_room_id("gone");
  RefuseNext("/battle/background/quit");
  const auto quitting = BackgroundQuitInteractor::TryQuitAsync(run);
  Press("positiveButton");
  EXPECT_NO_THROW(Await(quitting));
}

TEST_F(BattleEntry, EndedBackgroundRunClearsTheReadyState) {
  puser::BackgroundBattle run;
  run.set_status("abort");
  run.set_room_id(InterruptedBattle());
  Await(BackgroundQuitInteractor::TryQuitAsync(run));
  const auto& own = realtime::RealtimeClient::Current().LocalPlayer();
  EXPECT_EQ(realtime::PlayerProperty::GetBattleState(own.properties), realtime::BattleState::None);
}

// The realtime client ends before the lobby, which leaves the room in its destructor.
TEST(BattleRoom, IsAbandonedWithoutErrorWhenTheWindowCloses) {
  const engine::FrameLoop loop;
  EXPECT_NO_THROW(AbandonRoom().Get());
}

struct BattleAtLogin : support::JourneyTest {};

TEST_F(BattleAtLogin, UnfinishedBattlesAreClosed) {
  ChangePlayer("battle_member { room_id: 'gone' status: 'open' } background_battle { room_id: 'run' status: 'abort' }");
  LogIn();
  EXPECT_EQ(Stored().battle_member().status(), "close");
  EXPECT_EQ(Stored().background_battle().status(), "close");
}

}  // namespace
}  // namespace battle
