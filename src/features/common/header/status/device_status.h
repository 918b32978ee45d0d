// The strip with the time, the battery, the network and the player's experience. It follows all of them by itself.

#pragma once

#include "features/common/rewards/experience/player_exp_view.h"
#include "ui/device_status/clock_and_battery.h"
#include "ui/device_status/network_views.h"

namespace common {

class DeviceStatus : public engine::Component {
 private:
  void Started() override;

  engine::Setting<PlayerExpView::ShowMode> showExpMode{this, "showExpMode", PlayerExpView::ShowMode::Show};
  engine::Ref<ui::ClockView> clock{this, "clock"};
  engine::Ref<ui::BatteryView> battery{this, "battery"};
  engine::Ref<ui::ReachabilityView> reachability{this, "reachability"};
  engine::Ref<ui::SignalLevelView> signalLevel{this, "signalLevel"};
  engine::Ref<PlayerExpView> experience{this, "experience"};
  std::optional<ui::ReachabilityPresenter> reachabilityPresenter;
  std::optional<ui::SignalLevelPresenter> signalLevelPresenter;
};

}  // namespace common
