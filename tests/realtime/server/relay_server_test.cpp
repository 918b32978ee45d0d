#include "realtime/server/relay_server.h"

#include <gmock/gmock.h>

#include "engine/text/format.h"
#include "proto/social.pb.h"
#include "realtime/relay/network_manager.h"
#include "realtime/server/web_socket_host.h"
#include "support/real_time.h"
#include "support/record.h"

namespace realtime {

TEST(RelayServer, PassesPostsToWhoSubscribedAndKnowsWhoPosts) {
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
  const auto url = engine::Format("ws://127.0.0.1:{0}/", host.Port());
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

}  // namespace realtime
