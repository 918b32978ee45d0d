// Tests how requests are sent, queued, repeated and cancelled.

#include "app/clock/app_date_time.h"
#include "engine/task/waits.h"
#include "net/api_test.h"
#include "net/call.h"
#include "net/data_versions.h"
#include "net/network_events.h"

namespace net {
namespace {

using loopback::HttpCall;
using pcommon::Nocontent;
using testing::ElementsAre;

// Sends calls to a local server and checks what arrives there, in which order and how often. A
// call does nothing until it's subscribed to or awaited; then it waits in a queue for its turn,
// unless it's marked as parallel. The fixture collects the number in each reply and the text of
// each failure, so the tests can tell from two lists which requests got through. Disposing of a
// subscription or resetting the client takes requests back, whether they're waiting or under way.
Call<Nocontent> Ask(const std::string& path, RequestOption option = RequestOption::Std) {
  return Post(path).With(option);
}

// The replies contain different numbers, to tell them apart.
struct RequestTest : ApiTest {
  // Forget lets the request go on without its handle, whereas Dispose would cancel it.
  void Hear(const Call<Nocontent>& call) {
    call.Subscribe([this](const auto& reply) { heard.push_back(reply->ts()); },
                   [this](std::exception_ptr problem) { failures.push_back(engine::Describe(problem)); })
        .Forget();
  }
  std::vector<std::string> Paths() const {
    std::vector<std::string> paths;
    for (const auto& call : server.Calls()) paths.push_back(call.path);
    return paths;
  }

