/*
 * Tests what happens in and around rooms: entering, leaving, properties, events, the choice of the
 * master and the recovery from lost connections. The client under test is logged in before each
 * test begins, and further players come from world.NewPlayerIn with their own ids. Requests are
 * run to their end with world.Run, while effects on other players need a few frames of the loop
 * before they can be checked. Streams are gathered into lists that go on filling as the loop is
 * stepped.
 */
#include "realtime/service/room_operations.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "engine/loop/elapsed_time.h"
#include "realtime/events/raise_event.h"
#include "realtime/messages/progress_messages.h"
#include "realtime/messages/raid_stats_response.h"
#include "realtime/messages/skill_messages.h"
#include "realtime/service/authentication_provider.h"
#include "realtime/service/auto_reconnect.h"
#include "realtime/service/lobby.h"
#include "realtime/service/multiplay_app_error.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/properties.h"
#include "support/realtime_world.h"

namespace realtime {
namespace {

using messages::RankingRow;

// The local player's id is 7.
class RoomTest : public testing::Test {
 protected:
  // The body runs after all members are built, so the world and the client exist when the login
  // starts.
  RoomTest() { world.Run(MultiplayManager::InitialConnect(7, "good")); }

  // Returns a list that the subscription shares and keeps filling, so a test can hold it across
  // frames and look at it later. The subscription lasts as long as the fixture unless it is
  // disposed earlier.
  template <class T>
  std::shared_ptr<std::vector<T>> Collect(const rx::Observable<T>& stream) {
    const auto values = std::make_shared<std::vector<T>>();
    subscriptions << stream.Subscribe([values](const T& value) { values->push_back(value); });
    return values;
  }
  // Steps the loop so that messages can travel to the server and on to the other clients.
  void Frames(int count) {
    while (count-- > 0) world.loop.Step();
  }

