#include "realtime/server/relay_server.h"

#include <gmock/gmock.h>

#include "proto/social.pb.h"
#include "realtime/events/message_protocol.h"
#include "realtime/relay/frames.h"
#include "realtime/relay/network_manager.h"
#include "realtime/server/web_socket_host.h"
#include "schema/record.h"
#include "support/link_within_process.h"
#include "support/real_time.h"
#include "support/record.h"

namespace realtime {

TEST(RelayServer, ForwardsPostsWithTheirSender) {
  engine::FrameLoop loop;
  WebSocketHost host(0);
  RelayServer server(
      {.findPlayer = [](const std::string& token) { return token == "seven"   ? 7
                                                           : token == "eight" ? 8
                                                                              : 0; },
       .describe = [](uint64_t) { return Record<proto::ChatUser>("nickname: 'Seven'"); },
       .now = [] { return 255; }});
  const auto serve = loop.Every(engine::Phase::EndOfFrame, [&] {
    while (auto link = host.Accept()) server.Accept(std::move(link));
    server.Step();
  });
  const auto wait = [&](const auto& task) {
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return task.IsDone(); }));
    return task.Get();
  };
  const auto url = "ws://" + host.Address() + "/";
  NetworkManager speaker(url), listener(url);
  for (auto* client : {&speaker, &listener}) {
    const auto connected = client->ConnectAsync();
    support::StepInRealTime(loop, [&] { return connected.IsDone(); });
  }
  EXPECT_EQ(wait(speaker.Chat().SubscribeAsync({"world_1"})).error->code(), static_cast<int32_t>(ErrorCode::Auth));
  EXPECT_FALSE(wait(speaker.AuthenticateAsync("seven")).HasError());
  EXPECT_FALSE(wait(listener.AuthenticateAsync("eight")).HasError());
  EXPECT_FALSE(wait(listener.Chat().SubscribeAsync({"world_1"})).HasError());
  EXPECT_EQ(wait(speaker.StatNumSubAsync({"world_1", "world_2"})).result->nums().at("world_1"), 1);

  std::vector<std::string> heard;
  const auto listening =
      listener.Chat().ObservePosts().Subscribe([&](const auto& post) { heard.push_back(post->ShortDebugString()); });
  wait(speaker.Chat().PublishAsync({"world_1", "world_2"}, Record<zuzoderaz::ChatBody>("uid: 99 message: 'hello'")));
  support::StepInRealTime(loop, [&] { return !heard.empty(); });
  EXPECT_THAT(
      heard,
      testing::ElementsAre(
          R"(message { id: 1 channel: "world_1" uid: 7 message: "hello" posted_at: "ff" } user { nickname: "Seven" })"));
  listening.Dispose();
  serve.Dispose();
}

struct RelayRoom : testing::Test {
  std::unique_ptr<Link> Enter(const std::string& token, const std::string& channel) {
    auto [own, servers] = support::LinkWithinProcess();
    server.Accept(std::move(servers));
    own->Send(Serialize(RequestHead{1, OpCode::Auth}) + token);
    zuzoderaz::Channel record;
    record.add_channels(channel);
    own->Send(Serialize(RequestHead{2, OpCode::Subscribe}) + schema::Encode(record));
    server.Step();
    while (own->Receive()) {
    }
    return std::move(own);
  }
  void Say(Link& link, const std::string& text, uint32_t type = 1) {
    zuzoderaz::ChatPublish publication;
    publication.add_channels("grp_1");
    publication.mutable_body()->set_message(text);
    publication.mutable_body()->set_type(type);
    link.Send(Serialize(RequestHead{3, OpCode::ChatPublish}) + schema::Encode(publication));
    server.Step();
  }
  static std::vector<OpCode> Heard(Link& link) {
    std::vector<OpCode> codes;
    while (const auto frame = link.Receive()) codes.push_back(Deserialize<FrameHead>(*frame).code);
    return codes;
  }

