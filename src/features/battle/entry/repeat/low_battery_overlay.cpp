#include "features/battle/entry/repeat/low_battery_overlay.h"

#include "app/stored_data/stored_context.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/items/inventory/rules/inventory_possession.h"
#include "proto/stored_data.pb.h"
#include "ui/device_status/low_battery_mode_view.h"
#include "ui/marquee/general_marquee.h"
#include "ui/sounds/mute.h"

namespace battle {
namespace {

struct Shown {
  const items::LightweightInventory inventory{app::StoredContext::Instance()};
  rx::CompositeDisposable connections;
};

}  // namespace

rx::Guard ShowLowBatteryOverlay(uint32_t jobId) {
  auto* const overlay = ui::OpenLowBatteryMode();
  if (!overlay) return {};
  const auto shown = std::make_shared<Shown>();
  const auto showAlert = [&, view = engine::Weak(*overlay)](const rx::Observable<bool>& isFull,
                                                            void (ui::LowBatteryModeView::*enable)(bool)) {
    shown->connections << isFull.Subscribe([view, enable](bool isOn) {
      if (view) (*view.*enable)(isOn);
    });
  };
  showAlert(app::StoredContext::Instance().ObserveStoredData<proto::StoredJob>().Select(
                [jobId](const auto&) { return IsJobLevelMax(jobId); }),
            &ui::LowBatteryModeView::EnableAlertLevelMax);
  showAlert(shown->inventory.Character().ObserveMax(), &ui::LowBatteryModeView::EnableAlertCharacterMax);
  showAlert(shown->inventory.Accessory().ObserveMax(), &ui::LowBatteryModeView::EnableAlertAccessoryMax);
  showAlert(shown->inventory.Bag().ObserveMax(), &ui::LowBatteryModeView::EnableAlertBagMax);
  shown->connections << overlay->ObserveInputEndRequest().Subscribe([](rx::Unit) {
    RepeatRun::SetLowBatteryMode(false);
  }) << overlay->ObserveInputOpenDialog().Subscribe([](rx::Unit) { RepeatRun::OpenSettings(); })
                     << ui::GeneralMarquee::Instance().Suspend() << ui::Mute() << overlay->ContinueMode();
  return rx::Guard([shown] { shown->connections.Dispose(); });
}

}  // namespace battle
