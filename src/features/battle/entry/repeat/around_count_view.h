// The number of battles and the two modes, in both settings dialogs.

#pragma once

#include "engine/scene/component.h"
#include "features/battle/entry/rules/repeat_settings.h"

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

  // Edits `settings` until the result is disposed. During a run, low-battery mode is chosen here but not switched on.
  rx::Disposable Bind(const RepeatSettingsPtr& settings, RepeatRole role, bool isInRun);
  bool IsLowBatteryChosen() const;

 private:
  void ShowBattles(int32_t battles);
  void ShowModes(const RepeatSettings& settings, RepeatRole role);

  engine::Ref<ui::SliderWithButton> aroundSlider{this, "aroundSlider"};
  engine::Ref<engine::Text> aroundNumMaxShopItemText{this, "aroundNumMaxShopItemText"};
  engine::Ref<engine::Text> partyMemberAroundNumText{this, "partyMemberAroundNumText"};
  engine::Ref<engine::Toggle> lowBatteryToggle{this, "lowBatteryToggle"}, backgroundToggle{this, "backgroundToggle"};
  engine::Ref<engine::CanvasGroup> backgroundCanvasGroup{this, "backgroundCanvasGroup"};
};

}  // namespace battle
