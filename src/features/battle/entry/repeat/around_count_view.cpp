#include "features/battle/entry/repeat/around_count_view.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "ui/controls/slider_with_button.h"

namespace battle {

AroundCountView::AroundCountView()
    : aroundSlider(this, "aroundSlider"),
      aroundNumMaxShopItemText(this, "aroundNumMaxShopItemText"),
      partyMemberAroundNumText(this, "partyMemberAroundNumText"),
      lowBatteryToggle(this, "lowBatteryToggle"),
      backgroundToggle(this, "backgroundToggle"),
      backgroundCanvasGroup(this, "backgroundCanvasGroup") {}
AroundCountView::~AroundCountView() = default;

rx::Disposable AroundCountView::Bind(const AroundModelPtr& model, bool isBattle) {
  aroundSlider->Object().SetActive(!model->isPartyMember);
  partyMemberAroundNumText->Object().SetActive(model->isPartyMember);
  aroundNumMaxShopItemText->Object().SetActive(!model->isPartyMember && model->aroundNumMaxShopItem > 0);
  aroundNumMaxShopItemText->SetText(app::Term("Dungeon/LabelBattleAroundNumAdd", model->aroundNumMaxShopItem));
  backgroundCanvasGroup->Object().SetActive(!isBattle && !model->IsParty());
  aroundSlider->SetLimit(1, static_cast<float>(std::max(1, model->aroundNumMaxTotal)));
  lowBatteryToggle->SetOn(model->IsLowBatteryMode());
  ShowModel(*model, isBattle);

  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  *bindings << aroundSlider->ObserveValue().Skip(1).Subscribe([model](const ui::SliderValueEvent& value) {
    if (!model->isPartyMember && model->aroundNum > 0) model->aroundNum = static_cast<int32_t>(value.current);
  });
  // The run and a party's leader change the model too.
  *bindings << rx::EveryFrame().Subscribe([this, model, isBattle](rx::Unit) { ShowModel(*model, isBattle); });
  if (!isBattle) {
    *bindings << lowBatteryToggle->ObserveOn().Subscribe([model](bool isOn) { model->SetLowBatteryMode(isOn); });
    *bindings << backgroundToggle->ObserveOn().Subscribe([model](bool isOn) { model->SetBackgroundMode(isOn); });
  }
  return rx::Disposable([bindings] { bindings->Dispose(); });
}

bool AroundCountView::IsLowBatteryChosen() const { return lowBatteryToggle->IsOn(); }

void AroundCountView::ShowModel(const BattleAroundSettingModel& model, bool isBattle) {
  aroundSlider->SetValue(static_cast<float>(model.aroundNum));
  partyMemberAroundNumText->SetText(app::Term("Battle/AroundLeaderCount", model.aroundNum));
  if (isBattle) return;
  const bool allowsBackground = model.aroundNum >= 2 && !model.IsParty();
  lowBatteryToggle->SetOn(model.IsLowBatteryMode());
  backgroundToggle->SetOn(model.IsBackgroundMode() && allowsBackground);
  backgroundCanvasGroup->SetInteractable(allowsBackground);
  backgroundCanvasGroup->SetAlpha(allowsBackground ? 1 : 0.5f);
}

}  // namespace battle
