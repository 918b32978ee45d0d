#include "features/battle/entry/repeat/around_count_view.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "ui/controls/slider_with_button.h"

namespace battle {

using Mode = RepeatSettings::Mode;

AroundCountView::AroundCountView() = default;
AroundCountView::~AroundCountView() = default;

rx::Disposable AroundCountView::Bind(const RepeatSettingsPtr& settings, RepeatRole role, bool isInRun) {
  aroundSlider->Object().SetActive(role != RepeatRole::Member);
  partyMemberAroundNumText->Object().SetActive(role == RepeatRole::Member);
  backgroundCanvasGroup->Object().SetActive(!isInRun && role == RepeatRole::Alone);
  // Stays while its text comes and goes, or the switches below would move with the slider.
  const bool mayHaveExtra = role != RepeatRole::Member && settings->maxBattles > BaseRepeatBattles();
  aroundNumMaxShopItemText->Object().SetActive(mayHaveExtra);
  aroundSlider->SetLimit(1, static_cast<float>(std::max(1, settings->maxBattles)));
  ShowModes(*settings, role);  // must come first, because toggles emit their value when they are observed

  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  // Follows changes by the run and by the leader of a party.
  *bindings << rx::EveryValueChanged<int32_t>([settings] {
                 return settings->battles;
               }).Subscribe([this](int32_t battles) { ShowBattles(battles); });
  *bindings << aroundSlider->ObserveValue().Skip(1).Subscribe([settings, role](const ui::SliderValueEvent& value) {
    if (role != RepeatRole::Member && settings->battles > 0) settings->battles = static_cast<int32_t>(value.current);
  });
  if (isInRun) return rx::Disposable([bindings] { bindings->Dispose(); });
  *bindings << rx::EveryFrame().Subscribe([this, settings, role](rx::Unit) { ShowModes(*settings, role); });
  *bindings << lowBatteryToggle->ObserveOn().Subscribe(
      [settings](bool isOn) { settings->Switch(Mode::LowBattery, isOn); });
  *bindings << backgroundToggle->ObserveOn().Subscribe(
      [settings](bool isOn) { settings->Switch(Mode::Background, isOn); });
  return rx::Disposable([bindings] { bindings->Dispose(); });
}

bool AroundCountView::IsLowBatteryChosen() const { return lowBatteryToggle->IsOn(); }

void AroundCountView::ShowBattles(int32_t battles) {
  aroundSlider->SetValue(static_cast<float>(battles));
  partyMemberAroundNumText->SetText(app::Term("Battle/AroundLeaderCount", battles));
  const int32_t extra = battles - BaseRepeatBattles();
  aroundNumMaxShopItemText->SetText(extra > 0 ? app::Term("Dungeon/LabelBattleAroundNumAdd", extra).ToString() : "");
}

void AroundCountView::ShowModes(const RepeatSettings& settings, RepeatRole role) {
  const bool allowsBackground = settings.battles >= 2 && role == RepeatRole::Alone;
  lowBatteryToggle->SetOn(settings.mode == Mode::LowBattery);
  backgroundToggle->SetOn(settings.mode == Mode::Background && allowsBackground);
  backgroundCanvasGroup->SetInteractable(allowsBackground);
  backgroundCanvasGroup->SetAlpha(allowsBackground ? 1 : 0.5f);
}

}  // namespace battle
