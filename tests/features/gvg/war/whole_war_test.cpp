#include "engine/scene/build.h"
#include "features/gvg/war/requests/fetch_map.h"
#include "features/gvg/war/rules/map/map_reader.h"
#include "features/gvg/war/rules/server/war_log.h"
#include "features/gvg/war/war_test.h"
#include "features/gvg/war/webu_socket_controller.h"
#include "support/expected_error.h"
#include "support/journey_test.h"
#include "support/real_time.h"
#include "support/sample_ids.h"
#include "support/web_socket_peer.h"

namespace gvg {
namespace {

using SocketStatus = WebuSocketController::eConnectStatus;

// A snapshot lacks the recovery countdowns, so clients that join late heal at other times.
std::string WithoutLives(const War& war) {
  War copy([&] { return war.Now(); });
  copy.Restore(war.GetBytes());
  for (auto& player : copy.players) {
    if (player) player->HpMpToFull();
  }
  return copy.GetBytes();
}

TEST(WholeWar, ClientModelsStayEqualToServer) {
  const support::SampleWarTables tables;
  world::WarServer server(1, support::kWarStart, 8);
  support::WarClient early(server, 7);
  std::optional<support::WarClient> late;

  for (int step = 0; step < 10'000; ++step) {
    if (step == 100) early.Send(to_server::MapPin{{2, {1500, 1500}, false}});
    if (step == 300) early.Send(to_server::FieldTap{{1050, 1340}});
    if (step == 320 || step == 420) early.Send(to_server::Dash{step == 320});
    if (step == 5000) late.emplace(server, 8);
    server.Step();
    early.Step();
    if (late) late->Step();

    if (!early.war || step % 10 != 0) continue;
    ASSERT_EQ(WarLog(*early.war), WarLog(server.Model())) << "step " << step;
    ASSERT_TRUE(early.war->GetBytes() == server.Model().GetBytes()) << "step " << step;
    ASSERT_TRUE(early.war->map == server.Model().map) << "step " << step;
    if (step > 5000 && step % 250 == 0)
      ASSERT_TRUE(WithoutLives(*late->war) == WithoutLives(server.Model())) << "step " << step;
  }

  for (const eCom command : {eCom::WarStart, eCom::Construction, eCom::FacilityBattleStart, eCom::PlayerBattleStart,
                             eCom::BeastBattleStart, eCom::BattleJoin, eCom::BattleInfoEnd, eCom::Respawn}) {
    EXPECT_FALSE(early.received[command].empty()) << "the war never had command " << int(command);
  }
  EXPECT_EQ(early.war->frame, 10'000);
}

TEST(WholeWar, RefusedConstructionChangesNothingAndMasterCanSurrender) {
  const support::SampleWarTables tables;
  world::WarServer server(1, support::kWarStart, 0);
  support::WarClient client(server, 7);
  const auto play = [&](int steps) {
    for (; steps > 0; --steps) {
      server.Step();
      client.Step();
    }
  };
  play(300);
  client.Send(to_server::Construction{eMapObjType::WatchTower, CellId(90, 98)});
  client.Send(to_server::Dismantle{4711});
  client.Send(to_server::Surrender{});
  play(1);

  const auto refusal = FromBytes<from_server::Construction>(client.received[eCom::Construction].at(0));
  EXPECT_EQ(refusal.FailureMessage(), proto::GvgGeneralMessage::LackMaterial);
  EXPECT_EQ(FromBytes<from_server::WarEnd>(client.received[eCom::WarEnd].at(0)).winner, eTeam::Blue);
  EXPECT_TRUE(client.war->GetBytes() == server.Model().GetBytes());
}

TEST(WholeWar, OnlyGuildLeadersSurrenderAndThirdGuildIsRefused) {
  constexpr uint64_t kLeader = 7, kMember = 8, kStranger = 9;
  const support::SampleWarTables tables;
  world::WarTerms terms;
  for (const uint64_t guildId : {1, 2}) terms.guilds.emplace_back().set_guild_id(guildId);
  world::WarServer server(1, support::kWarStart, 0, terms);
  server.Rules().records.guildOf = [](uint64_t playerId) { return playerId == kStranger ? 3 : 1; };
  server.Rules().records.maySurrender = [](uint64_t playerId, bool) { return playerId == kLeader; };
  support::WarClient stranger(server, kStranger), member(server, kMember), leader(server, kLeader);
  const auto play = [&](int steps) {
    for (; steps > 0; --steps) {
      server.Step();
      for (auto* const client : {&stranger, &member, &leader}) client->Step();
    }
  };
  play(300);
  for (const auto& player : server.Model().players) EXPECT_TRUE(!player || player->playerId != kStranger);
  member.Send(to_server::Surrender{});
  play(1);
  EXPECT_TRUE(member.received[eCom::WarEnd].empty());
  leader.Send(to_server::Surrender{});
  play(1);
  EXPECT_EQ(member.received[eCom::WarEnd].size(), 1u);
}

TEST(WholeWar, NewLeaderMaySurrenderWithoutReturning) {
  uint64_t leader = 7;
  const support::SampleWarTables tables;
  world::WarTerms terms;
  for (const uint64_t guildId : {1, 2}) terms.guilds.emplace_back().set_guild_id(guildId);
  world::WarServer server(1, support::kWarStart, 0, terms);
  server.Rules().records.guildOf = [](uint64_t) { return 1; };
  server.Rules().records.maySurrender = [&leader](uint64_t playerId, bool) { return playerId == leader; };
  support::WarClient first(server, 7), second(server, 8);
  for (const uint64_t next : {7, 8}) {
    leader = next;
    for (int step = 0; step < 400; ++step) {
      server.Step();
      first.Step();
      second.Step();
    }
    EXPECT_EQ(first.war->GetPlayer(first.playerNo)->isMaster, leader == 7);
    EXPECT_EQ(second.war->GetPlayer(second.playerNo)->isMaster, leader == 8);
  }
  EXPECT_TRUE(first.war->GetBytes() == server.Model().GetBytes());
}

TEST(WholeWar, FormerMemberNeitherSurrendersNorReturns) {
  constexpr uint64_t kLeader = 7;
  uint64_t guildId = 1;
  const support::SampleWarTables tables;
  world::WarTerms terms;
  for (const uint64_t id : {1, 2}) terms.guilds.emplace_back().set_guild_id(id);
  world::WarServer server(1, support::kWarStart, 0, terms);
  server.Rules().records.guildOf = [&guildId](uint64_t) { return guildId; };
  server.Rules().records.maySurrender = [](uint64_t, bool) { return true; };  // for the guild that they are in
  support::WarClient leader(server, kLeader);
  const auto play = [&](int steps) {
    for (; steps > 0; --steps) {
      server.Step();
      leader.Step();
    }
  };
  play(300);
  for (const uint64_t other : {2, 3}) {
    guildId = other;
    leader.Send(to_server::Surrender{});
    play(1);
    EXPECT_TRUE(leader.received[eCom::WarEnd].empty()) << other;
    EXPECT_FALSE(server.Rules().SlotFor(kLeader)) << other;
  }
}

TEST(WholeWar, RejoiningPlayerReplacesStaleConnection) {
  const support::SampleWarTables tables;
  world::WarServer server(1, support::kWarStart, 0);
  std::optional<support::WarClient> stale(std::in_place, server, 7), fresh;
  const auto play = [&](int steps) {
    for (; steps > 0; --steps) {
      server.Step();
      if (stale) stale->Step();
      if (fresh) fresh->Step();
    }
  };
  play(300);
  stale->Send(to_server::VirtualStick{4});
  stale->Send(to_server::Dash{true});
  play(10);
  fresh.emplace(server, 7);
  play(5);
  EXPECT_EQ(stale->received[eCom::CmdForceClose].size(), 1u);

  const Pos target{905, 1005};
  fresh->Send(to_server::FieldTap{target});
  play(20);
  EXPECT_EQ(fresh->war->GetPlayer(0)->nowPos, server.Model().GetPlayer(0)->nowPos);
  stale.reset();
  play(100);
  EXPECT_EQ(server.Model().GetPlayer(0)->nowPos, target);
}

struct WarJourney : support::JourneyTest {};

TEST_F(WarJourney, ClientLoadsMapAndJoinsThroughSocket) {
  LogIn();
  MapReader::Maps().clear();
  const auto fetched = FetchMapAsync(1);
  WaitUntil([&] { return fetched.IsDone(); });
  ASSERT_TRUE(MapReader::GetMapData(1));

  auto& socket = engine::Build<WebuSocketController>();
  War war;
  std::optional<RoomJoinResult> refusal;
  socket.On<from_server::CmdError>([&](const auto& error) { refusal = error.code; });
  socket.On<from_server::SetId>([&](const auto& id) {
    GvgDateTime::SyncServerTime(id.serverTime);
    socket.Send(ToFrame(RoomJoinOp{.roomId = 1, .playerSpec = support::WarSpec(7)}));
  });
  socket.On<from_server::RoomJoin>([&](const auto&) {
    socket.prepareStatus = PrepareStatus::RoomJoin;
    socket.Send(ToFrame(to_server::SyncAll{}));
  });
  socket.On<from_server::SyncAll>([&](const auto& all) {
    war.Restore(all.snapshot);
    socket.prepareStatus = PrepareStatus::Prepare;
  });

  const auto address = app::ServerInformation::Instance().FormatGvgUrl(1).substr(std::strlen("ws://"));
  socket.Connect(address, kBundleIdentifier, false, SessionOf(sample::kMira)(), "-1");
  socket.Send(ToFrame(to_server::SetId{sample::kMira, 2}));
  socket.Send(ToFrame(to_server::SetId{sample::kMira, 1}));
  WaitUntil([&] { return socket.prepareStatus == PrepareStatus::Prepare && socket.RttCnt() > 0; });
  EXPECT_EQ(refusal, RoomJoinResult::NoRoom);
  EXPECT_EQ(war.GetPlayer(6)->name, "Mira");
  EXPECT_EQ(war.GetPlayer(6)->distancePerSec, 60);
  socket.Close();
}

TEST_F(WarJourney, TwoBattleFieldsHaveWarsAtOnce) {
  LogIn();
  std::map<int, int> identified;  // by battle field
  for (const int field : {1, 2}) {
    auto& socket = engine::Build<WebuSocketController>();
    socket.On<from_server::SetId>([&identified, field](const auto&) { ++identified[field]; });
    const auto address = app::ServerInformation::Instance().FormatGvgUrl(field).substr(std::strlen("ws://"));
    socket.Connect(address, kBundleIdentifier, false, SessionOf(sample::kMira)(), "-1");
    socket.Send(ToFrame(to_server::SetId{sample::kMira, field}));
    WaitUntil([&] { return identified[field] > 0; });
  }
}

TEST(WarSocket, FramesAreDispatchedByPrepareStatusDespiteInvalidOnes) {
  engine::FrameLoop loop;
  std::string handshake;
  const support::WebSocketPeer server([&](support::WebSocketLine& line) {
    handshake = line.target + " " + line.headers["param"];
    line.Read();
    for (const std::string frame : {"\5early", "\1join", "\1again", "\x1bsnapshot", "\x16one", "\5two", "", "\xfdlost"})
      line.Send(frame);
    line.Read();
    line.Send("\xc8");
    line.Send("\xff");
    line.Close(1000, "");
  });

  auto& socket = engine::Build<WebuSocketController>();
  std::vector<std::string> heard;
  const auto on = [&](eCom command, std::optional<PrepareStatus> next = {}) {
    socket.SetReceiveAction(command, [&, next](std::string_view payload) {
      heard.emplace_back(payload);
      socket.prepareStatus = next.value_or(socket.prepareStatus);
    });
  };
  on(eCom::RoomJoin, PrepareStatus::RoomJoin);
  on(eCom::SyncAll, PrepareStatus::Prepare);
  for (const eCom command : {eCom::Respawn, eCom::ArtilleryShoot, eCom::CmdDisconnected}) on(command);
  bool wasForcedOff = false;
  socket.Subscriptions() << socket.ObserveForceClose().Subscribe([&](const auto&) { wasForcedOff = true; });

  const support::ExpectedError early("Not connected yet"), empty("ends before"), unknown("command=200");
  socket.Send("lost");
  socket.Connect(server.Url("").substr(5), kBundleIdentifier, false, "", "-1");
  socket.Send("while connecting");
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return heard.size() == 3; }));
  socket.prepareStatus = PrepareStatus::Done;
  socket.ExecuteReserveCommands();
  EXPECT_THAT(heard, testing::ElementsAre("join", "snapshot", "lost", "one", "two"));
  EXPECT_EQ(handshake, "/connectionlumo -1");

