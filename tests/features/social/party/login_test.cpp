// A client without screens that logs in to the local world and is cut off at every step.

#include <gmock/gmock.h>

#include <fstream>

#include "app/build_information/server_information.h"
#include "app/save_data/save_data.h"
#include "app/stored_data/stored_context.h"
#include "engine/net/trust.h"
#include "engine/text/localization.h"
#include "features/social/party/grpc_manager.h"
#include "master/master_cacher.h"
#include "net/api/app_api.h"
#include "net/api/player_api.h"
#include "net/auth/authorization_sequence.h"
#include "net/auth/multiplay_settings.h"
#include "net/auth/player_login.h"
#include "net/web_config.h"
#include "proto/account.pb.h"
#include "puser/player.pb.h"
#include "support/environment_variable.h"
#include "support/expected_error.h"
#include "support/fake_error_dialogs.h"
#include "support/fake_services.h"
#include "support/real_time.h"
#include "support/realtime_world.h"
#include "support/temporary_folder.h"
#include "support/tls_front.h"
#include "world/game_world.h"

namespace social::party {
namespace {

using engine::Task;
using testing::AnyOf;
using testing::ElementsAre;
using testing::IsEmpty;

using ChangeEtc = std::function<void(proto::Host& host)>;

struct LoginTest : testing::Test {
  LoginTest() {
    worldSteps = loop.Every(engine::Phase::EndOfFrame,
                            [this] { world.Step(static_cast<int64_t>(loop.Time().unscaled * 1000)); });
  }
  ~LoginTest() override { app::Hanger::ResetProcessState(); }

  Task<> Login(ChangeEtc change) {
    co_await app::SaveData::Instance().LoadAsync();
    app::ServerInformation::Instance().SetWorld("default", 1);
    net::ProtoHttpConfig::ChangeWorld({.domain = world.Address()});

    const auto reply = co_await net::EtcApi::Etc();
    proto::Etc etc = *reply;
    if (change) change(*etc.mutable_host());
    app::ServerInformation::Instance().SetEtc(etc);
    co_await net::AuthorizationSequence::Authorize("initial");
    co_await master::MasterCacher::DownloadMaster();
    co_await net::PlayerApi::ListAsync();
    co_await net::PlayerLogin::PlayerLoginAsync(net::PlayerLogin::GetLoginPlayer()->id());
  }

  // Runs until the player is logged in or the client restarts.
  Task<> TryToLogin(ChangeEtc change = {}) {
    app::Hanger::ResetProcessState();
    net::ErrorDialogs::Use(dialogs);
    net::LoginServices::Instance().connectParty = [] { return GrpcManager::Instance().InitializeGrpc(); };
    *dialogs = {};
    dialogs->answers = {net::AlertButton::Negative};  // returns to the title, which offers another try
    view->shown.clear();
    const auto login = Login(std::move(change));
    EXPECT_TRUE(support::StepInRealTime(loop, [&] { return login.IsDone() || dialogs->softResets > 0; }));
    return login;
  }

