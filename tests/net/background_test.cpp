// Tests that background requests never interrupt the player.

#include <atomic>
#include <thread>

#include "app/stored_data/stored_context.h"
#include "net/api_test.h"
#include "net/auth/ban_status.h"
#include "net/call.h"
#include "net/network_dispatcher.h"
#include "proto/account.pb.h"
#include "proto/guild.pb.h"
#include "proto/nocontent.pb.h"
#include "puser/player.pb.h"

namespace net {
namespace {

using loopback::HttpAnswer;
using loopback::HttpCall;
using pcommon::Nocontent;
using testing::IsEmpty;
using testing::SizeIs;

const HttpAnswer kLost{.body = "0123", .breaksOffAfter = 2};

struct BackgroundTest : ApiTest {
  // Sends the request and returns its outcome.
  std::string EndOf(const Call<Nocontent>& call) {
    const auto wait = [](Call<Nocontent> sent) -> engine::Task<> { co_await sent; };
    const auto task = wait(call);
    EXPECT_EQ(app::SharedInteractableMask::Instance().Mask(), app::InteractableMask::None);
    EXPECT_EQ(app::ConnectIndicator::Instance().GetMask(), app::ConnectIndicatorMask::None);
    EXPECT_TRUE(StepUntil([&] { return task.IsDone(); }));
    try {
      task.Get();
      return "answered";
    } catch (const engine::Cancelled&) {
      return "given up";
    } catch (const ProtoRequestException& refusal) {
      return std::to_string(refusal.code);
    }
  }
  int CallsOf(const std::string& path) const { return int(std::ranges::count(server.Calls(), path, &HttpCall::path)); }