  socket.Send("go on");
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return wasForcedOff; }));
  EXPECT_EQ(socket.ConnectStatus(), SocketStatus::Disconnected);
  EXPECT_EQ(socket.prepareStatus, PrepareStatus::None);
}

TEST(WarSocket, ReconnectsAfterInvalidAddressAndHangUp) {
  engine::FrameLoop loop;
  const support::WebSocketPeer server([](support::WebSocketLine& line) { line.Close(1000, ""); });
  auto& socket = engine::Build<WebuSocketController>();
  {
    const support::ExpectedError malformed("connection error:");
    socket.Connect("[", kBundleIdentifier, false, "", "-1");
  }
  ASSERT_EQ(socket.ConnectStatus(), SocketStatus::Disconnected);

  const auto isDisconnected = [&] { return socket.ConnectStatus() == SocketStatus::Disconnected; };
  socket.Connect(server.Url("").substr(5), kBundleIdentifier, false, "", "-1");
  socket.prepareStatus = PrepareStatus::Prepare;
  ASSERT_TRUE(support::StepInRealTime(loop, isDisconnected));

  socket.Connect(server.Url("").substr(5), kBundleIdentifier, false, "", "-1");
  EXPECT_EQ(socket.prepareStatus, PrepareStatus::None) << "or the answer to SetId would be held back for ever";
  socket.Close();
}

}  // namespace
}  // namespace gvg
