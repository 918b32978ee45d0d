// The repeat count and the two modes, as both settings dialogs show them.

#pragma once

#include "engine/scene/component.h"
#include "features/battle/entry/rules/battle_around_setting_model.h"

namespace engine {
class CanvasGroup;
class Text;
class Toggle;
}  // namespace engine
namespace ui {
class SliderWithButton;
}

namespace battle {

class AroundCountView : public engine::Component {
 public:
  AroundCountView();
  ~AroundCountView() override;

  // Edits the model until the result is disposed. During a battle, low-battery mode is only chosen, not applied.
  rx::Disposable Bind(const AroundModelPtr& model, bool isBattle);
  bool IsLowBatteryChosen() const;

 private:
  void ShowModel(const BattleAroundSettingModel& model, bool isBattle);

  engine::Ref<ui::SliderWithButton> aroundSlider;
  engine::Ref<engine::Text> aroundNumMaxShopItemText, partyMemberAroundNumText;
  engine::Ref<engine::Toggle> lowBatteryToggle, backgroundToggle;
  engine::Ref<engine::CanvasGroup> backgroundCanvasGroup;
};

}  // namespace battle