  const engine::TextsInTest texts;
  std::vector<int64_t> heard;
  std::vector<std::string> failures;
};

TEST_F(RequestTest, SendsFieldsAndCurrentHeaders) {
  server.On("/get", Replies(Nocontent()));
  server.On("/post", Replies(Nocontent()));
  server.On("/record", Replies(Nocontent()));

  // Covers the conversions: a space and & are escaped, true becomes 1, and AddEach repeats the
  // name for each value, equal ones included.
  const ApiParameter fields =
      ApiParameter{{"name", "a b&c"}, {"on", true}}.AddEach("id", std::vector{7, 7}).Add("r", 0.5);
  const Call<Nocontent> get = Get("/get", fields), bare = Get("/get");
  const Call<Nocontent> post = Post("/post", fields);
  const Call<Nocontent> record = PostRecord("/record", Record<Nocontent>("ts: 5"));
  // Set after the calls were built but before they're sent. All four carry "late", so headers are
  // read at the time of sending.
  ProtoHttpConfig::SetSessionId("late");
  for (const auto& call : {get, bare, post, record}) Hear(call);
  ASSERT_TRUE(StepUntil([&] { return heard.size() == 4; }));

  const auto calls = server.Calls();
  const std::string sent = "name=a%20b%26c&on=1&id=7&id=7&r=0.5";
  EXPECT_EQ(calls[0].method + calls[0].query, "GET" + sent);
  EXPECT_EQ(calls[1].method + calls[1].query, "GET");
  EXPECT_EQ(calls[2].method + calls[2].body, "POST" + sent);
  EXPECT_EQ(calls[3].method + calls[3].body, "POST" + schema::Encode(Record<Nocontent>("ts: 5")));
  for (const auto& call : calls) EXPECT_EQ(call.headers.at("X-Kelpa-App-Session"), "late");
}

TEST_F(RequestTest, RequestsAreQueuedUnlessParallel) {
  // Atomic, because the server's handler and the test use them from different threads.
  std::atomic<bool> isBusy = false, mayGoOn = false;
  server.On("/queued", [&](const HttpCall& call) {
    // exchange returns the former value, so true means that a second queued request arrived while
    // the first was still being answered.
    EXPECT_FALSE(isBusy.exchange(true));
    while (call.number == 1 && !mayGoOn) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    isBusy = false;
    return Replies(Record<Nocontent>("ts: " + std::to_string(call.number)));
  });
  server.On("/beside", Replies(Record<Nocontent>("ts: 10")));

  Hear(Ask("/queued"));
  // Disposed of while it waits behind the first request, so it's never sent: the server counts
  // three calls, not four.
  const auto dropped = Ask("/never").Subscribe([](const auto&) { FAIL(); });
  Hear(Ask("/queued"));
  Hear(Post("/beside").Parallel());
  dropped.Dispose();
  // The first queued request is still held up here, so the one reply can only be the parallel one,
  // 10.
  ASSERT_TRUE(StepUntil([&] { return heard.size() == 1; }));
  mayGoOn = true;
  ASSERT_TRUE(StepUntil([&] { return heard.size() == 3; }));
  EXPECT_THAT(heard, ElementsAre(10, 1, 2));
  EXPECT_THAT(server.Calls(), testing::SizeIs(3));
}

TEST_F(RequestTest, HandlerDecidesWhetherToRepeat) {
  // Call 1 belongs to the first request, which isn't repeated. Calls 2 and 3 belong to the second:
  // its handler answers the refusal with true, and the repetition gets the reply.
  server.On("/shop", [](const HttpCall& call) {
    return call.number < 3 ? Refuses("level: 3 code: 7") : Replies(Record<Nocontent>("ts: 1"));
  });
  std::vector<int> masks;
  // The observer hears the current value at once, hence the leading 0. Each of the three calls
  // then adds 1 and 0: input is blocked during a call, but free while a handler decides.
  subscriptions << app::SharedInteractableMask::Instance().ObserveMask().Subscribe(
      [&](app::InteractableMask mask) { masks.push_back(static_cast<int>(mask) >> 20); });
  std::vector<int64_t> codes;
  Hear(Ask("/shop"));
  Hear(Post("/shop").HandledBy([&](ProtoRequestException refusal) {
    codes.push_back(refusal.code);
    ProtoHttpConfig::SetSessionId("new");
    return engine::Finished(true);
  }));
  ASSERT_TRUE(StepUntil([&] { return heard.size() == 1; }));

  EXPECT_THAT(codes, ElementsAre(7));  // the first request was handled by default, which gave up
  EXPECT_THAT(dialogs->shown, testing::SizeIs(1));
  // The handler changed the session before the repetition, which therefore has to build its
  // headers anew.
  EXPECT_EQ(server.Calls().back().headers.at("X-Kelpa-App-Session"), "new");
  EXPECT_THAT(masks, ElementsAre(0, 1, 0, 1, 0, 1, 0));
}

TEST_F(RequestTest, OnlyThrowOnErrorReportsFailures) {
  // Level 8 doesn't wait for the player to close the message, so the requests behind it in the
  // queue get their turn.
  server.On("/refused", Refuses("level: 8 code: 7001 msg: 'no' detail: 'd'"));
  server.On("/broken", {.body = "\xff", .headers = kDate});
  std::vector<std::string> events;
  subscriptions << NetworkEvents::ObserveWillNetworkError().Subscribe([&](const auto&) { events.push_back("will"); })
                << NetworkEvents::ObserveDidNetworkError().Subscribe([&](const auto&) { events.push_back("did"); });
  const engine::LogCapture log;

  Hear(Ask("/refused"));
  Hear(Ask("/refused", RequestOption::ThrowOnError));
  // An unreadable reply to a Get reaches the caller even without ThrowOnError. For a Post, it
  // restarts the client, as the next test shows.
  Hear(Get("/broken"));
  ASSERT_TRUE(StepUntil([&] { return failures.size() == 2; }));
  EXPECT_EQ(failures[0], "[400] HTTP/1.1 400 Bad Request (method: POST, url: " + server.Url("/refused") +
                             ") (level: 8, code: 7001) (message: no) (details: d)");
  EXPECT_EQ(failures[1], "Deserialize failed. url:" + server.Url("/broken") + ".");
  EXPECT_THAT(events, ElementsAre("will", "did", "will", "did"));
  // Failed requests must release the mask, too, or the player couldn't touch anything afterwards.
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
  EXPECT_THAT(heard, testing::IsEmpty());
}

TEST_F(RequestTest, PostWithAnUnreadableReplyRestartsTheClient) {
  server.On("/broken", {.body = "\xff", .headers = kDate});
  const engine::LogCapture log;
  Hear(Ask("/broken"));
  EXPECT_TRUE(StepUntil([&] { return dialogs->softResets == 1; }));
  EXPECT_THAT(dialogs->shown, ElementsAre("ServerError/BodyNetwork"));
  // The server may have carried out the request although its reply is unreadable, so it isn't sent
  // a second time.
  EXPECT_THAT(server.Calls(), testing::SizeIs(1));
}

TEST_F(RequestTest, OwnerCancelsItsRequests) {
  server.On("/ok", Replies(Record<Nocontent>("ts: 3")));
  server.On("/refused", Refuses("level: 8"));
  server.On("/silent", {.body = "0123", .fallsSilentAfter = 0});
  struct Steps {
    // A static function with a parameter, because a coroutine doesn't keep alive the closure of a
    // lambda that it was started from. The list is passed by reference and has to outlive the
    // task; as a member of the fixture, it does.
    static engine::Task<> Run(std::vector<int64_t>& heard) {
      heard.push_back((co_await Ask("/ok"))->ts());
      try {
        co_await Ask("/refused", RequestOption::ThrowOnError);
      } catch (const ProtoRequestException& problem) {
        // The level, 8, marks in the same list that the refusal arrived as an exception and that
        // the coroutine went on after it.
        heard.push_back(problem.level);
      }
      co_await Ask("/silent");
    }
  };
  auto task = Steps::Run(heard);
  // The third call is the silent one, so the task is certain to be in the middle of a request when
  // it's disposed of.
  ASSERT_TRUE(StepUntil([&] { return server.Calls().size() == 3; }));
  EXPECT_THAT(heard, ElementsAre(3, 8));
  task.Dispose();
  EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
  Hear(Ask("/ok"));  // the queue continues
  EXPECT_TRUE(StepUntil([&] { return heard.size() == 3; }));
}

TEST_F(RequestTest, FailingCallerDoesntBlockTheQueue) {
  server.On("/ok", Replies(Record<Nocontent>("ts: 3")));
  const engine::LogCapture log;
  Ask("/ok").Subscribe([](const auto&) { throw std::runtime_error("a screen's fault"); }).Forget();
  // Do runs ahead of the subscriber. Its exception is contained, and the subscriber still gets the
  // reply.
  Hear(Post("/ok").Do([](const auto&) { throw std::runtime_error("a cache's fault"); }));
  Hear(Ask("/ok"));
  // Two replies: that of the second request and that of the third. The first went to the
  // subscriber that throws.
  EXPECT_TRUE(StepUntil([&] { return heard.size() == 2; }));
  EXPECT_TRUE(log.Contains("Network request queue was blocked."));
  EXPECT_TRUE(log.Contains("a screen's fault"));
}

TEST_F(RequestTest, SoftResetCancelsAllRequests) {
  server.On("/silent", {.body = "0123", .fallsSilentAfter = 0});
  server.On("/ok", Replies(Record<Nocontent>("ts: 3")));
  Hear(Ask("/silent"));
  Hear(Post("/silent").Parallel());
  Hear(Ask("/ok"));
  // Both silent requests have reached the server, while /ok still waits behind the queued one. The
  // reset thus meets all three kinds: queued, running and parallel.
  ASSERT_TRUE(StepUntil([&] { return server.Calls().size() == 2; }));
  app::Hanger::DestroyHanger();
  loop.Step();
  Hear(Ask("/ok"));
  ASSERT_TRUE(StepUntil([&] { return heard.size() == 1; }));
  // /ok appears once, for the request made after the reset. The one that was waiting has been
  // dropped, not postponed.
  EXPECT_THAT(Paths(), ElementsAre("/silent", "/silent", "/ok"));
}

TEST_F(RequestTest, RepliesSetTheClockAndDataVersions) {
  const auto answer = [](std::string master) {
    auto reply = Replies(Nocontent());
    reply.headers["X-Kelpa-App-Version-Master"] = master;
    return reply;
  };
  auto& master = DataVersions::Instance().master;
  // The rows build on this value and on each other, so the one row that changes it, "6", comes
  // last. An older version, an empty header and "6x", which isn't entirely a number, leave it at
  // 5.
  master.wanted = 5;
  const struct {
    std::string told;
    int64_t wanted;
    bool isNews;
  } cases[] = {{"5", 5, false}, {"4", 5, false}, {"6x", 5, false}, {"", 5, false}, {"6", 6, true}};
  for (const auto& c : cases) {
    server.On("/ok", answer(c.told));
    // Otherwise the reply of the previous row would end the wait before this row's reply has
    // arrived.
    heard.clear();
    Hear(Ask("/ok"));
    ASSERT_TRUE(StepUntil([&] { return heard.size() == 1; }));
    EXPECT_EQ(master.wanted, c.wanted) << c.told;
    EXPECT_EQ(master.isNews, c.isNews) << c.told;
  }
  // The time comes from the date in the replies' headers, not from this machine's clock, so it can
  // be compared exactly.
  EXPECT_EQ(app::AppDateTime::ToUnixTime(), 1700000000);
}

}  // namespace
}  // namespace net
