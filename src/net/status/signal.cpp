#include "net/status/signal.h"

#include "engine/rx/time.h"
#include "net/status/reachability.h"
#include "realtime/service/realtime_client.h"

namespace net {
namespace {

SignalLevel Level() {
  const auto rtt = realtime::RealtimeClient::Current().RoundTripTime();
  return Reachability::NotReachable() || !rtt ? SignalLevel::Unknown : Signal::CalcSignalLevel(*rtt);
}

}  // namespace

SignalLevel Signal::CalcSignalLevel(double rtt) {
  if (rtt < 50) return SignalLevel::High;
  if (rtt < 100) return SignalLevel::MiddleHigh;
  if (rtt < 300) return SignalLevel::MiddleLow;
  return SignalLevel::Low;
}

rx::Observable<SignalLevel> Signal::ObserveLevel() {
  constexpr double kSecond = 1;
  return engine::rx::Timer(0, kSecond).Select([](uint64_t) { return Level(); }).DistinctUntilChanged();
}

}  // namespace net
