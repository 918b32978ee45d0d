#include <gtest/gtest.h>

#include <limits>

#include "engine/log.h"
#include "realtime/server/realtime_server.h"
#include "support/link_within_process.h"

namespace realtime {
namespace {

TEST(RealtimeServer, NewRoomWaitsForItsFirstPlayer) {
  RealtimeServer server({});
  server.Step(60'000);
  server.OpenRoom("war", {.emptyRoomTtl = 10'000});
  server.Step(69'000);
  EXPECT_TRUE(server.FindRoom("war"));
  server.Step(70'000);
  EXPECT_FALSE(server.FindRoom("war"));
}

struct RealtimeRooms : testing::Test {
  std::unique_ptr<Link> Connect(const std::string& credential) {
    auto [own, servers] = support::LinkWithinProcess();
    server.Accept(std::move(servers));
    own->Send(protocol::Encode(protocol::Authenticate{"", "", credential}));
    server.Step(now);
    return std::move(own);
  }
  void Send(Link& link, const protocol::Request& request) {
    link.Send(protocol::Encode(request));
    server.Step(now);
  }
  static std::vector<protocol::Notice> Heard(Link& link) {
    std::vector<protocol::Notice> notices;
    while (const auto frame = link.Receive()) notices.push_back(protocol::DecodeNotice(*frame));
    return notices;
  }
  size_t PlayersIn(const std::string& room) { return server.FindRoom(room)->State().players.size(); }

  int64_t now = 0;
  // A credential is the player's id, and may name a client after it.
  RealtimeServer server{{.authenticate = [](const std::string& credential) {
    return RealtimeServer::Login{credential.substr(0, credential.find('@'))};
  }}};
};

TEST_F(RealtimeRooms, NewConnectionOfAPlayerClosesTheOldOne) {
  const auto first = Connect("7");
  Send(*first, protocol::CreateRoom{"battle", {}, false, {}});
  Heard(*first);
  const auto second = Connect("7@phone");
  const auto told = Heard(*first);
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(std::get<protocol::Goodbye>(told.front()).cause, DisconnectCause::TakenOver);
  EXPECT_EQ(first->State(), LinkState::Closed);
  Send(*second, protocol::JoinRoom{"battle", true, {}});
  EXPECT_FALSE(server.FindRoom("battle")->State().players.at(0).isInactive);
}

TEST_F(RealtimeRooms, DelayedConnectionOfTheSameClientIsNoOther) {
  const auto current = Connect("7");
  Heard(*current);
  const auto delayed = Connect("7");
  const auto told = Heard(*current);
  ASSERT_EQ(told.size(), 1u);
  EXPECT_EQ(std::get<protocol::Goodbye>(told.front()).cause, DisconnectCause::ServerTimeout);  // it connects again
}

TEST_F(RealtimeRooms, EnteringARoomGivesUpThePlaceInAnother) {
  const auto friendly = Connect("8");
  Send(*friendly, protocol::CreateRoom{"first", {}, false, {}});
  const auto player = Connect("7");
  Send(*player, protocol::JoinRoom{"first", false, {}});
  Send(*player, protocol::LeaveRoom{true});
  ASSERT_EQ(PlayersIn("first"), 2u);
  Send(*player, protocol::CreateRoom{"second", {}, false, {}});
  EXPECT_EQ(PlayersIn("first"), 1u);
  EXPECT_EQ(PlayersIn("second"), 1u);
}

TEST_F(RealtimeRooms, InvalidRoomRequestClosesTheConnection) {
  struct Rules : RoomPlugin {};
  server.AddPlugin("rules", [](ServerRoom&) { return std::make_unique<Rules>(); });
  const RoomOptions usual{.plugins = {"rules"}};
  const Table heavy{{"text", std::string(5000, 'x')}};
  const std::pair<const char*, protocol::Request> wishes[] = {
      {"a name that is no UTF-8", protocol::CreateRoom{"\xff", usual, false, {}}},
      {"a long name", protocol::CreateRoom{std::string(65, 'x'), usual, false, {}}},
      {"no rules", protocol::CreateRoom{"room", {}, false, {}}},
      {"heavy properties",
       protocol::CreateRoom{"room", {.customRoomProperties = heavy, .plugins = {"rules"}}, false, {}}},
      {"a heavy player", protocol::JoinRoom{"usual", false, heavy}},
      {"heavy changes", protocol::SetProperties{false, heavy}}};
  const auto other = Connect("8");
  Send(*other, protocol::CreateRoom{"usual", usual, false, {}});
  for (const auto& [wish, request] : wishes) {
    const auto player = Connect("7");
    if (std::holds_alternative<protocol::SetProperties>(request)) Send(*player, protocol::JoinRoom{"usual", false, {}});
    Send(*player, request);
    EXPECT_EQ(player->State(), LinkState::Closed) << wish;
  }
  EXPECT_EQ(other->State(), LinkState::Open);
  EXPECT_TRUE(server.FindRoom("usual")->State().properties.empty());
}

TEST_F(RealtimeRooms, PlayersMeetInANamedRoomUntilItsBattleBegins) {
  static bool isBattleOn;
  struct Rules : RoomPlugin {
    bool KeepsPlaces() const override { return isBattleOn; }
    bool Leads(int32_t actorNr) const override { return actorNr == 2; }
  };
  isBattleOn = false;
  server.AddPlugin("rules", [](ServerRoom&) { return std::make_unique<Rules>(); });
  const auto member = Connect("7"), leader = Connect("8"), stranger = Connect("9");
  Send(*member, protocol::CreateRoom{"party", {.isOpen = false, .maxPlayers = 1, .plugins = {"rules"}}, false, {}});
  Send(*member, protocol::SetRoomAccess{.isOpen = false, .isVisible = true});
  Send(*stranger, protocol::JoinRandomRoom{});
  EXPECT_EQ(PlayersIn("party"), 1u) << "there is no battle yet";
  Send(*leader, protocol::JoinRoom{"party", false, {}});
  EXPECT_EQ(PlayersIn("party"), 2u);

  isBattleOn = true;
  Send(*stranger, protocol::JoinRandomRoom{});
  EXPECT_EQ(PlayersIn("party"), 3u);
  Send(*leader, protocol::SetRoomAccess{.isOpen = false});
  const auto late = Connect("10");
  Send(*late, protocol::JoinRoom{"party", false, {}});
  EXPECT_EQ(PlayersIn("party"), 3u);
}

TEST_F(RealtimeRooms, OnlyItsLeaderDecidesForOthersInARoom) {
  struct Rules : RoomPlugin {
    bool Leads(int32_t actorNr) const override { return actorNr == 2; }
  };
  server.AddPlugin("rules", [](ServerRoom&) { return std::make_unique<Rules>(); });
  const auto master = Connect("7"), leader = Connect("8");
  const auto wishes = [](int32_t other) {
    return std::vector<protocol::Request>{protocol::SetProperties{true, {{"stg", 1}}},
                                          protocol::RaiseEvent{static_cast<uint8_t>(EvCode::AutoModeInput), uint8_t{0}},
                                          protocol::SetRoomAccess{.isOpen = false}, protocol::RemovePlayer{other}};
  };
  Send(*master, protocol::CreateRoom{"party", {.plugins = {"rules"}}, false, {}});
  Send(*leader, protocol::JoinRoom{"party", false, {}});
  Heard(*leader);
  for (const auto& wish : wishes(2)) Send(*master, wish);
  EXPECT_TRUE(Heard(*leader).empty());
  for (const auto& wish : wishes(1)) Send(*leader, wish);
  EXPECT_FALSE(server.FindRoom("party")->State().isOpen);
  EXPECT_EQ(PlayersIn("party"), 1u);
  EXPECT_TRUE(server.FindRoom("party")->State().properties.empty());
}

// The leader may lose the connection after closing the room for a battle that can't begin.
TEST_F(RealtimeRooms, MemberReopensARoomWithoutABattle) {
  struct Rules : RoomPlugin {
    bool Leads(int32_t actorNr) const override { return actorNr == 1; }
  };
  server.AddPlugin("rules", [](ServerRoom&) { return std::make_unique<Rules>(); });
  const auto leader = Connect("7"), member = Connect("8");
  Send(*leader, protocol::CreateRoom{"party", {.plugins = {"rules"}}, false, {}});
  Send(*member, protocol::JoinRoom{"party", false, {}});
  Send(*leader, protocol::SetRoomAccess{.isOpen = false});
  Send(*leader, protocol::LeaveRoom{false});
  Send(*member, protocol::SetRoomAccess{.isOpen = true});
  Send(*leader, protocol::JoinRoom{"party", false, {}});
  EXPECT_EQ(PlayersIn("party"), 2u);
}

// Members couldn't begin a battle in a room that seems to have one.
TEST(RealtimeServer, PlayerCannotCreateAPartyRoomWithProperties) {
  RealtimeServer server(
      {.authenticate = [](const std::string& id) { return RealtimeServer::Login{id}; }, .pluginOfNamedRooms = "rules"});
  server.AddPlugin("rules", [](ServerRoom&) { return std::make_unique<RoomPlugin>(); });
  auto [own, servers] = support::LinkWithinProcess();
  server.Accept(std::move(servers));
  own->Send(protocol::Encode(protocol::Authenticate{"", "", "7"}));
  own->Send(protocol::Encode(protocol::CreateRoom{"party", {.customRoomProperties = {{"stg", 1}}}, false, {}}));
  server.Step(0);
  ASSERT_TRUE(server.FindRoom("party"));
  EXPECT_TRUE(server.FindRoom("party")->State().properties.empty());
}

TEST_F(RealtimeRooms, EmptyRoomClosesAfterAMinute) {
  const auto player = Connect("7");
  Send(*player, protocol::CreateRoom{"room", {.emptyRoomTtl = std::numeric_limits<int32_t>::max()}, false, {}});
  Send(*player, protocol::LeaveRoom{false});
  now = 60'000;
  Send(*player, protocol::Ping{});
  EXPECT_FALSE(server.FindRoom("room"));
}

}  // namespace
}  // namespace realtime
