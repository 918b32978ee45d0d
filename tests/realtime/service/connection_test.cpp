/*
 * Runs the connection and login code against a simulated service whose time passes when a test
 * steps the world's loop. Credentials are stored first through AuthenticationProvider, because the
 * calls on Connection take none themselves. A task is then given to world.Run, which drives it to
 * its end and hands back its result or throws its exception. The session strings select the
 * outcome: "good" is accepted, "bad" is refused, and "expired" leads to a renewal when
 * world.token, the session the API holds, is stale too.
 */
#include "realtime/service/connection.h"

#include <gtest/gtest.h>

#include "engine/log.h"
#include "engine/task/waits.h"
#include "realtime/service/authentication_provider.h"
#include "realtime/service/multiplay_manager.h"
#include "realtime/service/party_service.h"
#include "realtime/service/room_operations.h"
#include "support/realtime_world.h"

namespace realtime {
namespace {

class ConnectionTest : public testing::Test {
 protected:
  void ConnectAs(const std::string& session) {
    AuthenticationProvider::SetAuthValues(7, session);
    world.Run(Connection::Connect());
  }

  engine::LogCapture log;
  support::RealtimeWorld world;
  // Declared after the world, so it is built from a finished world and destroyed before it.
  std::unique_ptr<RealtimeClient> client = world.NewClient();
};

TEST_F(ConnectionTest, RefusedCredentialsThrowOnReconnect) {
  AuthenticationProvider::SetAuthValues(7, "bad");
  const auto first = world.Run(Connection::ConnectToMaster(false));
  EXPECT_FALSE(first->isSuccess);
  EXPECT_EQ(first->cause, DisconnectCause::InvalidAuthentication);
  EXPECT_TRUE(log.Contains("CustomAuthenticationFailed bad session"));

  // The first refusal came back as a result, but repeating the call with the same credentials
  // throws. Callers have to be ready for both.
  EXPECT_THROW(world.Run(Connection::ConnectToMaster(false)), MultiplayAuthenticationException);
  EXPECT_TRUE(client->isInitialConnect);
}

TEST_F(ConnectionTest, DisconnectsAndReconnects) {
  ConnectAs("good");
  EXPECT_TRUE(client->IsConnectedAndReady());
  EXPECT_TRUE(world.Run(Connection::Disconnect()));
  EXPECT_EQ(client->State(), ClientState::Disconnected);
  EXPECT_TRUE(world.Run(Connection::Disconnect()));  // already disconnected
  EXPECT_TRUE(world.Run(Connection::ConnectToMaster(false))->isSuccess);
  // The client is connected by now, and the call still reports success instead of an error.
  EXPECT_TRUE(world.Run(Connection::ConnectToMaster(true))->isSuccess);
}

TEST_F(ConnectionTest, SecondAttemptWaitsForTheFirst) {
  ConnectAs("good");
  world.Run(Connection::Disconnect());
  const auto first = MultiplayManager::ConnectToMaster(false).Owned();
  // Proves that the first attempt is still under way. Otherwise the second call would meet a
  // finished connection and say nothing about waiting.
  ASSERT_EQ(client->State(), ClientState::Connecting);
  EXPECT_TRUE(world.Run(MultiplayManager::ConnectToMaster(false))->isSuccess);
}

TEST_F(ConnectionTest, SecondAttemptWaitsForTheRenewedSession) {
  auto settings = client->Setup();
  // The renewal takes a frame, so it is still pending when the second attempt begins.
  settings.session.reauthorize = []() -> engine::Task<std::string> {
    co_await engine::NextFrame();
    co_return "good";
  };
  // Without this reset the assignment would build the new client while the old one still exists,
  // and the static calls below don't say which client they mean.
  client.reset();
  client = std::make_unique<RealtimeClient>(settings);
  ConnectAs("good");
  world.Run(Connection::Disconnect());
  AuthenticationProvider::SetAuthValues(7, "expired");
  world.token = "expired";
  // Both attempts are started before either is run to its end, so they have to share one renewal
  // phase.
  const auto first = MultiplayManager::ConnectToMaster(false);
  const auto second = MultiplayManager::ConnectToMaster(false);
  EXPECT_TRUE(world.Run(first)->isSuccess);
  EXPECT_TRUE(world.Run(second)->isSuccess);
}

TEST_F(ConnectionTest, SilentServiceIsALostConnection) {
  ConnectAs("good");
  world.serverRuns = false;
  // The timeout is in milliseconds and the loop's clock in seconds, so 5000 must show up below as
  // a difference of 5, give or take 0.1.
  MultiplayManager::SetDisconnectTimeoutDefault(5000);
  const double start = world.loop.Time().unscaled;
  EXPECT_EQ(world.Run(Connection::ObserveDisconnected(false)), DisconnectCause::ClientTimeout);
  EXPECT_NEAR(world.loop.Time().unscaled - start, 5, 0.1);
}

TEST_F(ConnectionTest, ErrorsDontContainTheSession) {
  for (const auto& [playerId, session] : {std::pair<uint64_t, std::string>{0, "secret"}, {7, ""}}) {
    try {
      AuthenticationProvider::SetAuthValues(playerId, session);
      ADD_FAILURE();
    } catch (const engine::ArgumentError& error) {
      EXPECT_EQ(std::string(error.what()).find("secret"), std::string::npos);
    }
  }
  // A rejected call must not leave half of its values behind as a credential.
  EXPECT_FALSE(client->Credential());
}

TEST_F(ConnectionTest, LoginNeedsANewConnectionForAnotherPlayer) {
  EXPECT_TRUE(AuthenticationProvider::ShouldResetAuth(7, "good"));
  AuthenticationProvider::SetAuthValues(7, "good");
  EXPECT_FALSE(AuthenticationProvider::ShouldResetAuth(7, "good"));
  // A different session alone doesn't force a new connection: "good" to "newer" keeps it, while
  // another player, or a stored session that is "expired", needs a reset.
  EXPECT_FALSE(AuthenticationProvider::ShouldResetAuth(7, "newer"));
  EXPECT_TRUE(AuthenticationProvider::ShouldResetAuth(8, "good"));
  AuthenticationProvider::SetAuthValues(7, "expired");
  EXPECT_TRUE(AuthenticationProvider::ShouldResetAuth(7, "newer"));
}

// ---- Re-authentication: the connection is lost while the client enters a room, and the service refuses its
// credentials.

class ReauthenticationTest : public ConnectionTest {
 protected:
  // Connects with a good session, then makes both the stored session and the API's stale before
  // the room is created. With refusals = 1 the first call of create hangs up and lowers the
  // counter to 0, so the repeated call succeeds; with 2 the repeated call is refused as well.
  std::optional<RoomResult> CreateRoomWhileRefused(int refusals) {
    ConnectAs("good");
    AuthenticationProvider::SetAuthValues(7, "expired");
    world.token = "expired";
    // The counter lives in the closure, hence mutable: it must carry over from the first call to
    // the repeated one.
    const auto create = [this, refusals]() mutable {
      if (refusals-- > 0) world.server.HangUp("7", DisconnectCause::AuthenticationTicketExpired);
      return RoomCreate::Create("room", {});
    };
    return world.Run(AuthenticationProvider::WrapAutoReAuthentication<RoomResult>(
        create, RoomResult::Fail(CodeAndMsg::ReAuthFailed())));
  }
};

TEST_F(ReauthenticationTest, RepeatsTheOperationWithANewSession) {
  EXPECT_TRUE(CreateRoomWhileRefused(1)->isSuccess);
  EXPECT_EQ(AuthenticationProvider::LastAuthenticate().session(), "good");
  EXPECT_TRUE(log.Contains("Session is expired."));
}

TEST_F(ReauthenticationTest, SecondRefusalThrows) {
  // Written as try and catch because the message is checked as well as the type.
  try {
    CreateRoomWhileRefused(2);
    ADD_FAILURE();
  } catch (const engine::InvalidOperation& error) {
    EXPECT_STREQ(error.what(), "Authentication faield.");
  }
}

TEST_F(ReauthenticationTest, FailsIfTheNewSessionIsRefused) {
  // Here the renewed session itself is refused, so the wrapper returns the fallback result it was
  // given instead of throwing.
  world.renewedToken = "bad";
  EXPECT_EQ(CreateRoomWhileRefused(1)->codeAndMsg, CodeAndMsg::ReAuthFailed());
}

// The session was replaced before it expired, by the API or by a login on another device.
TEST_F(ConnectionTest, ReplacedSessionIsRenewed) {
  // "good" has to come first: the log is not cleared between the rounds, and that round expects no
  // message about an expired session.
  for (const std::string current : {"good", "bad"}) {
    SCOPED_TRACE(current);
    ConnectAs("good");
    world.Run(Connection::Disconnect());
    AuthenticationProvider::SetAuthValues(7, "bad");
    world.token = current;
    EXPECT_EQ(world.Run(PartyService::Prepare(false)), true);
    EXPECT_EQ(AuthenticationProvider::LastAuthenticate().session(), "good");
    EXPECT_EQ(log.Contains("Session is expired."), current == "bad") << "the API's session was good";
    world.Run(Connection::Disconnect());
  }
}

// The demo battle is entered with the session of the title, which may have ended since: overnight, or because the
// server was restarted.
TEST_F(ConnectionTest, DemoBattleRenewsAnEndedSession) {
  // No session is stored beforehand, so DemoConnect has to obtain one by itself.
  EXPECT_EQ(world.Run(MultiplayManager::DemoConnect()), true);
  world.Run(Connection::Disconnect());
  world.token = "bad";
  EXPECT_EQ(world.Run(MultiplayManager::DemoConnect()), true);
  EXPECT_EQ(AuthenticationProvider::LastAuthenticate().session(), "good");
}

// ---- retries

TEST_F(ConnectionTest, ThrowsAfterFiveAttempts) {
  AuthenticationProvider::SetAuthValues(7, "good");
  // Hangs up as soon as a connection is made, so that no attempt can last.
  const auto lose = client->connectionEvent.connectedToMultiplay.Subscribe(
      [this](rx::Unit) { world.server.HangUp("", DisconnectCause::ServerTimeout); });
  EXPECT_THROW(world.Run(MultiplayManager::ConnectUntilSuccess(false)), OverRetryException);
  // Five attempts give four notices, because the last failure throws instead of showing one.
  EXPECT_EQ(world.view->shown, std::vector<std::string>(4, "disconnected 24003"));
  EXPECT_EQ(world.view->connecting, 0);
  lose.Dispose();
}

TEST_F(ConnectionTest, FailedAttemptHidesItsIndicator) {
  world.acceptsLinks = false;
  EXPECT_THROW(world.Run(MultiplayManager::InitialConnect(7, "good")), engine::InvalidOperation);
  EXPECT_EQ(world.view->connecting, 0);
}

TEST_F(ConnectionTest, LoginKeepsTheSamePlayersConnection) {
  EXPECT_TRUE(world.Run(MultiplayManager::InitialConnect(7, "good")));
  EXPECT_TRUE(world.Run(MultiplayManager::InitialConnect(7, "newer")));
  EXPECT_TRUE(log.Contains("Already connected to master."));
  // The connection is kept, but the newer session still replaces the stored one.
  EXPECT_EQ(AuthenticationProvider::LastAuthenticate().session(), "newer");
}

TEST_F(ConnectionTest, LeavesAServiceWithTooManyPlayers) {
  world.Run(MultiplayManager::InitialConnect(7, "good"));
  // One player is connected. A limit of 2 is not reached and a limit of 1 is, so equality counts;
  // 0 doesn't disconnect although 1 exceeds it.
  EXPECT_EQ(world.Run(MultiplayManager::TryDisconnectIfMaxCcuReached(0)), false);
  EXPECT_EQ(world.Run(MultiplayManager::TryDisconnectIfMaxCcuReached(2)), false);
  EXPECT_EQ(world.Run(MultiplayManager::TryDisconnectIfMaxCcuReached(1)), true);
  EXPECT_EQ(world.view->shown.back(), "max ccu");
  // The client has been disconnected by the line before, and the call itself throws, before there
  // is a task to run.
  EXPECT_THROW((void)MultiplayManager::TryDisconnectIfMaxCcuReached(1), engine::InvalidOperation);
}

}  // namespace
}  // namespace realtime
