// Tests of the reaction to each kind of failure: the dialogs that the player sees, and the caller's result.

#include "net/api_test.h"
#include "net/call.h"
#include "net/errors/error_handlers.h"

namespace net {
namespace {

using loopback::HttpAnswer;
using pcommon::Nocontent;
using testing::ElementsAre;
using testing::IsEmpty;

// Lets a local server refuse, break off or fall silent, and checks what the player then sees and
// what the caller learns. A failure ends in one of two ways: a soft reset of the client, or an
// error for the subscriber. The fake dialogs press the buttons listed in their answers, one per
// dialog, and record texts, resets and jumps. An empty answer leaves the dialog open, which lets a
// test look at the state in between.
struct ErrorTest : ApiTest {
  // The brackets reveal which format was applied. Code 7 has a title and a body of its own, while
  // code 8 has neither and falls back to the defaults: "<seven> 7" against "<default> 8".
  const engine::TextsInTest texts{{{"{0}", "{0}"},
                                   {"ServerError/BodyFormat", "<{0}>"},
                                   {"ServerError/BodyFormatWithErrorCode", "<{0}> {1}"},
                                   {"ServerError/BodyDefault", "default"},
                                   {"ServerError/TitleDefault", "Title"},
                                   {"ServerError/Title7", "Title 7"},
                                   {"ServerError/Body7", "seven"},
                                   {"ServerError/BodyVersionDifference", "versions"},
                                   {"ServerError/BodyNotReachable", "not reachable"},
                                   {"ServerError/BodyNetwork", "network"},
                                   {"ServerError/ButtonUpdate", "update"},
                                   {"ServerError/ButtonBackToTitle", "title"},
                                   {"ServerError/ButtonClose", "close"},
                                   {"ServerError/ButtonRetry", "retry"},
                                   {"Close", "Close"}}};
};

TEST_F(ErrorTest, LevelDeterminesTheHandler) {
  constexpr bool kRestarts = true, kFails = false;
  // Not a record of the server's own, so there is no level or code to read. The HTTP status takes
  // the code's place: "<default> 503".
  const auto page = HttpAnswer{.status = 503, .body = "<html>", .headers = {{"Content-Type", "text/html"}}};
  auto withCharset = Refuses("level: 3");
  // The body still holds level 3, but with the altered content type it isn't read, so the status
  // 400 decides and the client restarts.
  withCharset.headers["Content-Type"] += "; charset=utf-8";
  const struct {
    std::string name;
    HttpAnswer answer;
    std::string body, buttons;
    bool restarts;
    // Without a button, the dialog stays open. The row "notify and go on" uses this to show that
    // the caller gets its error before the player has closed the message.
    std::optional<AlertButton> pressed = AlertButton::Positive;
  } cases[] = {
      {"panic", Refuses("level: 0 code: 7"), "<seven> 7", "title", kRestarts},
      {"unknown level", Refuses("level: 11 code: 8"), "<default> 8", "title", kRestarts},
      {"client update", Refuses("level: 1 code: 7 store_url: 'https://store'"), "Title 7\n\n<seven>", "update",
       kRestarts},
      {"maintenance", Refuses("level: 2 code: 8 msg: 'until 5'"), "Title\n\n<until 5>", "title", kRestarts},
      {"maintenance, unexplained", Refuses("level: 2 code: 8"), "Title\n\ndefault", "title", kRestarts},
      {"notify", Refuses("level: 3 code: 7"), "<seven>", "close", kFails},
      {"newer master data", Refuses("level: 5"), "versions", "title", kRestarts},
      {"newer resources", Refuses("level: 6"), "versions", "title", kRestarts},
      {"to the field", Refuses("level: 7 code: 7"), "<seven>", "Close", kFails},
      {"notify and go on", Refuses("level: 8 code: 7"), "<seven>", "close", kFails, {}},
      {"an error page", page, "<default> 503", "title", kRestarts},
      {"another content type", withCharset, "<default> 400", "title", kRestarts},
      {"broken off", {.body = "0123", .breaksOffAfter = 2}, "network", "title", kRestarts},
      {"silence", {.body = "0123", .fallsSilentAfter = 2}, "network", "title", kRestarts},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.name);
    const engine::LogCapture log;
    // The row's index gives each row a path of its own, such as /0 for "panic".
    const auto path = "/" + std::to_string(&c - cases);
    server.On(path, c.answer);
    *dialogs = {};
    dialogs->answers = {c.pressed};
    int failures = 0;
    // ThrowOnError passes the failure on to the subscriber. The limit of one second ends the row
    // "silence", and Parallel keeps a row from waiting in the queue behind an earlier one.
    Call<Nocontent> call = Post(path).With(RequestOption::ThrowOnError).Within(std::chrono::seconds(1)).Parallel();
    subscriptions << call.Subscribe([](const auto&) { FAIL(); }, [&](auto) { ++failures; });
    // Either outcome ends the wait, so a row with the wrong one fails at the checks below instead
    // of running into a timeout.
    ASSERT_TRUE(StepUntil([&] { return failures + dialogs->softResets == 1; }));

    EXPECT_THAT(dialogs->shown, ElementsAre(c.body));
    EXPECT_EQ(dialogs->alerts[0].positive.ToString(), c.buttons);
    EXPECT_EQ(dialogs->softResets, c.restarts);
    EXPECT_EQ(dialogs->open, c.pressed ? 0 : 1);
    EXPECT_EQ(dialogs->jumps.size(), c.name == "to the field" ? 1 : 0);
    // Gives a second outcome the chance to arrive: after a restart, the caller mustn't hear of an
    // error as well.
    loop.Step();
    EXPECT_EQ(failures, !c.restarts);
  }
  // Looks back on all rows, since just the dialogs are renewed for each. The store is opened once,
  // by the button of "client update".
  EXPECT_THAT(services.system->opened, ElementsAre("https://store"));
}

TEST_F(ErrorTest, PlayerCanRetryWithoutANetwork) {
  server.On("/ok", Replies(Nocontent()));
  services.device->reachability = engine::Reachability::None;
  // The first dialog is answered with a retry, which fails likewise. The second stays open, so the
  // request is still waiting when it's disposed of.
  dialogs->answers = {AlertButton::Positive, {}};
  int heard = 0;
  Call<Nocontent> call = Post("/ok");
  const auto sent = call.Subscribe([&](const auto&) { ++heard; });
  ASSERT_TRUE(StepUntil([&] { return dialogs->shown.size() == 2; }));
  EXPECT_THAT(dialogs->shown, ElementsAre("not reachable", "not reachable"));
  EXPECT_THAT(server.Calls(), IsEmpty());
  sent.Dispose();
  // Disposing of the request also closes the dialog that asks about it.
  EXPECT_EQ(dialogs->open, 0);

  services.device->reachability = engine::Reachability::CarrierNetwork;
  // The same call can be subscribed to again, which starts a new request.
  subscriptions << call.Subscribe([&](const auto&) { ++heard; });
  ASSERT_TRUE(StepUntil([&] { return heard == 1; }));

  services.device->reachability = engine::Reachability::None;
  // Declining to retry restarts the client, as there is no result to give to the caller.
  dialogs->answers = {AlertButton::Negative};
  subscriptions << call.Subscribe([&](const auto&) { ++heard; });
  EXPECT_TRUE(StepUntil([&] { return dialogs->softResets == 1; }));
}

// Retrying is safe if the request never reached the server, or if it changes nothing there.
TEST_F(ErrorTest, RequestsWithoutChangesCanBeRepeated) {
  server.On("/lost", {.hangsUp = true});
  const engine::LogCapture log;
  for (const bool isOffline : {false, true}) {
    // Nothing is expected to listen on port 1, so the Post can't have changed anything. In the
    // first round the server does get the request before it hangs up, so that has to be a Get.
    if (isOffline) ProtoHttpConfig::ChangeWorld({.domain = "http://localhost:1"});
    const Call<Nocontent> call = isOffline ? Post("/lost") : Get("/lost");
    *dialogs = {};
    dialogs->answers = {std::nullopt};
    const auto sent = call.Subscribe([](const auto&) {});
    ASSERT_TRUE(StepUntil([&] { return dialogs->open == 1; }));
    // This text comes with the offer to retry. "network" would be the one that restarts the
    // client.
    EXPECT_THAT(dialogs->shown, ElementsAre("not reachable"));
    sent.Dispose();
  }
  EXPECT_TRUE(log.Contains("http://localhost:1/lost can't be reached: Failed to connect"));
}

TEST_F(ErrorTest, CountdownShowsTheSecondsLeft) {
  const auto left = [](int seconds) { return app::Term("{0}", seconds); };
  const auto ends = NotifyOnlyCountdown(Record<pcommon::Error>("code: 7"), ErrorFormatter::Multiplay(), left);
  EXPECT_TRUE(StepUntil([&] { return ends.IsDone(); }));
  EXPECT_FALSE(ends.Get());
  EXPECT_THAT(dialogs->shown, ElementsAre("<default>"));  // the realtime service has its own texts
  // The test calls the countdown itself instead of waiting. The text "{0}" stands for itself in
  // the table above, so 9 seconds come out as "9".
  EXPECT_EQ(dialogs->alerts[0].countdown(9).ToString(), "9");
}

}  // namespace
}  // namespace net