  engine::LogCapture log;
  support::RealtimeWorld world;
  std::unique_ptr<RealtimeClient> client = world.NewClient();
  // Declared last and so destroyed first: the subscriptions end while the client and the world
  // still exist.
  rx::CompositeDisposable subscriptions;
};

TEST_F(RoomTest, RefusedRequestsReturnTheServicesError) {
  const auto code = [&](const engine::Task<RoomResult>& operation) { return world.Run(operation)->codeAndMsg.code; };
  EXPECT_EQ(code(RoomJoin::Join("nowhere")), static_cast<int16_t>(RoomError::NotFound));
  EXPECT_EQ(code(RoomJoin::JoinRandom({})), static_cast<int16_t>(RoomError::NoMatch));
  EXPECT_THROW((void)RoomJoin::Join(""), engine::ArgumentError);

  const auto other = world.NewPlayerIn("taken", 8);
  EXPECT_EQ(code(RoomCreate::Create("taken", {})), static_cast<int16_t>(RoomError::NameTaken));
  EXPECT_TRUE(world.Run(RoomCreate::JoinOrCreate("taken", {}))->isSuccess);
  // Creating a room while in one is a mistake of the caller and throws from the call itself,
  // whereas a refusal by the service arrives as a code in the result.
  EXPECT_THROW((void)RoomCreate::Create("second", {}), engine::InvalidOperation);
  EXPECT_TRUE(world.Run(RoomLeave::Leave(false))->isSuccess);
  // Leaving twice counts as success; the log is the sole sign that there was nothing to leave.
  EXPECT_TRUE(world.Run(RoomLeave::Leave(false))->isSuccess);
  EXPECT_TRUE(log.Contains("Is not in the room."));
}

TEST_F(RoomTest, InactivePlayerRejoinsItsPlace) {
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  const auto actorNr = client->LocalPlayer().actorNr;
  // With true the player's place stays in the room, marked inactive; other tests pass false to
  // give it up.
  world.Run(RoomLeave::Leave(true));
  EXPECT_TRUE(other->CurrentRoom()->FindPlayer(actorNr)->isInactive);

  // A plain join is refused while the place is kept, so the player has to come back by rejoining.
  EXPECT_EQ(world.Run(RoomJoin::Join("room"))->codeAndMsg.code, 32749);
  world.loop.Step();
  EXPECT_TRUE(world.Run(RoomJoin::JoinOrReJoin("room"))->isSuccess);
  // The same actor number shows that the old place was taken up again, not a new one given.
  EXPECT_EQ(client->LocalPlayer().actorNr, actorNr);
}

TEST_F(RoomTest, RestartedClientGetsItsPropertiesBack) {
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  PlayerProperty::Clear().SetTeam(1).Send();
  // The team has to reach the server before the client is destroyed, or there would be nothing to
  // get back.
  Frames(2);
  // The new client never sets a team itself, so the value checked below can come from the room
  // alone.
  client.reset();
  client = world.NewClient();
  world.Run(MultiplayManager::InitialConnect(7, "good"));
  EXPECT_TRUE(world.Run(RoomJoin::ReJoin("room"))->isSuccess);
  EXPECT_EQ(PlayerProperty::GetMyTeam(), 1);
}

// Creates a room directly after the refused random join, with no frame in between. The refusal is
// expected, as no room exists yet, and its result is dropped.
engine::Task<RoomResult> JoinOrOwnRoom() {
  co_await RoomJoin::JoinRandom({});
  co_return co_await RoomCreate::Create("own", {});
}

TEST_F(RoomTest, RequestIsPossibleRightAfterARefusal) {
  EXPECT_TRUE(world.Run(JoinOrOwnRoom())->isSuccess);
  // Looks again some frames later, in case something left over from the refused request takes the
  // client out of its new room.
  Frames(3);
  EXPECT_TRUE(client->InRoom());
}

TEST_F(RoomTest, EnteringWaitsUntilTheOldRoomIsLeft) {
  world.Run(RoomCreate::Create("first", {}));
  // The leave is started but not awaited. Prepare has to wait for it, since creating a room while
  // still in one throws.
  client->LeaveRoom(false);
  EXPECT_TRUE(*world.Run(PartyService::Prepare(false)));
  EXPECT_TRUE(world.Run(RoomCreate::Create("second", {}))->isSuccess);
}

TEST_F(RoomTest, ClosedRoomsRefuseNewPlayers) {
  const auto host = world.NewPlayerIn("room", 8);
  const Table stage{{"stg", int32_t{12}}};
  host->SetRoomOptions({.isVisible = false, .isOpen = false});
  Frames(3);
  EXPECT_FALSE(host->CurrentRoom()->isOpen);
  EXPECT_EQ(world.Run(RoomJoin::Join("room"))->codeAndMsg.code, static_cast<int16_t>(RoomError::Closed));

  // Visibility and openness are left out here and take their defaults, which opens the room again:
  // the random join below succeeds where the join by name was refused.
  host->SetRoomOptions({.customRoomProperties = stage, .customRoomPropertiesForLobby = {"stg"}});
  Frames(3);
  EXPECT_EQ(world.server.FindRoom("room")->Info().properties, stage);
  EXPECT_TRUE(world.Run(RoomJoin::JoinRandom(stage))->isSuccess);
}

TEST_F(RoomTest, ServerTimeNeverStepsBack) {
  int32_t last = client->ServerTimestamp();
  for (int frame = 0; frame < 300; ++frame) {
    // Two short frames follow each long one, which makes the measured delay jump up and down.
    world.loop.Step(frame % 3 == 0 ? 0.2 : 0.01);  // round-trip times vary
    // The exchange yields the time of the previous frame and stores the present one for the next
    // round. Equal times are allowed, smaller ones are not.
    EXPECT_GE(client->ServerTimestamp(), std::exchange(last, client->ServerTimestamp()));
  }
}

TEST_F(RoomTest, ServerTimeGoesOnAfterBothHaveStoodStill) {
  const int32_t before = client->ServerTimestamp();
  // Client and server pause together here. The hour must not be counted: the 100 frames of 0.1
  // seconds that follow add 10 seconds, so about 10,000 milliseconds are expected.
  engine::StepAfter(world.loop, 3600);
  for (int frame = 0; frame < 100; ++frame) world.loop.Step(0.1);
  EXPECT_NEAR(client->ServerTimestamp() - before, 10'000, 1000);
}

TEST_F(RoomTest, RandomJoinFindsAMatchingRoom) {
  // This room has no stage, so a join that ignored the filter could end up in it.
  const auto other = world.NewPlayerIn("elsewhere", 8);
  const auto third = world.NewPlayerIn("stage 12", 9);
  third->SetRoomProperties(RoomProperty::Clear().Set("stg", 12).Properties());
  Frames(3);
  EXPECT_TRUE(world.Run(PartyService::JoinRandom(RoomProperty::Clear().Set("stg", 12).Properties()))->isSuccess);
  EXPECT_EQ(client->CurrentRoom()->name, "stage 12");
  EXPECT_EQ(RoomProperty::StageId(), 12);
}

TEST_F(RoomTest, LobbyListsRooms) {
  // Each element is a whole list of rooms, and the last one is the present state.
  const auto lists = Collect(Lobby::JoinAndObserveRooms());
  Frames(3);
  auto other = world.NewPlayerIn("room", 8);
  Frames(3);
  ASSERT_FALSE(lists->empty());
  ASSERT_EQ(lists->back().size(), 1u);
  EXPECT_EQ(lists->back()[0].playerCount, 1);
  // The room's last player gives up the place, so the room has to vanish from the list.
  other->LeaveRoom(false);
  Frames(3);
  EXPECT_TRUE(lists->back().empty());
}

TEST_F(RoomTest, PropertiesAreSentToOtherPlayers) {
  // Sent before any room is entered, so the values have to be kept and brought along when the
  // client joins.
  PlayerProperty::Clear().UnsetBattle().UnsetTeam().SetBattleState(BattleState::ReadyInLobby).Send();
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  world.loop.Step();
  const auto changes = Collect(other->roomEvent.playerPropertiesUpdate.Observe());
  // Looks the player up on each call and returns a copy of the properties, so it must be called
  // again after the frames have passed.
  const auto seen = [&] { return other->CurrentRoom()->FindPlayer(client->LocalPlayer().actorNr)->properties; };
  EXPECT_EQ(PlayerProperty::GetBattleState(seen()), BattleState::ReadyInLobby);
  EXPECT_TRUE(PartyService::TargetUserIsReady("7"));
  EXPECT_FALSE(PartyService::TargetUserIsReady("8"));

  PlayerProperty::Clear().SetBattleWave(2).SetTeam(1).Send();
  Frames(3);
  EXPECT_EQ(PlayerProperty::GetBattleWave(seen()), 2);
  // Wave and team were set in one chain, so the other player hears of one update, not two.
  ASSERT_EQ(changes->size(), 1u);
  EXPECT_EQ(changes->back().targetPlayer.userId, "7");

  // Removes the battle's state and wave together but leaves the team, as the checks below show.
  PlayerProperty::Clear().UnsetBattle().Send();
  Frames(3);
  EXPECT_EQ(PlayerProperty::GetBattleState(seen()), BattleState::None);
  EXPECT_EQ(PlayerProperty::GetBattleWave(seen()), 0);
  EXPECT_EQ(PlayerProperty::GetTeam(seen()), 1);
  EXPECT_EQ(PlayerProperty::GetTeam({{"team", int32_t{1}}}), 0) << "another player may have set anything";
}

TEST_F(RoomTest, EnteringARoomClearsTheLastBattlesWave) {
  const std::function<engine::Task<RoomResult>()> waysIn[] = {
      [] { return RoomCreate::Create("new", {}); },
      [] { return RoomCreate::JoinOrCreate("room", {}); },
      [] { return RoomJoin::Join("room"); },
      [] { return RoomJoin::JoinRandom({}); },
  };
  const auto other = world.NewPlayerIn("room", 8);
  for (const auto& enter : waysIn) {
    // The wave is what a finished battle would leave behind. The state is set along with it to
    // show that entering clears the one and keeps the other.
    PlayerProperty::Clear().SetBattleWave(1).SetBattleState(BattleState::ReadyInLobby).Send();
    ASSERT_TRUE(world.Run(enter())->isSuccess);
    const auto& seen = client->LocalPlayer().properties;
    EXPECT_EQ(PlayerProperty::GetBattleWave(seen), 0);
    EXPECT_EQ(PlayerProperty::GetBattleState(seen), BattleState::ReadyInLobby);
    // The next way in starts from outside a room, as creating one would throw otherwise.
    world.Run(RoomLeave::Leave(false));
  }
}

TEST_F(RoomTest, EventsKeepTheirTypeAndReachTheirReceivers) {
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  const auto mine = Collect(RaiseEvent::ObserveEvent());
  const auto theirs = Collect(other->events.Observe());

  // Holds different kinds of content, among them integers of several widths, which must not be
  // merged into one type on the way.
  const Content contents[] = {{},
                              true,
                              uint8_t{1},
                              int16_t{-2},
                              int32_t{3},
                              int64_t{-4},
                              0.5f,
                              "text",
                              std::vector<uint8_t>{1, 2},
                              std::vector<int32_t>{3, 4},
                              Table{{"stage_id", int32_t{12}}, {"mode", uint8_t{0}}},
                              ByteChanges{{2, 500}},
                              ShortChanges{{300, -1}},
                              std::vector<ByteChanges>{{{2, 500}}, {}},
                              std::vector<ShortChanges>{{{300, -1}}}};
  for (const auto& content : contents) RaiseEvent::SendOthers(EvCode::BattleEnter, content);
  Frames(3);
  ASSERT_EQ(theirs->size(), std::size(contents));
  // The index tells which type the content holds, so this compares types and not values.
  for (size_t i = 0; i < std::size(contents); ++i) EXPECT_EQ((*theirs)[i].content.index(), contents[i].index());
  EXPECT_EQ((*theirs)[10].Cast<Table>().at("stage_id"), Value(int32_t{12}));
  // Element 2 was sent as uint8_t. Cast demands the exact type and doesn't widen it to int16_t.
  EXPECT_THROW((*theirs)[2].Cast<int16_t>(), engine::CastError);
  EXPECT_TRUE(mine->empty());

  theirs->clear();
  RaiseEvent::SendSelf(EvCode::PotionSettingInput,
                       messages::PotionSettingInput{messages::PotionSettingType::MpRank, 3});
  RaiseEvent::SendAll(EvCode::BattleEnter, std::vector<RankingRow>{{"first", 1, 900, true}});
  EXPECT_TRUE(mine->empty()) << "nothing arrives inside a call";
  Frames(3);
  // The sender gets both its own event and the one for all, while the other player gets just the
  // latter.
  ASSERT_EQ(mine->size(), 2u);
  EXPECT_EQ((*mine)[0].As<messages::PotionSettingInput>()->value, 3);
  // As gives null for a type that doesn't match, where Cast throws.
  EXPECT_EQ((*mine)[0].As<RankingRow>(), nullptr);
  ASSERT_EQ(theirs->size(), 1u);
  EXPECT_EQ(theirs->front().Cast<std::vector<RankingRow>>()->front().name, "first");
}

TEST_F(RoomTest, EveryBattleMessageCanBeSent) {
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  const auto theirs = Collect(other->events.Observe());
  std::vector<const MessageType*> sent;
  // Tries all 256 codes, as single message and as array, so a newly registered message is covered
  // without changing the test. Codes without a message throw and are skipped.
  for (int code = 0; code < 256; ++code) {
    for (const bool isArray : {false, true}) {
      try {
        sent.push_back(&FindMessageType(static_cast<uint8_t>(code), isArray));
      } catch (const engine::KeyNotFound&) {
        continue;
      }
      // The zero bytes supply content for any layout, so no message has to be built by hand.
      RaiseEvent::SendOthers(EvCode::BattleEnter, Message::Deserialize(*sent.back(), std::string(1000, '\0')));
    }
  }
  Frames(3);
  ASSERT_EQ(theirs->size(), sent.size());
  // Compares addresses: the receiver must end up with the very type object that the lookup
  // returned.
  for (size_t i = 0; i < sent.size(); ++i) EXPECT_EQ(&std::get<Message>((*theirs)[i].content).Type(), sent[i]);
}

// A referee that answers like the battle server. It also raises an event that the game must not receive.
class Referee : public RoomPlugin {
 public:
  explicit Referee(ServerRoom& room) : room(room) {}
  // Answers the asking player alone, while the other event goes out without a list of receivers.
  // Returning true keeps the player's own event from being passed on, which is why the test counts
  // a single event.
  bool OnEvent(int32_t actorNr, EvCode code, const Content&) override {
    if (code != EvCode::MidwayReady) return false;
    room.Raise(EvCode::CloseConnection, {});
    room.Raise(code, messages::MidwayReadyResponse{.success = true, .state = 2}, {actorNr});
    return true;
  }

 private:
  ServerRoom& room;
};

TEST_F(RoomTest, RequestReturnsTheRefereesAnswer) {
  // The sending is put in a function that runs when the observable is subscribed to. That is why
  // the same object can fail outside a room first and be used again inside one.
  const auto ask = RaiseEvent::SendAsObservable(EvCode::MidwayReady,
                                                [](EvCode code) { return RaiseEvent::SendSelf(code, uint8_t{1}); });
  EXPECT_THROW(world.Run(ask), engine::InvalidOperation);  // outside a room

  // Registered before the room is created, so that the new room gets its referee.
  world.server.AddPlugin("BattlePlugin", [](ServerRoom& room) { return std::make_unique<Referee>(room); });
  world.Run(PartyService::Create());
  const auto events = Collect(RaiseEvent::ObserveEvent());
  const auto answer = world.Run(ask);
  ASSERT_TRUE(answer);
  // Sender 0 stands for the server, as opposed to a player in the room.
  EXPECT_EQ(answer->senderId, 0);
  EXPECT_TRUE(answer->As<messages::MidwayReadyResponse>()->IsBattle());
  EXPECT_EQ(events->size(), 1u) << "the service's own events are not for the game";
}

TEST_F(RoomTest, PlayersCantRaiseServerEvents) {
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  const auto events = Collect(RaiseEvent::ObserveEvent());
  // Of these four codes only BattleRetire may come from a player; the other three are dropped
  // before the game sees them.
  for (const auto code : {EvCode::AppError, EvCode::BattleExit, EvCode::BattleContinue, EvCode::BattleRetire}) {
    other->RaiseEvent(code, {}, protocol::Receivers::Others);
  }
  Frames(3);
  ASSERT_EQ(events->size(), 1u);
  EXPECT_EQ(events->front().evCode, EvCode::BattleRetire);
}

TEST_F(RoomTest, OldestActivePlayerIsMaster) {
  auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  const auto masters = Collect(client->roomEvent.masterClientSwitched.Observe());
  EXPECT_FALSE(client->IsMasterClient());
  EXPECT_THROW(PartyService::Kick("8"), engine::InvalidOperation);

  // The older player keeps an inactive place, which still counts in the room but no longer makes
  // it master.
  other->LeaveRoom(true);
  Frames(3);
  EXPECT_TRUE(client->IsMasterClient());
  ASSERT_EQ(masters->size(), 1u);
  EXPECT_EQ(PartyService::TryGetPlayerCount()->active, 1);
  EXPECT_EQ(PartyService::TryGetPlayerCount()->inactive, 1);

  // Kicking works now that the client is master, and it also removes a player who is inactive.
  PartyService::Kick("8");
  Frames(3);
  EXPECT_EQ(MultiplayManager::FindPlayer(8), nullptr);
  EXPECT_NE(MultiplayManager::FindPlayer(7), nullptr);
}

TEST_F(RoomTest, ReconnectsAfterALostConnection) {
  // Created before the connection is lost, as it has to be watching when that happens.
  const AutoReconnect reconnect;
  const auto states = Collect(reconnect.ObserveReconnected());
  const auto other = world.NewPlayerIn("room", 8);
  world.Run(RoomJoin::Join("room"));
  const auto actorNr = client->LocalPlayer().actorNr;

  world.server.HangUp("7", DisconnectCause::ServerTimeout);
  world.loop.StepUntil([&] { return !states->empty(); });
  ASSERT_EQ(states->size(), 1u);
  EXPECT_EQ(states->front().ToString(), "[ServerTimeout]room False");
  EXPECT_TRUE(states->front().IsTimeout());
  EXPECT_EQ(world.view->shown, std::vector<std::string>{"disconnected 24003"});
  // The reconnection restores the link to the service but not the place in the room, which the
  // caller has to take up again.
  EXPECT_TRUE(world.Run(PartyService::ReJoin("room"))->isSuccess);
  EXPECT_EQ(client->LocalPlayer().actorNr, actorNr);

  world.Run(MultiplayManager::Disconnect());
  // Leaves ample time for an unwanted reconnection to show itself.
  Frames(60);
  EXPECT_EQ(states->size(), 1u) << "the client's own wish needs no repair";
}

TEST_F(RoomTest, FailedReconnectionRestartsTheClient) {
  const AutoReconnect reconnect;
  // With new links refused, the repair can't succeed and has to give up with a second notice.
  world.acceptsLinks = false;
  world.server.HangUp("7", DisconnectCause::ServerTimeout);
  world.loop.StepUntil([&] { return world.view->shown.size() == 2; });
  EXPECT_EQ(world.view->shown, (std::vector<std::string>{"disconnected 24003", "over retry"}));
}

TEST_F(RoomTest, ServerErrorsAreShownByTheirSeverity) {
  MultiplayManager::StartHandleApplicationError();
  const auto seen = Collect(MultiplayManager::ObserveApplicationError());
  bool countdown = false;
  // Observers get the shared error before its notice is chosen and may change it. The flag is
  // captured by reference, so flipping it later affects the reports that follow.
  subscriptions << MultiplayManager::ObserveWillApplicationError().Subscribe(
      [&](const std::shared_ptr<MultiplayAppError>& error) { error->isCountdown = countdown; });
  world.Run(PartyService::Create("room"));

  // Sends an error in serialized form, as the server would, and returns the notice shown last.
  const auto report = [&](int64_t level) {
    pcommon::Error error;
    error.set_code(1);
    error.set_level(level);
    const auto bytes = error.SerializeAsString();
    world.server.FindRoom("room")->Raise(EvCode::AppError, std::vector<uint8_t>(bytes.begin(), bytes.end()));
    Frames(5);
    return world.view->shown.back();
  };
  // Level 3 gives notice 1, or 2 with a countdown. Level 8 gives notice 3 and keeps the party, so
  // a higher number is not always more severe.
  EXPECT_EQ(report(3), "error 1 notice 1");
  countdown = true;
  EXPECT_EQ(report(3), "error 1 notice 2");
  EXPECT_EQ(report(8), "error 1 notice 3");
  EXPECT_TRUE(MultiplayManager::InParty());
  // This has to be the last report, since it takes the client out of the room that report raises
  // its events in.
  EXPECT_EQ(report(5), "error 1 notice 0");
  EXPECT_FALSE(MultiplayManager::InParty()) << "the room is left before a panic";
  EXPECT_EQ(seen->size(), 4u);
}

}  // namespace
}  // namespace realtime
