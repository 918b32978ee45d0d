#include "features/social/party/rules/party_connector.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "features/social/party/rules/party_system.h"
#include "realtime/service/connect_patiently.h"
#include "realtime/service/multiplay_view.h"

namespace social::party {

PartyConnector::~PartyConnector() {
  reconnecting.Dispose();
  attempt.Dispose();
}

engine::Task<bool> PartyConnector::ConnectAsync() {
  if (party.IsConnectedAndReady()) return engine::Finished(true);
  if (!attempt || attempt.IsDone()) attempt = Connect();
  return attempt;
}

engine::Task<bool> PartyConnector::ConnectUntilSuccess() {
  if (party.IsOffline()) co_return false;
  const auto failure = realtime::ExternalErrorCode::FailedConnectParty();
  if (co_await realtime::ConnectPatiently(view, failure, [this] { return ConnectAsync(); })) co_return true;
  view->ShowOverRetry();
  co_return false;
}

engine::Task<bool> PartyConnector::Connect() {
  if (!co_await party.OpenStream()) co_return false;
  if (!reconnecting || reconnecting.IsDone()) reconnecting = KeepConnected();
  co_return true;
}

// Runs until the client itself disconnects.
engine::Task<> PartyConnector::KeepConnected() {
  constexpr double kRetrySeconds = 1;  // the pause prevents a flood of requests if the service refuses connections
  for (;;) {
    co_await party.WaitForDisconnect();
    if (!co_await party.WaitForReadyStateUntilShutdownAsync()) co_return;
    bool isConnected = false;
    try {
      isConnected = co_await ConnectAsync();
    } catch (const std::exception&) {
      engine::LogException(std::current_exception());  // try again after a failed attempt
    }
    if (!isConnected) co_await engine::Seconds(kRetrySeconds, engine::Clock::Unscaled);
  }
}

}  // namespace social::party
