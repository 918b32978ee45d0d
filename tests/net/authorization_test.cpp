// Tests of the login of an installation, and of requests whose session the server refuses.

#include <nlohmann/json.hpp>

#include "app/build_information/build_information.h"
#include "app/clock/app_date_time.h"
#include "engine/net/url.h"
#include "engine/text/base64.h"
#include "net/api_test.h"
#include "net/auth/authorization.h"
#include "net/auth/authorization_sequence.h"
#include "net/auth/ban_status.h"
#include "net/auth/jwt_token.h"
#include "net/data_versions.h"
#include "net/network_events.h"
#include "proto/account.pb.h"
#include "support/expected_error.h"

namespace net {
namespace {

using loopback::HttpCall;
using pcommon::Nocontent;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::string Token(const std::string& payload) { return "head." + engine::EncodeBase64(payload) + ".signature"; }

struct AuthorizationTest : ApiTest {
  AuthorizationTest() {
    server.On("/account/authorize", Replies(account));
    server.On("/account/certificate",
              Replies(Record<proto::AccountCertificate>("version: { application: '1.2.3' master: 30 resource: 40 }")));
  }
  bool Authorize() { return Succeeds(AuthorizationSequence::Authorize("initial")); }

  const engine::TextsInTest texts{{{"Title/YouAreBanned", "Banned {0}"},
                                   {"Title/BanPeriod", "until {0}"},
                                   {"ServerError/BodyOlderWorld", "{0} is older than {1}"}}};
  const std::string token = Token(R"({"exp": 99999999999})");
  const proto::AccountAuthorize account = Record<proto::AccountAuthorize>("token: '" + token + "'");
};

TEST_F(AuthorizationTest, SetsTheSessionAndTheDataVersions) {
  EXPECT_TRUE(Authorize());
  const auto calls = server.Calls();
  EXPECT_THAT(calls[0].body, testing::MatchesRegex("uuid=[0-9a-f-]{36}&store=GooglePlay&device=phone&reason=initial"));
  EXPECT_EQ(calls[1].body, "session=" + engine::EscapeUrl(token) + "&reason=initial");
  EXPECT_EQ(ProtoHttpConfig::GetSessionId(), token);
  EXPECT_EQ(DataVersions::Instance().master.wanted, 30);
  EXPECT_EQ(DataVersions::Instance().resource.wanted, 40);
  EXPECT_EQ(services.crashes->keys["version"], "app:1.2.3 master:30 resource:40");
}

TEST_F(AuthorizationTest, WorldOfTheFirstReleaseIsToldAndLeft) {
  server.On("/account/certificate", Replies(Record<proto::AccountCertificate>("version: { application: '0.0.0' }")));
  const auto login = AuthorizationSequence::Authorize("initial");
  EXPECT_TRUE(StepUntil([&] { return dialogs->softResets == 1; }));
  EXPECT_THAT(dialogs->shown, ElementsAre("0.0.0 is older than " + app::BuildInformation::Instance().version));
  EXPECT_FALSE(login.IsDone());
}

TEST_F(AuthorizationTest, ExpiredTokenIsLogged) {
  const std::string tokens[] = {Token(R"({"exp": 1})"), Token(R"({"secret")"), Token("{}"), "no.token", ""};
  for (const auto& each : tokens) {
    server.On("/account/authorize", Replies(Record<proto::AccountAuthorize>("token: '" + each + "'")));
    const engine::LogCapture log;
    EXPECT_TRUE(Authorize()) << each;
    EXPECT_TRUE(log.Contains("Token has expired: reason: initial")) << each;
    EXPECT_FALSE(log.Contains("secret")) << "a token's content was logged";
  }
}

TEST_F(AuthorizationTest, BannedAccountCantContinue) {
  server.On("/account/authorize",
            Replies(Record<proto::AccountAuthorize>("token: 't' ban_type: 1 ban_interval: 86400")));
  dialogs->answers = {{}};
  EXPECT_TRUE(Authorize());
  EXPECT_THAT(dialogs->shown, ElementsAre("Banned until 1970-01-02 09:00:00"));
  EXPECT_THAT(server.Calls(), testing::SizeIs(1));

  // A refused request causes only one more login.
  server.On("/shop", Refuses("level: 4"));
  Call<Nocontent>(Post("/shop")).Forget();
  dialogs->answers = {{}};
  ASSERT_TRUE(StepUntil([&] { return dialogs->shown.size() == 2; }));
  EXPECT_TRUE(StepUntil([frames = 0]() mutable { return ++frames > 100; }));
  EXPECT_THAT(server.Calls(), testing::SizeIs(3));
}

TEST_F(AuthorizationTest, SupportDialogReturnsToTheBanMessage) {
  server.On("/account/authorize", Replies(Record<proto::AccountAuthorize>("ban_type: 1")));
  int supports = 0;
  const auto task = AuthorizationSequence::Authorize("initial", [&] { return ++supports, engine::Finished(); });
  dialogs->answers = {AlertButton::Positive, {}};
  EXPECT_TRUE(StepUntil([&] { return dialogs->shown.size() == 2; }));
  EXPECT_EQ(supports, 1);
}

TEST_F(AuthorizationTest, ChatBanExpires) {
  auto& ban = BanStatus::Instance();
  const auto now = app::AppDateTime::ToUnixTime();
  const struct {
    proto::BanType::Enum type;
    int64_t until;
    bool chatIsBanned;
  } cases[] = {{proto::BanType::Chat, 0, true},
               {proto::BanType::Chat, now + 100, true},
               {proto::BanType::Chat, now - 100, false},
               {proto::BanType::None, now + 100, false},
               {proto::BanType::All, 0, false}};
  for (const auto& c : cases) {
    ban.Set(c.type, static_cast<uint64_t>(c.until));
    EXPECT_EQ(ban.ChatIsBanned(), c.chatIsBanned) << c.type << " " << c.until;
  }
}

TEST_F(AuthorizationTest, RefusedSessionIsRenewed) {
  server.On("/shop", [this](const HttpCall& call) {
    return call.headers.at("X-Kelpa-App-Session") == token ? Replies(Nocontent()) : Refuses("level: 4");
  });
  int heard = 0;
  Call<Nocontent> call = Post("/shop");
  subscriptions << call.Subscribe([&](const auto&) { ++heard; });
  EXPECT_TRUE(StepUntil([&] { return heard == 1; }));
  EXPECT_THAT(server.Calls()[1].body, HasSubstr("reason=reauth"));
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(AuthorizationTest, SessionIsRenewedBeforeItEnds) {
  constexpr int64_t kEnd = 1'800'000'000;
  ProtoHttpConfig::SetSessionId(Token(R"({"exp": 1800000000})"));
  app::AppDateTime::SyncServerTimeFromUnix(std::to_string(kEnd - 600));
  subscriptions << AuthorizationSequence::KeepSessionValid().Owned();
  EXPECT_TRUE(StepUntil([frames = 0]() mutable { return ++frames > 200; }));
  EXPECT_THAT(server.Calls(), IsEmpty());

  app::AppDateTime::SyncServerTimeFromUnix(std::to_string(kEnd + 3600));  // as after a night's sleep
  EXPECT_TRUE(StepUntil([&] { return ProtoHttpConfig::GetSessionId() == token; }));
  EXPECT_THAT(dialogs->shown, IsEmpty());
}

TEST_F(AuthorizationTest, UnreadableRefusalOfRenewalIsOnlyLogged) {
  auto refusal = Refuses("level: 3");
  refusal.body = "unreadable";
  server.On("/account/authorize", refusal);
  const support::ExpectedError error("no pcommon.Error");
  const auto renewal = AuthorizationSequence::RenewSession();
  EXPECT_TRUE(StepUntil([&] { return renewal.IsDone(); }));
  EXPECT_FALSE(renewal.Get());
}

TEST_F(AuthorizationTest, RefusedRenewalDoesntReloadScreens) {
  server.On("/account/authorize", Refuses("level: 3"));
  int refusals = 0;
  subscriptions << NetworkEvents::ObserveRefusal().Subscribe([&](auto) { ++refusals; });
  const auto renewal = AuthorizationSequence::RenewSession();
  EXPECT_TRUE(StepUntil([&] { return renewal.IsDone(); }));
  EXPECT_FALSE(renewal.Get());
  EXPECT_EQ(refusals, 0);
}

TEST_F(AuthorizationTest, GivesUpAfterThreeRefusals) {
  server.On("/shop", Refuses("level: 4"));
  Call<Nocontent>(Post("/shop")).Forget();
  EXPECT_TRUE(StepUntil([&] { return dialogs->softResets == 1; }));
  EXPECT_THAT(dialogs->shown, testing::SizeIs(1));
  EXPECT_EQ(std::ranges::count(server.Calls(), "/shop", &HttpCall::path), 3);
}

TEST_F(AuthorizationTest, RefusedAuthorisationRestartsTheClient) {
  const support::ExpectedError error("/account/authorize");
  server.On("/shop", Refuses("level: 4"));
  for (const auto* refusal : {"level: 3", "level: 4"}) {
    *dialogs = {};
    server.On("/account/authorize", Refuses(refusal));
    const auto before = server.Calls().size();
    Call<Nocontent> call = Post("/shop").Parallel();
    subscriptions << call.Subscribe([](const auto&) { FAIL(); });
    EXPECT_TRUE(StepUntil([&] { return dialogs->softResets == 1; })) << refusal;
    EXPECT_THAT(dialogs->shown, testing::SizeIs(1)) << refusal;
    EXPECT_EQ(server.Calls().size(), before + 2) << refusal;
  }
}

}  // namespace
}  // namespace net
