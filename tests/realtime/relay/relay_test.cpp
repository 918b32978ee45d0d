#include <gmock/gmock.h>

#include <future>

#include "engine/errors.h"
#include "engine/log.h"
#include "proto/social.pb.h"
#include "realtime/relay/network_manager.h"
#include "support/real_time.h"
#include "support/record.h"
#include "support/web_socket_peer.h"

namespace realtime {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::string ReplyTo(const std::string& request, OpCode code, const std::string& record = {}) {
  return '\x01' + request.substr(0, 4) + static_cast<char>(code) + record;
}
std::string Push(OpCode code, const google::protobuf::Message& record) {
  return std::string(5, '\0') + static_cast<char>(code) + record.SerializeAsString();
}

// Reads the next request; empty if the client has disconnected.
std::string Next(support::WebSocketLine& line) { return line.Read().value_or(""); }

class RelayTest : public testing::Test {
 protected:
  void Connect(std::function<void(support::WebSocketLine&)> script) {
    server = std::make_unique<support::WebSocketPeer>(std::move(script));
    manager = std::make_unique<NetworkManager>(server->Url());
    Wait(manager->ConnectAsync());
    ASSERT_EQ(manager->State(), ConnectionState::Open);
  }
  template <class T>
  T Wait(engine::Task<T> task) {
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return task.IsDone(); }));
    return task.Get();
  }

  engine::LogCapture log;
  engine::FrameLoop loop;
  std::unique_ptr<support::WebSocketPeer> server;
  std::unique_ptr<NetworkManager> manager;
};

// Answers every request with an empty reply.
void Agree(support::WebSocketLine& line) {
  while (const auto request = line.Read()) line.Send(ReplyTo(*request, OpCode::Empty));
}

TEST_F(RelayTest, MatchesRepliesToRequests) {
  std::string first;
  Connect([&](support::WebSocketLine& line) {
    first = Next(line);
    const auto second = Next(line);
    line.SendText("nobody reads this");
    line.Send(ReplyTo(second, OpCode::StatNumSub,
                      Record<zuzoderaz::StatNumSub>("nums { key: 'world' value: 7 }").SerializeAsString()));
    line.Send(ReplyTo(first, OpCode::Error, Record<zuzoderaz::Error>("code: 10401 msg: 'no'").SerializeAsString()));
    line.Read();
  });
  const auto authentication = manager->AuthenticateAsync("abc");
  const auto counts = manager->StatNumSubAsync({"world"});
  EXPECT_EQ(Wait(counts).result->nums().at("world"), 7);
  EXPECT_EQ(Wait(authentication).error->code(), static_cast<int32_t>(ErrorCode::Auth));
  EXPECT_EQ(first, std::string("\x01\0\0\0\x02"
                               "abc",
                               8));
}

TEST_F(RelayTest, RequestsCompleteDespiteInvalidReplies) {
  Connect([](support::WebSocketLine& line) {
    const auto badge = Record<zuzoderaz::ChatBadge>("channel: 'x'").SerializeAsString();
    line.Send(ReplyTo(Next(line), OpCode::ChatBadge, badge));  // a reply of another type
    line.Send(ReplyTo(Next(line), OpCode::Empty, "\xFF"));     // an invalid record
    line.Send(ReplyTo(Next(line), OpCode::Error));             // an error without a text
    line.Read();                                               // closes the connection without a reply
  });
  for (int i = 0; i < 4; ++i) EXPECT_TRUE(Wait(manager->AuthenticateAsync("abc")).HasError()) << i;
  EXPECT_EQ(manager->State(), ConnectionState::Close);
  EXPECT_EQ(Wait(manager->AuthenticateAsync("abc")).error->msg(), "uncompleted");

  Wait(manager->ConnectAsync());
  const auto pending = manager->AuthenticateAsync("abc");
  manager.reset();
  EXPECT_TRUE(pending.Get().HasError());
}

