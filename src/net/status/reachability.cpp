#include "net/status/reachability.h"

#include "engine/device/services.h"

namespace net {

void Reachability::Update() { Property().Set(engine::AppServices().device->Reachability()); }

rx::ReactiveProperty<Reachability::State>& Reachability::Property() {
  static rx::ReactiveProperty<State> state;
  return state;
}

}  // namespace net
