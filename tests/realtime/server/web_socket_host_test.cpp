#include "realtime/server/web_socket_host.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <thread>

#include "realtime/server/realtime_server.h"
#include "realtime/service/realtime_client.h"
#include "realtime/service/web_socket_link.h"
#include "support/no_free_files.h"
#include "support/real_time.h"

namespace realtime {

TEST(WebSocketHost, ClientEntersAndLeavesARoom) {
  engine::FrameLoop loop;
  WebSocketHost host(0);
  RealtimeServer server({.authenticate = [](const std::string& name) { return RealtimeServer::Login{name}; }});
  const auto serve = loop.Every(engine::Phase::EndOfFrame, [&] {
    while (auto link = host.Accept()) server.Accept(std::move(link));
    server.Step(static_cast<int64_t>(loop.Time().unscaled * 1000));
  });

  RealtimeClient::Settings settings;
  settings.masterServer = [] { return "127.0.0.1"; };
  settings.openLink = [&](ServiceAddress address) {
    address.port = host.Port();
    return LinkOverWebSocket(address);
  };
  RealtimeClient client(settings);
  client.SetCredential("player");
  client.ConnectToMaster();
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return client.IsConnectedAndReady(); }));
  client.CreateRoom("room", {}, false);
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return client.InRoom(); }));

  client.Disconnect();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return server.PlayerCount() == 0; }));
  EXPECT_TRUE(server.FindRoom("room")->State().players[0].isInactive);
  serve.Dispose();
}

TEST(WebSocketHost, AcceptsClientsAfterRunningOutOfFiles) {
  engine::FrameLoop loop;
  WebSocketHost host(0);
  support::ConnectWithoutFreeFiles(host.Port());
  const auto link = LinkOverWebSocket({.host = host.Address()});
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return link->State() == LinkState::Open; }));
}

// The links of a host, from both ends.
struct HostedLinks : testing::Test {
  std::unique_ptr<Link> Connect() {
    auto link = LinkOverWebSocket({.host = host.Address()});
    link->Send("hello");
    return link;
  }
  std::unique_ptr<Link> Accept() {
    std::unique_ptr<Link> link;
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return link || (link = host.Accept()); }));
    return link;
  }

  engine::FrameLoop loop;
  WebSocketHost host{0, std::chrono::milliseconds(500)};
};

TEST_F(HostedLinks, ServerAnswersALongBurstInSeveralSteps) {
  constexpr size_t kBurst = 1000;
  const auto client = Connect(), served = Accept();
  served->Keep();
  for (size_t i = 1; i < kBurst; ++i) client->Send(std::to_string(i));
  size_t answered = 0, mostInStep = 0;
  EXPECT_TRUE(support::StepInRealTime(loop, [&] {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    size_t inStep = 0;
    while (served->Receive()) ++inStep;
    mostInStep = std::max(mostInStep, inStep);
    return (answered += inStep) == kBurst;
  }));
  EXPECT_LE(mostInStep, 20u);
}

TEST_F(HostedLinks, ClientsMustLogIn) {
  const auto player = Connect(), playersLink = Accept(), stranger = Connect(), strangersLink = Accept();
  playersLink->Keep();
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return stranger->State() == LinkState::Closed; }));
  EXPECT_EQ(player->State(), LinkState::Open);
}

TEST(WebSocketHost, StrangersDontTakeThePlayersPlaces) {
  engine::FrameLoop loop;
  WebSocketHost host(0);
  const ServiceAddress address{.host = host.Address()};
  std::vector<std::unique_ptr<Link>> strangers, served;
  const auto accept = [&] {
    while (auto link = host.Accept()) served.push_back(std::move(link));
    return served.size();
  };
  for (size_t i = 1; i <= 200; ++i) {
    strangers.push_back(LinkOverWebSocket(address));
    strangers.back()->Send("hello");
    std::optional<std::string> heard;
    ASSERT_TRUE(
        support::StepInRealTime(loop, [&] { return accept() == i && (heard || (heard = served.back()->Receive())); }));
  }
  const auto player = LinkOverWebSocket(address);
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return accept() == 201; }));
}

TEST(WebSocketLink, EncryptsConnectionsToOtherMachines) {
  const std::pair<const char*, const char*> cases[] = {{"battle.example.org", "wss://battle.example.org:5055"},
                                                       {"battle.example.org:443", "wss://battle.example.org:443"},
                                                       {"ws://battle.example.org", "ws://battle.example.org:5055"},
                                                       {"wss://localhost:8443", "wss://localhost:8443"},
                                                       {"https://127.0.0.1", "wss://127.0.0.1:5055"},
                                                       {"localhost:8080", "ws://localhost:8080"},
                                                       {"127.0.0.1", "ws://127.0.0.1:5055"},
                                                       {"[::1]", "ws://[::1]:5055"},
                                                       {"wss://[fd00::1]:8443", "wss://[fd00::1]:8443"},
                                                       {"battle.example.org/", "wss://battle.example.org:5055/"},
                                                       {"ws://localhost/rooms", "ws://localhost:5055/rooms"}};
  for (const auto& [host, url] : cases) EXPECT_EQ(WebSocketUrl({host, 5055}), url);
}

TEST(WebSocketHost, AddressWithoutAServiceIsALostConnection) {
  engine::FrameLoop loop;
  RealtimeClient::Settings settings;
  settings.masterServer = [] { return "127.0.0.1"; };
  settings.openLink = [](ServiceAddress address) {
    address.port = 1;
    return LinkOverWebSocket(address);
  };
  RealtimeClient client(settings);
  DisconnectCause cause{};
  const auto lost = client.connectionEvent.disconnected.Subscribe([&](DisconnectCause why) { cause = why; });
  client.SetCredential("player");
  client.ConnectToMaster();
  support::StepInRealTime(loop, [&] { return cause != DisconnectCause::None; });
  EXPECT_EQ(cause, DisconnectCause::ConnectionLost);
  lost.Dispose();
}

}  // namespace realtime
