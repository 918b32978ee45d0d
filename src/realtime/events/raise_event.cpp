/*
 * Sends and observes events through the client that is current at the moment of the call. The
 * senders differ only in the receivers they name, and ObserveEventWithCode narrows the client's
 * event stream to one code. SendAsObservable joins both sides, pairing the caller's send function
 * with that narrowed stream.
 */
#include "realtime/events/raise_event.h"

#include "realtime/service/ask.h"
#include "realtime/service/realtime_client.h"

namespace realtime {

using protocol::Receivers;

// Unlike SendOthers, passes the player's own actor number as an explicit target.
bool RaiseEvent::SendSelf(EvCode code, Content content) {
  auto& client = RealtimeClient::Current();
  return client.RaiseEvent(code, std::move(content), Receivers::Others, {client.LocalPlayer().actorNr});
}

bool RaiseEvent::SendAll(EvCode code, Content content) {
  return RealtimeClient::Current().RaiseEvent(code, std::move(content), Receivers::All);
}

bool RaiseEvent::SendOthers(EvCode code, Content content) {
  return RealtimeClient::Current().RaiseEvent(code, std::move(content), Receivers::Others);
}

rx::Observable<RaiseEventResult> RaiseEvent::ObserveEvent() { return RealtimeClient::Current().events; }

rx::Observable<RaiseEventResult> RaiseEvent::ObserveEventWithCode(EvCode code) {
  return ObserveEvent().Where([code](const RaiseEventResult& event) { return event.evCode == code; });
}

rx::Observable<RaiseEventResult> RaiseEvent::SendAsObservable(EvCode code, std::function<bool(EvCode)> send) {
  // Both lambdas capture by copy, as they can run after this function has returned.
  return engine::FromTask<RaiseEventResult>(
      [=] { return Ask<RaiseEventResult>(ObserveEventWithCode(code), [=] { return send(code); }, "Failed to send."); });
}

}  // namespace realtime
