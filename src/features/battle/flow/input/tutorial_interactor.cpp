/*
 * Sends tutorial requests and suspends the caller until the answer arrives. Both tasks give
 * realtime::Ask a stream of answers, a function that sends and a text for the failure.
 */
#include "features/battle/flow/input/tutorial_interactor.h"

#include "engine/log.h"
#include "engine/task/waits.h"
#include "engine/text/format.h"
#include "figures/time/time_control_broker.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/ask.h"
#include "realtime/service/realtime_client.h"

namespace battle {
namespace {

bool PublishTutorial(const std::vector<int32_t>& parameters) {
  // False can mean a client that is not the master or a failed send; only the first is logged
  // here.
  if (realtime::RealtimeClient::Current().IsMasterClient()) {
    return realtime::RaiseEvent::SendSelf(realtime::EvCode::Tutorial, parameters);
  }
  engine::LogInfo("Can not tutorial. Not a master client.");
  return false;
}

}  // namespace

engine::Task<> TutorialInteractor::Tutorial(std::vector<int32_t> parameters) {
  // Four values make two pairs and pass, three throw before anything is sent. An empty list also
  // passes.
  if (parameters.size() % 2 != 0) {
    throw engine::ArgumentError(engine::Format("Invalid parameter length:{0}.", parameters.size()), "parameters");
  }
  const auto answer = realtime::RaiseEvent::ObserveEventWithCode(realtime::EvCode::Tutorial).AsUnit();
  // The reference stays valid during the wait, because `parameters` is held by the suspended
  // coroutine.
  const auto send = [&parameters] { return PublishTutorial(parameters); };
  co_await realtime::Ask<rx::Unit>(answer, send, "Faield to publish tutorial.");
}

engine::Task<> TutorialInteractor::TimeControl(bool stop) {
  auto& broker = figures::MultiplayTimeControlBroker::Default();
  const auto send = [&broker, stop] { return broker.PublishStop(stop); };
  const auto refusal = engine::Format("Faield to publish tiem control. stop:{0}.", stop);
  co_await realtime::Ask<bool>(broker.ObserveStop(), send, refusal);
}

}  // namespace battle
