/*
 * Runs Notify against small gRPC services on this machine that end, hold or refuse streams as a
 * test needs. The handlers run on gRPC's threads and share atomics with the test, while the client
 * advances as the test steps the frame loop. Two clocks are involved: handlers and the network
 * take real time, and the steps add simulated seconds, so a minute of silence costs a test almost
 * nothing.
 */
#include "realtime/grpc/notify.h"

#include <gmock/gmock.h>

#include <atomic>
#include <thread>

#include "engine/log.h"
#include "loopback/grpc_host.h"
#include "streaming/notify.grpc.pb.h"
#include "support/real_time.h"

namespace realtime {
namespace {

// Sends each connection a ticker with its user, its token and its number, once `mayTell` allows that number. The first
// connection is then closed.
class NewsServer : public LumoNotify::LumoNotify::Service {
 public:
  // With mayTell at 1 the first connection gets its ticker at once, and the second waits until the
  // test raises it to 2.
  std::atomic<int> connections = 0, mayTell = 1;

  grpc::Status Notify(grpc::ServerContext* context, const LumoNotify::NotifyRequest* request,
                      grpc::ServerWriter<LumoNotify::NotifyEvent>* line) override {
    const int number = ++connections;
    // The check for cancellation lets a handler return once its client is gone, when the condition
    // may hold for good.
    const auto waitWhile = [context](const auto& condition) {
      while (condition() && !context->IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    };
    waitWhile([&] { return number > mayTell; });
    LumoNotify::NotifyEvent event;
    event.set_ticker(request->userid() + " " + request->registrationtoken() + " " + std::to_string(number));
    line->Write(event);
    // The first stream passes straight on to its end, while later ones stay open until they are
    // cancelled.
    waitWhile([&] { return number > 1; });
    return grpc::Status::CANCELLED;
  }
};

TEST(Notify, ReconnectsAfterALostConnection) {
  const engine::LogCapture log;
  engine::FrameLoop loop;
  NewsServer server;
  const loopback::GrpcHost peer{&server};
  Notify notify(peer.Address());
  std::vector<std::string> told;
  const auto listening =
      notify.NotifyAsObservable().Subscribe([&](const Notify::Event& event) { told.push_back(event->ticker()); });

  // Disabling mutes the notices but doesn't stop the connection: the client still loses the first
  // stream and opens a second. The ticker of the first is dropped and isn't told later.
  notify.SetDisabled(true);
  // The function is asked for a token for each connection, so the second one sends token2.
  notify.StartEvent(7, [tokens = 0]() mutable { return "token" + std::to_string(++tokens); });
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return server.connections == 2; }));
  // Notices must be enabled before the server may send the second ticker, or that one could be
  // dropped as well.
  notify.SetDisabled(false);
  server.mayTell = 2;
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return !told.empty(); }));
  EXPECT_THAT(told, testing::ElementsAre("7 token2 2"));
}

// The service repeats the notices of earlier streams, as they may not have arrived. Then it sends new ones.
TEST(Notify, TellsRepeatedNoticesOnce) {
  struct : LumoNotify::LumoNotify::Service {
    std::atomic<int> connections = 0;
    grpc::Status Notify(grpc::ServerContext* context, const LumoNotify::NotifyRequest*,
                        grpc::ServerWriter<LumoNotify::NotifyEvent>* line) override {
      const bool isLast = ++connections == 3;
      LumoNotify::NotifyEvent event;
      // The first stream tells two gifts and the second adds nothing. Of the three gifts in the
      // last stream only the third is new. Repeats are therefore matched by number and not just by
      // text, as equal notices within one stream are separate ones.
      const std::vector<std::string> repeated = {"gift", "gift"}, all = {"gift", "gift", "gift", "news"};
      for (const std::string& text : isLast ? all : repeated) {
        event.set_ticker(text);
        line->Write(event);
      }
      while (isLast && !context->IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      return grpc::Status::CANCELLED;
    }
  } server;
  const engine::LogCapture log;
  engine::FrameLoop loop;
  const loopback::GrpcHost peer{&server};
  Notify notify(peer.Address());
  std::vector<std::string> told;
  const auto listening =
      notify.NotifyAsObservable().Subscribe([&](const Notify::Event& event) { told.push_back(event->ticker()); });
  notify.StartEvent(7, [] { return ""; });
  // "news" is sent last, so once it arrives the gifts before it have been dealt with.
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return !told.empty() && told.back() == "news"; }));
  EXPECT_THAT(told, testing::ElementsAre("gift", "gift", "gift", "news"));
}

// Some services repeat nothing. A later notice with the same words is another one, such as a second invitation.
TEST(Notify, TellsALaterNoticeWithTheSameWords) {
  struct : LumoNotify::LumoNotify::Service {
    std::atomic<int> connections = 0;
    std::atomic<bool> isLater = false;
    grpc::Status Notify(grpc::ServerContext* context, const LumoNotify::NotifyRequest*,
                        grpc::ServerWriter<LumoNotify::NotifyEvent>* line) override {
      // The first stream sends its invitation and ends. The second holds back the same words until
      // isLater is set, then stays open so that no third one follows.
      const bool isFirst = ++connections == 1;
      while (!isFirst && !isLater && !context->IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      LumoNotify::NotifyEvent event;
      event.set_ticker("invitation");
      line->Write(event);
      while (!isFirst && !context->IsCancelled()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
      return grpc::Status::CANCELLED;
    }
  } server;
  const engine::LogCapture log;
  engine::FrameLoop loop;
  const loopback::GrpcHost peer{&server};
  Notify notify(peer.Address());
  int told = 0;
  const auto subscription = notify.NotifyAsObservable().Subscribe([&told](const Notify::Event&) { ++told; });
  notify.StartEvent(7, [] { return ""; });
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return server.connections == 2; }));
  // Thirty simulated seconds pass between the opening of the second stream and its notice, which
  // sets it apart from a repeat sent right after connecting.
  loop.Step(30);
  server.isLater = true;
  EXPECT_TRUE(support::StepInRealTime(loop, [&told] { return told == 2; }));
}

