/*
 * Turns the client's connection events into tasks. A connection attempt sends its request and
 * takes whichever comes first, the confirmation or a disconnection, as its result. The client's
 * isInitialConnect flag selects between Connect() and Reconnect(); refused credentials set it
 * again through ObserveDisconnected().
 */
#include "realtime/service/connection.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "realtime/service/ask.h"
#include "realtime/service/realtime_client.h"

namespace realtime {
namespace {

engine::Task<ConnectionResult> ConnectWith(const rx::Observable<DisconnectCause>& disconnected, std::string refusal) {
  auto& client = RealtimeClient::Current();
  const auto connected =
      client.connectionEvent.connectedToMaster.Observe().Select([](rx::Unit) { return ConnectionResult::Success(); });
  return Ask<ConnectionResult>(
      connected.Merge(disconnected.Select(&ConnectionResult::Fail)), [&client] { return client.ConnectToMaster(); },
      std::move(refusal));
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

engine::Task<ConnectionResult> Connection::ConnectToMaster(bool shouldReauth) {
  if (shouldReauth) {
    engine::LogInfo("re-authentication");
    return ReauthConnect();
  }
  return RealtimeClient::Current().isInitialConnect ? Connect() : Reconnect();
}

engine::Task<ConnectionResult> Connection::Connect() {
  if (!RealtimeClient::Current().isInitialConnect) engine::LogError("Is not initial connect.");
  // Uses the plain event, so refused credentials come back as a failed result with their cause,
  // whereas Reconnect() throws for them.
  return ConnectWith(RealtimeClient::Current().connectionEvent.disconnected, "ConnectToMaster failed.");
}

engine::Task<ConnectionResult> Connection::Reconnect() {
  const auto& client = RealtimeClient::Current();
  if (client.isInitialConnect) engine::LogError("Is initial connect.");
  return ConnectWith(ObserveDisconnected(true),
                     engine::Format("ConnectToMaster failed. state:{0}.", engine::EnumName(client.State())));
}

engine::Task<ConnectionResult> Connection::ReauthConnect() {
  // Must finish before Connect() subscribes: the end of the old connection would otherwise count
  // as the failure of the new one.
  co_await Disconnect();
  RealtimeClient::Current().isInitialConnect = true;
  co_return co_await Connect();
}

engine::Task<> Connection::Disconnect() {
  auto& client = RealtimeClient::Current();
  // Without a connection there would be no event to wait for, and the task would not end.
  if (client.State() == ClientState::Disconnected) co_return;
  // Subscribes before the request, in case the event is emitted during the call.
  const auto disconnected = engine::FirstOf(client.connectionEvent.disconnected.Observe());
  client.Disconnect();
  co_await disconnected;
}

rx::Observable<DisconnectCause> Connection::ObserveDisconnected(bool throwOnAuthenticationFailed) {
  const auto mark = [throwOnAuthenticationFailed](rx::Sink<DisconnectCause>& sink, const DisconnectCause& cause) {
    if (!IsAuthenticationFailure(cause)) return sink.OnNext(cause);
    // This runs only while someone is subscribed to the returned stream. It makes the next
    // ConnectToMaster(false) choose Connect(), whether or not the stream ends with the exception.
    RealtimeClient::Current().isInitialConnect = true;
    if (!throwOnAuthenticationFailed) return sink.OnNext(cause);
    sink.OnError(std::make_exception_ptr(MultiplayAuthenticationException(cause)));
  };
  return RealtimeClient::Current().connectionEvent.disconnected.Observe().To<DisconnectCause>(mark);
}

}  // namespace realtime
