#include "features/common/header/status/device_status.h"

#include "engine/scene/scene_object.h"

namespace common {

void DeviceStatus::Started() {
  reachabilityPresenter.emplace(*reachability);
  signalLevelPresenter.emplace(*signalLevel);
  experience->Bind(showExpMode);
  subscriptions << [this] {
    reachabilityPresenter.reset();
    signalLevelPresenter.reset();
  };
}

}  // namespace common