// A proxy ends streams that are silent for a minute, with any code, but keeps the connection.
TEST(Notify, ReopensALongStreamAtOnce) {
  struct : LumoNotify::LumoNotify::Service {
    std::atomic<int> connections = 0;
    std::atomic<bool> isSilentForLong = false;
    grpc::Status Notify(grpc::ServerContext* context, const LumoNotify::NotifyRequest*,
                        grpc::ServerWriter<LumoNotify::NotifyEvent>*) override {
      // Only the first stream ends on demand. The next one stays open, so the count stops at 2.
      const bool isFirst = ++connections == 1;
      while (!context->IsCancelled() && !(isFirst && isSilentForLong))
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
      return {grpc::StatusCode::INTERNAL, ""};
    }
  } server;
  const engine::LogCapture log;
  engine::FrameLoop loop;
  const loopback::GrpcHost peer{&server};
  Notify notify(peer.Address());
  notify.StartEvent(7, [] { return ""; });
  ASSERT_TRUE(support::StepInRealTime(loop, [&] { return server.connections == 1; }));
  // The minute has to pass while the stream is open and before it ends, so that it ends as a long
  // one.
  loop.Step(60);
  server.isSilentForLong = true;
  for (int frames = 0; frames < 5000 && server.connections == 1; ++frames) {
    // No simulated time passes here, so a reconnection that waited for even a moment of it would
    // not come. The sleep gives the network real time.
    loop.Step(0);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  EXPECT_EQ(server.connections, 2);
}

// The client reconnects a second after each refusal, and not at all once another client of the player is connected.
TEST(Notify, WaitsBeforeItReconnectsAfterARefusal) {
  struct : LumoNotify::LumoNotify::Service {
    std::atomic<int> connections = 0;
    std::atomic<grpc::StatusCode> refusal;
    grpc::Status Notify(grpc::ServerContext*, const LumoNotify::NotifyRequest*,
                        grpc::ServerWriter<LumoNotify::NotifyEvent>*) override {
      ++connections;
      return {refusal, ""};
    }
  } server;
  const engine::LogCapture log;
  // The number is how many connections are expected within the time below: 2 means one retry, 1
  // means none.
  const std::pair<grpc::StatusCode, int> cases[] = {{grpc::StatusCode::CANCELLED, 2},
                                                    {grpc::StatusCode::UNAUTHENTICATED, 2},
                                                    {grpc::StatusCode::UNAVAILABLE, 2},
                                                    {grpc::StatusCode::OK, 1},
                                                    {grpc::StatusCode::ABORTED, 1}};
  for (const auto& [refusal, connections] : cases) {
    server.connections = 0;
    server.refusal = refusal;
    // A new loop, host and client for each case keep a pending retry from reaching the next one.
    engine::FrameLoop loop;
    const loopback::GrpcHost peer{&server};
    Notify notify(peer.Address());
    notify.StartEvent(7, [] { return ""; });
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return server.connections == 1; }));
    // 150 steps of 0.01 make 1.5 simulated seconds: enough for the retry after one second, too few
    // for another after two.
    for (int frames = 0; frames < 150; ++frames) {
      loop.Step(0.01);
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    EXPECT_EQ(server.connections, connections) << refusal;
  }
}

// The service closes connections without a call after a while.
TEST(Notify, StopsForGoodOnceAnotherClientListens) {
  struct : LumoNotify::LumoNotify::Service {
    std::atomic<int> connections = 0;
    grpc::Status Notify(grpc::ServerContext*, const LumoNotify::NotifyRequest*,
                        grpc::ServerWriter<LumoNotify::NotifyEvent>*) override {
      ++connections;
      return {grpc::StatusCode::ABORTED, ""};
    }
  } server;
  engine::FrameLoop loop;
  // The host closes a connection that has had no call for 100 milliseconds.
  const loopback::GrpcHost peer({&server}, std::chrono::milliseconds(100));
  Notify notify(peer.Address());
  int timesTold = 0;
  const rx::Disposable told = notify.ObserveTakenOver().Subscribe([&](rx::Unit) { ++timesTold; });
  notify.StartEvent(7, [] { return ""; });
  EXPECT_TRUE(support::StepInRealTime(loop, [&] { return timesTold == 1; }));
  // The 300 frames cover three simulated seconds and at least 600 real milliseconds. That outlasts
  // both the retry delay and the host's idle limit, so neither may bring the client back.
  for (int frames = 0; frames < 300; ++frames) {
    loop.Step(0.01);
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
  }
  EXPECT_EQ(server.connections, 1);
}

}  // namespace
}  // namespace realtime