  const support::TemporaryFolder folder;
  const support::FakeServices services;
  const engine::TextsInTest texts;
  engine::FrameLoop loop;
  world::GameWorld world{{}};
  const std::shared_ptr<support::FakeErrorDialogs> dialogs = support::FakeErrorDialogs::Use();
  const std::shared_ptr<support::RecordingView> view = std::make_shared<support::RecordingView>();
  realtime::RealtimeClient client{net::MultiplaySettings(view)};
  rx::Disposable worldSteps;
};

TEST_F(LoginTest, OpensAllServices) {
  const auto login = TryToLogin();
  ASSERT_TRUE(login.IsDone());
  EXPECT_NO_THROW(login.Get());
  EXPECT_EQ(app::StoredContext::Instance().Get<puser::Player>()->nickname(), "Mira");
  EXPECT_TRUE(client.IsConnectedAndReady());
  EXPECT_TRUE(GrpcManager::Instance().IsInitialized());
  EXPECT_FALSE(GrpcManager::Instance().IsInRoom());
  EXPECT_TRUE(net::RealtimeContext::Instance().ConnectionWasEstablished());
  EXPECT_THAT(dialogs->shown, IsEmpty());
  EXPECT_THAT(view->shown, IsEmpty());
}

// A connection to another machine must be encrypted, because it carries the session.
TEST_F(LoginTest, TlsIsUsedForOtherMachines) {
  const auto certificate = loopback::MakeCertificate();
  const auto authorities = folder / "authorities.pem";
  std::ofstream(authorities) << certificate.certificate;
  engine::TrustAuthorities(authorities);

  std::map<std::string, support::TlsFront> fronts;
  const auto hide = [&](const std::string& scheme, const std::string& service) {
    return scheme + fronts.try_emplace(scheme + service, certificate, service).first->second.Address();
  };
  const auto login = TryToLogin([&](proto::Host& host) {
    host.set_multiplay(hide("wss://", host.multiplay()));
    host.set_realtime(hide("wss://", host.realtime()));
    host.set_party(hide("https://", host.party()));
  });
  ASSERT_TRUE(login.IsDone());
  EXPECT_NO_THROW(login.Get());
  EXPECT_TRUE(client.IsConnectedAndReady());
  for (const auto& [service, front] : fronts) EXPECT_GT(front.Connections(), 0) << service;
  engine::TrustAuthorities({});
}

TEST_F(LoginTest, RequestThatIsCutOffShowsErrorInsteadOfHanging) {
  const support::ExpectedError error("[Network]");
  for (const std::string path : {"/etc", "/account/authorize", "/account/certificate", "/master/all", "/player/list",
                                 "/player/load", "/guild/facility/list"}) {
    SCOPED_TRACE(path);
    world.ChangeAnswers(path, [](const auto&) { return loopback::HttpAnswer{.body = "0123", .breaksOffAfter = 2}; });
    const auto login = TryToLogin();
    EXPECT_THAT(dialogs->shown, ElementsAre(AnyOf("ServerError/BodyNetwork", "ServerError/BodyNotReachable")));
    EXPECT_EQ(dialogs->softResets, 1);
    world.ChangeAnswers(path, [](const auto&) { return std::nullopt; });
  }
}

TEST_F(LoginTest, MissingServiceShowsErrorInsteadOfHanging) {
  const support::ExpectedError refused("connect to server");
  const std::pair<std::string, ChangeEtc> cases[] = {
      {"disconnected 24003", [](proto::Host& host) { host.set_multiplay("localhost:1"); }},
      {"disconnected 24002", [](proto::Host& host) { host.set_realtime("ws://localhost:1"); }},
      {"disconnected 24001", [](proto::Host& host) { host.set_party("localhost:1"); }}};
  for (const auto& [told, change] : cases) {
    SCOPED_TRACE(told);
    EXPECT_TRUE(TryToLogin(change).HasFailed());
    EXPECT_THAT(view->shown, ElementsAre(told, told, told, told, "over retry"));
  }
}

TEST_F(LoginTest, SessionIsNeverSentUnencryptedToAnotherMachine) {
  const support::ExpectedError reason("The session isn't sent to ");
  const support::ExpectedError refused("The session is not that player's.");  // by the party service
  // This address leads to this machine, too, but the client can't know that, and would ask a proxy for it.
  const support::EnvironmentVariable direct("no_proxy", "0.0.0.0");
  const auto elsewhere = [](const std::string& address) { return "0.0.0.0" + address.substr(address.rfind(':')); };
  const std::pair<std::string, ChangeEtc> cases[] = {
      {"disconnected 24003", [&](proto::Host& host) { host.set_multiplay("ws://" + elsewhere(host.multiplay())); }},
      {"disconnected 24002", [&](proto::Host& host) { host.set_realtime("ws://" + elsewhere(host.realtime())); }},
      {"disconnected 24001", [&](proto::Host& host) { host.set_party(elsewhere(host.party())); }}};
  for (const auto& [told, change] : cases) {
    SCOPED_TRACE(told);
    EXPECT_TRUE(TryToLogin(change).HasFailed());
    EXPECT_THAT(view->shown, ElementsAre(told, told, told, told, "over retry"));
  }
}

}  // namespace
}  // namespace social::party
