#include "figures/time/time_control_broker.h"

#include "engine/log.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/realtime_client.h"

namespace figures {

MultiplayTimeControlBroker& MultiplayTimeControlBroker::Default() {
  static MultiplayTimeControlBroker broker;
  return broker;
}

bool MultiplayTimeControlBroker::PublishStop(bool stop) {
  if (realtime::RealtimeClient::Current().IsMasterClient())
    return realtime::RaiseEvent::SendAll(realtime::EvCode::TimeControlInput, stop);
  engine::LogInfo("Can not stop. Not a master client.");
  return false;
}

rx::Observable<bool> MultiplayTimeControlBroker::ObserveStop() {
  return realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::TimeControlInput)
      .Select([](const realtime::RaiseEventResult& event) { return event.Cast<bool>(); });
}

}  // namespace figures