TEST_F(RelayTest, ResumesSubscriptionsAfterALostConnection) {
  Connect([this](support::WebSocketLine& line) {
    if (server->Connections() > 1) return Agree(line);
    for (int requests = 2; requests > 0; --requests) line.Send(ReplyTo(Next(line), OpCode::Empty));
    line.Read();
  });
  auto& chat = manager->Chat();
  Wait(chat.SubscribeAsync({"world", "guild"}));
  Wait(chat.SubscribeBageAsync(123));
  EXPECT_THAT(chat.Subscribed(), ElementsAre("_badge_123", "guild", "world"));

  // The server closes the connection instead of answering, so the client stays subscribed to "world".
  EXPECT_TRUE(Wait(chat.UnsubscribeAsync({"world"})).HasError());
  EXPECT_THAT(chat.Subscribed(), IsEmpty());
  Wait(manager->ConnectAsync());
  EXPECT_FALSE(Wait(chat.ResumeAsync()).HasError());
  EXPECT_THAT(chat.Subscribed(), ElementsAre("_badge_123", "guild", "world"));

  Wait(manager->CloseAsync());
  Wait(manager->ConnectAsync());
  Wait(chat.ResumeAsync());
  EXPECT_THAT(chat.Subscribed(), IsEmpty());
}

TEST_F(RelayTest, RepeatedAttemptsDontFillTheLog) {
  Connect(Agree);
  server.reset();
  EXPECT_TRUE(support::StepInRealTime(loop, [this] { return manager->State() == ConnectionState::Close; }));
  Wait(manager->ConnectAsync());
  const size_t entries = log.Entries().size();
  for (int attempt = 0; attempt < 3; ++attempt) Wait(manager->ConnectAsync());
  EXPECT_EQ(log.Entries().size(), entries);
}

TEST_F(RelayTest, ClosesAConnectionThatAnswersNoPing) {
  std::promise<void> wakesUp;
  Connect([&](support::WebSocketLine& line) {
    wakesUp.get_future().wait();
    while (line.Read()) continue;
  });
  const auto pending = manager->AuthenticateAsync("abc");
  loop.Step(30);
  loop.Step(10);
  wakesUp.set_value();  // too late for the ping
  EXPECT_TRUE(Wait(pending).HasError());
  EXPECT_EQ(manager->State(), ConnectionState::Close);
}

TEST_F(RelayTest, ObserversReceivePostsAndBadges) {
  Connect([](support::WebSocketLine& line) {
    line.Read();
    line.Send(Push(OpCode::ChatRecieve, Record<proto::ChatPost>("message { message: 'hello' }")));
    line.Send(Push(OpCode::ChatBadge, Record<zuzoderaz::ChatBadge>("channel: 'guild'")));
    line.Send(Push(OpCode::RelayRecieve, Record<zuzoderaz::RelayBody>("code: 5")));
    line.Read();
  });
  std::vector<std::string> heard;
  rx::CompositeDisposable subscriptions;
  subscriptions << manager->Chat().ObservePosts().Subscribe([&](const auto& post) {
    heard.push_back(post->message().message());
  }) << manager->Chat().ObserveBadges().Subscribe([&](const auto& badge) { heard.push_back(badge->channel()); })
                << manager->Relay().ObserveMessages().Subscribe(
                       [&](const auto& body) { heard.push_back(std::to_string(body->code())); });
  manager->Chat().PublishAsync({"world"}, Record<zuzoderaz::ChatBody>("message: 'hello'")).Forget();
  support::StepInRealTime(loop, [&] { return heard.size() == 3; });
  EXPECT_THAT(heard, ElementsAre("hello", "guild", "5"));
}

TEST_F(RelayTest, BlankChannelsAndTextsThrow) {
  Connect(&Agree);
  EXPECT_THROW((void)manager->AuthenticateAsync(" "), engine::ArgumentError);
  EXPECT_THROW((void)manager->Chat().SubscribeAsync({}), engine::ArgumentError);
  EXPECT_THROW((void)manager->Chat().SubscribeAsync({"world", ""}), engine::ArgumentError);
  EXPECT_THROW((void)manager->Chat().PublishAsync({"world"}, Record<zuzoderaz::ChatBody>("message: '  '")),
               engine::ArgumentError);
}

}  // namespace
}  // namespace realtime