  std::set<uint64_t> members = {1, 2};  // a player's id is the length of its token
  RelayServer server{{.findPlayer = [](const std::string& token) { return token.size(); },
                      .describe = [](uint64_t) { return proto::ChatUser(); },
                      .now = [] { return 1; },
                      .admits = [this](uint64_t playerId, auto&) { return members.contains(playerId); }}};
};

TEST_F(RelayRoom, RemovedMembersReceiveNoPosts) {
  const auto first = Enter("a", "grp_1"), second = Enter("bb", "grp_1");
  Say(*first, "hello");
  EXPECT_THAT(Heard(*second), testing::ElementsAre(OpCode::ChatRecieve));
  members.erase(2);
  Say(*first, "She has gone.");
  EXPECT_THAT(Heard(*second), testing::ElementsAre());
  server.CloseToOthers("grp_1");
  server.CloseToOthers("grp_1");
  EXPECT_THAT(Heard(*second), testing::ElementsAre(OpCode::Error));
}

TEST_F(RelayRoom, OverlongPostClosesTheConnection) {
  const auto first = Enter("a", "grp_1"), second = Enter("bb", "grp_1");
  Say(*first, std::string(1'000'000, 'x'));
  EXPECT_EQ(first->State(), LinkState::Closed);
  const auto tower = Enter("a", "grp_1");
  Say(*tower, std::string(kLongestPost - 1, '\n'));
  EXPECT_EQ(tower->State(), LinkState::Closed);
  EXPECT_THAT(Heard(*second), testing::ElementsAre());
  Say(*second, std::string(kLongestPost, 'x'));
  EXPECT_THAT(Heard(*second), testing::ElementsAre(OpCode::ChatRecieve, OpCode::Empty));
}

TEST_F(RelayRoom, PlayersCantPostAsTheService) {
  const auto listener = Enter("bb", "grp_1");
  for (const uint32_t type : {3u, 4u, 5u}) {
    const auto speaker = Enter("a", "grp_1");
    Say(*speaker, "The war is over.", type);
    EXPECT_EQ(speaker->State(), LinkState::Closed) << type;
  }
  EXPECT_THAT(Heard(*listener), testing::ElementsAre());
}

TEST_F(RelayRoom, OverlongMessageClosesTheConnection) {
  const auto first = Enter("a", "grp_1"), second = Enter("bb", "grp_1"), stranger = Enter("ccc", "grp_1");
  const auto relay = [this](Link& link, size_t length) {
    zuzoderaz::RelayPublish publication;
    publication.add_channels("grp_1");
    publication.mutable_body()->set_content(std::string(length, 'x'));
    link.Send(Serialize(RequestHead{3, OpCode::RelayPublish}) + schema::Encode(publication));
    server.Step();
  };
  relay(*stranger, 1);
  EXPECT_THAT(Heard(*stranger), testing::ElementsAre(OpCode::Error));
  relay(*first, 1'000'000);
  EXPECT_EQ(first->State(), LinkState::Closed);
  EXPECT_THAT(Heard(*second), testing::ElementsAre());
  relay(*second, kLongestAttachment);
  EXPECT_THAT(Heard(*second), testing::ElementsAre(OpCode::RelayRecieve, OpCode::Empty));
}

TEST_F(RelayRoom, PostToManyChannelsClosesTheConnection) {
  const auto first = Enter("a", "grp_1"), second = Enter("bb", "grp_1");
  zuzoderaz::ChatPublish publication;
  for (int i = 0; i < 1000; ++i) publication.add_channels("grp_1");
  first->Send(Serialize(RequestHead{3, OpCode::ChatPublish}) + schema::Encode(publication));
  server.Step();
  EXPECT_EQ(first->State(), LinkState::Closed);
  EXPECT_THAT(Heard(*second), testing::ElementsAre());
}

}  // namespace realtime
