#include "realtime/service/connection.h"

#include "engine/log.h"
#include "engine/rx/sources.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "realtime/service/ask.h"
#include "realtime/service/realtime_client.h"

namespace realtime {
namespace {

// Made anew by each subscription, so that it finds the client of that moment.
rx::Observable<ConnectionResult> ConnectWith(rx::Observable<DisconnectCause> disconnected, std::string refusal) {
  const auto connected = RealtimeClient::Current().connectionEvent.connectedToMaster.Observe();
  return Ask<ConnectionResult>(
      connected.Select([](rx::Unit) { return ConnectionResult::Success(); })
          .Merge(disconnected.Select(&ConnectionResult::Fail)),
      [] { return RealtimeClient::Current().ConnectToMaster(); }, std::move(refusal));
}

}  // namespace

MultiplayAuthenticationException::MultiplayAuthenticationException(DisconnectCause cause)
    : Error("MultiplayAuthenticationException " + engine::EnumName(cause)), cause(cause) {}

void Connection::ChangeProtocol(TransportProtocol protocol) {
  auto& client = RealtimeClient::Current();
  if (protocol == client.protocol) return;
  engine::LogInfo(
      engine::Format("Change protocol {0} > {1}", engine::EnumName(client.protocol), engine::EnumName(protocol)));
  client.protocol = protocol;
}

rx::Observable<ConnectionResult> Connection::ConnectToMaster(bool shouldReauth) {
  if (shouldReauth) {
    engine::LogInfo("re-authentication");
    return ReauthConnect();
  }
  return RealtimeClient::Current().isInitialConnect ? Connect() : Reconnect();
}

rx::Observable<ConnectionResult> Connection::Connect() {
  if (!RealtimeClient::Current().isInitialConnect) engine::LogError("Is not initial connect.");
  return ConnectWith(RealtimeClient::Current().connectionEvent.disconnected, "ConnectToMaster failed.");
}

rx::Observable<ConnectionResult> Connection::Reconnect() {
  const auto& client = RealtimeClient::Current();
  if (client.isInitialConnect) engine::LogError("Is initial connect.");
  return ConnectWith(ObserveDisconnected(true),
                     engine::Format("ConnectToMaster failed. state:{0}.", engine::EnumName(client.State())));
}

rx::Observable<ConnectionResult> Connection::ReauthConnect() {
  return Disconnect().SelectMany([](rx::Unit) {
    RealtimeClient::Current().isInitialConnect = true;
    return Connect();
  });
}

rx::Observable<rx::Unit> Connection::Disconnect() {
  auto& client = RealtimeClient::Current();
  if (client.State() == ClientState::Disconnected) return rx::Return(rx::Unit{});
  const auto request = [] {
    RealtimeClient::Current().Disconnect();
    return true;
  };
  return Ask<rx::Unit>(client.connectionEvent.disconnected.Observe().AsUnit(), request, {});
}

rx::Observable<DisconnectCause> Connection::ObserveDisconnected(bool throwOnAuthenticationFailed) {
  const auto mark = [throwOnAuthenticationFailed](rx::Sink<DisconnectCause>& sink, const DisconnectCause& cause) {
    if (!IsAuthenticationFailure(cause)) return sink.OnNext(cause);
    RealtimeClient::Current().isInitialConnect = true;
    if (!throwOnAuthenticationFailed) return sink.OnNext(cause);
    sink.OnError(std::make_exception_ptr(MultiplayAuthenticationException(cause)));
  };
  return RealtimeClient::Current().connectionEvent.disconnected.Observe().To<DisconnectCause>(mark);
}

}  // namespace realtime
