/*
 * Translates between the potion menu and the messages that carry its settings. An action only
 * creates an input; the package, and with it the streams of the rows, changes in Apply.
 */
#include "features/battle/state/rules/commands/potion_menu_model.h"

#include "engine/rx/time.h"

namespace battle {

using realtime::messages::PotionSettingInput;
using realtime::messages::PotionSettingType;

PotionSettingInput PotionMenuModel::ToggleAutoInput() const {
  // Sends the opposite of the current setting: 0 if automatic use is on, otherwise 1.
  return {AutoType(), static_cast<uint8_t>(package.IsAuto() ? 0 : 1)};
}

PotionSettingInput PotionMenuModel::RankInput(int32_t rank) const { return {RankType(), static_cast<uint8_t>(rank)}; }

void PotionMenuModel::Apply(const PotionSettingInput& echo) {
  if (echo.type == AutoType()) package.ChangeAuto(echo.value == 1);
  if (echo.type == RankType()) package.ChangeRank(echo.value);
}

rx::Observable<rx::Unit> PotionMenuModel::ObserveBecoming(bool open) const {
  return isOpen.Observe().Skip(1).Where([open](bool value) { return value == open; }).AsUnit();
}

PotionSettingType PotionMenuModel::AutoType() const {
  // Each type other than Mp, even None, uses the HP settings. RankType must make the same choice.
  return package.Type() == PotionType::Mp ? PotionSettingType::MpAuto : PotionSettingType::HpAuto;
}

PotionSettingType PotionMenuModel::RankType() const {
  return package.Type() == PotionType::Mp ? PotionSettingType::MpRank : PotionSettingType::HpRank;
}

rx::Observable<bool> PotionMenuItemModel::ObservableSelectChanged() const {
  // Copies the rank, so the stream doesn't depend on this row object.
  return package.ObservableRankChanged().Select([own = Rank()](int32_t rank) { return rank == own; });
}

rx::Observable<int32_t> PotionMenuItemModel::ObservableCountChanged() const {
  // Captures the potion itself and not `this`, so the row may go before the subscription does.
  return rx::EveryValueChanged<int32_t>([&stock = potion] { return stock.num; });
}

}  // namespace battle
