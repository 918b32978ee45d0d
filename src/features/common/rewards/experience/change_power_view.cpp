#include "features/common/rewards/experience/change_power_view.h"

#include "engine/scene/instantiate.h"
#include "engine/task/waits.h"
#include "ui/messages/fighting_power_dialog_view.h"
#include "ui/resident_view.h"

namespace common {

void ChangePowerView::Show(uint32_t previous, uint32_t current) {
  if (previous != current) popups << ShowPopup(previous, current).Owned();
}

engine::Task<> ChangePowerView::ShowPopup(uint32_t previous, uint32_t current) {
  auto& popup = engine::InstantiateChild(ui::ResidentView<ui::FightingPowerDialogView>(), Object());
  const rx::Guard remove([view = engine::Weak<engine::SceneObject>(&popup.Object()), exit = onExit]() mutable {
    if (view) view->Destroy();
    exit.OnCompleted();
  });
  popup.SetValue(static_cast<int>(previous), static_cast<int>(current));
  co_await engine::EndOf(popup.ObserveEnd());
  co_await engine::Seconds(exitStandbyExtensionSeconds);
}

}  // namespace common