  const engine::LogCapture log;
  const engine::TextsInTest texts{{{"Title/YouArePermaBan", "banned"}}};
};

TEST_F(BackgroundTest, FailuresAreOnlyLogged) {
  const HttpAnswer failures[] = {kLost,
                                 {.hangsUp = true},
                                 {.status = 502, .body = "<html>"},
                                 {.body = "\xff", .headers = kDate},
                                 Refuses("level: 0 code: 7"),
                                 Refuses("level: 1 code: 7"),
                                 Refuses("level: 2 code: 7"),
                                 Refuses("level: 3 code: 7"),
                                 Refuses("level: 4 code: 7"),  // and the new login fails, too
                                 Refuses("level: 5 code: 7"),
                                 Refuses("level: 7 code: 7")};
  for (const auto& failure : failures) {
    const auto path = "/" + std::to_string(&failure - failures);
    server.On(path, failure);
    EXPECT_EQ(EndOf(Call<Nocontent>(Get(path)).InBackground()), "given up") << path;
  }
  server.On("/refused", Refuses("level: 3 code: 7016"));
  const Call<Nocontent> telling = Post("/refused").With(RequestOption::ThrowOnError);
  EXPECT_EQ(EndOf(telling.InBackground()), "7016");
  EXPECT_THAT(dialogs->shown, IsEmpty());
  EXPECT_EQ(dialogs->softResets, 0);
}

TEST_F(BackgroundTest, PersistentRequestWaitsForTheConnection) {
  server.On("/raid", [](const HttpCall& call) { return call.number < 4 ? kLost : Replies(Nocontent()); });
  server.On("/closed", Refuses("level: 3"));
  int answers = 0;
  subscriptions << Call<Nocontent>(Post("/raid")).UntilAnswered().Subscribe([&](const auto&) { ++answers; });
  EXPECT_TRUE(StepUntil([&] {
    loop.Step(1);
    return answers == 1;
  }));
  EXPECT_EQ(CallsOf("/raid"), 4);
  EXPECT_EQ(EndOf(Call<Nocontent>(Post("/closed")).UntilAnswered()), "given up");
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(BackgroundTest, ExpiredSessionIsRenewedWithoutAMessage) {
  server.On("/account/authorize", Replies(Record<proto::AccountAuthorize>("token: 'new'")));
  server.On("/account/certificate", Replies(Record<proto::AccountCertificate>("version { master: 30 }")));
  server.On("/poll", [](const HttpCall& call) {
    return call.headers.at("X-Kelpa-App-Session") == "new" ? Replies(Nocontent()) : Refuses("level: 4");
  });
  EXPECT_EQ(EndOf(Call<Nocontent>(Post("/poll")).InBackground()), "answered");

  // If the server refuses each new session, the request gives up.
  server.On("/never", Refuses("level: 4"));
  EXPECT_EQ(EndOf(Call<Nocontent>(Post("/never")).InBackground()), "given up");
  EXPECT_EQ(CallsOf("/never"), 3);
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(BackgroundTest, LateReplyDoesntOverwriteNewerData) {
  const auto holds = [](int generation, int dodo) {
    const std::string player = " player { dodo: " + std::to_string(dodo) + " }";
    return Replies(Record<proto::Nocontent>("stored_data { generation: " + std::to_string(generation) + player + " }"));
  };
  server.On("/buy", holds(6, 40));
  server.On("/poll", holds(5, 100));
  int answers = 0;
  const auto count = [&](const auto&) { ++answers; };
  subscriptions << Call<proto::Nocontent>(Post("/buy")).Subscribe(count);
  ASSERT_TRUE(StepUntil([&] { return answers == 1; }));
  subscriptions << Call<proto::Nocontent>(Post("/poll")).InBackground().Subscribe(count);
  ASSERT_TRUE(StepUntil([&] { return answers == 2; }));
  EXPECT_EQ(app::StoredContext::Instance().Get<puser::Player>()->dodo(), 40);
}

TEST_F(BackgroundTest, LookUpIsRepeatedAfterAChangeByThePlayer) {
  const std::tuple<const char*, ProtoHttpClient, uint64_t> cases[] = {
      {"/rooms", Get("/rooms"), 1},
      {"/guild", Post("/guild").LookingUp(), 1},
      {"/news", Get("/news").Changing(), 0},  // not repeatable: the server returns it once
  };
  enum Step { Begun, IsAsked, HasRoom };
  std::atomic<Step> step;
  const auto waitFor = [&step](Step expected) {
    while (step != expected) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  };
  server.On("/open", [&](const HttpCall&) {
    waitFor(IsAsked);
    return Replies(Nocontent());
  });
  for (const auto& [path, request, expected] : cases) {
    step = Begun;
    server.On(path, [&](const HttpCall& call) {
      if (call.number > 1) return Replies(Record<proto::GuildPlayerInfo>("guild_id: 1"));
      step = IsAsked;
      waitFor(HasRoom);
      return Replies(Record<proto::GuildPlayerInfo>(""));
    });
    std::vector<uint64_t> shown;
    subscriptions << Call<proto::GuildPlayerInfo>(request).InBackground().Subscribe(
        [&](const auto& reply) { shown.push_back(reply->guild_id()); });
    subscriptions << Call<Nocontent>(Post("/open")).Subscribe([&](const auto&) { step = HasRoom; });
    EXPECT_TRUE(StepUntil([&] { return !shown.empty(); }));
    EXPECT_THAT(shown, testing::ElementsAre(expected)) << path;
  }
}

TEST_F(BackgroundTest, ClosingClientWaitsForRequests) {
  const auto isIdle = [] { return !NetworkDispatcher::Instance().IsBusy(); };
  server.On("/save", Replies(Nocontent()));
  const Call<Nocontent> save = Call<Nocontent>(Post("/save")).InBackground();
  save.Forget();
  EXPECT_FALSE(isIdle());
  EXPECT_TRUE(StepUntil(isIdle));
  EXPECT_EQ(CallsOf("/save"), 1);
  save.Subscribe([](const auto&) {}).Dispose();
  EXPECT_TRUE(StepUntil(isIdle));
}

TEST_F(BackgroundTest, BanIsShownAtThePlayersNextRequest) {
  server.On("/account/authorize", Replies(Record<proto::AccountAuthorize>("token: 'new' ban_type: 1")));
  server.On("/shop", [](const HttpCall& call) {
    return call.headers.at("X-Kelpa-App-Session") == "new" ? Replies(Nocontent()) : Refuses("level: 4");
  });
  EXPECT_EQ(EndOf(Call<Nocontent>(Post("/shop")).InBackground()), "given up");
  EXPECT_THAT(dialogs->shown, IsEmpty());
  EXPECT_EQ(BanStatus::Instance().BanType(), proto::BanType::All);
  dialogs->answers = {{}};
  Call<Nocontent>(Post("/shop")).Forget();
  EXPECT_TRUE(StepUntil([&] { return dialogs->shown.size() == 1; }));
  EXPECT_THAT(dialogs->shown, testing::ElementsAre("banned"));
}

}  // namespace
}  // namespace net
