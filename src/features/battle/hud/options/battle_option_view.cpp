#include "features/battle/hud/options/battle_option_view.h"

#include "app/save_data/save_data.h"
#include "app/text/localized_format_string.h"
#include "engine/text/format.h"
#include "scene/back_key_event.h"

namespace battle {

void BattleOptionView::Created() {
  isTapedSpeedButton = app::SaveData::Instance().GetData(app::SaveDataKey::TapedHighSpeedButton, false);
  subscriptions << speedButton->ObserveClick().Subscribe([this](auto) {
    if (!speedEffectFirstGuide->IsActive()) return;
    isTapedSpeedButton = true;
    app::SaveData::Instance().SetData(app::SaveDataKey::TapedHighSpeedButton, true);
    Refresh();
  });
  Refresh();
}

void BattleOptionView::Refresh() {
  menuButton->SetInteractable(menuButtonInteractable && !isMenuSafeMode);
  cameraButton->SetInteractable(cameraButtonInteractable && isCameraChangeable && !isMenuSafeMode);
  chatButton->SetInteractable(chatButtonInteractable && !isMenuSafeMode);
  speedEffect->SetActive(speedButton->IsInteractable() && isHighSpeeding);
  speedEffectFirstGuide->SetActive(speedButton->IsInteractable() && !isTapedSpeedButton);
}

void BattleOptionView::SetMenuButtonInteractable(bool on) {
  menuButtonInteractable = on;
  Refresh();
}

void BattleOptionView::SetCameraButtonInteractable(bool on) {
  cameraButtonInteractable = on;
  Refresh();
}

void BattleOptionView::SetChatButtonInteractable(bool on) {
  chatButtonInteractable = on;
  Refresh();
}

void BattleOptionView::OnChangeSafeMode(bool safe) {
  isMenuSafeMode = safe;
  Refresh();
}

void BattleOptionView::SetHighSpeedButtonInteractable(bool on) {
  speedButton->SetInteractable(on);
  Refresh();
}

void BattleOptionView::EnableCameraButton(bool on) {
  isCameraChangeable = on;
  Refresh();
}

void BattleOptionView::SetAllButtonsInteractable(bool on) {
  SetAutoButtonInteractable(on);
  SetHighSpeedButtonInteractable(on);
  SetMenuButtonInteractable(on);
  SetCameraButtonInteractable(on);
  SetChatButtonInteractable(on);
}

void BattleOptionView::ChangeAuto(AutoMode mode) {
  autoLabel->SetText(app::Term(engine::Format("Battle/AutoMode{0}", static_cast<int>(mode))));
  const bool isChange = shownAutoMode && shownAutoMode != mode;
  if (isChange) autoNote->Show(app::Term(engine::Format("Battle/AutoModeNote{0}", static_cast<int>(mode))).ToString());
  shownAutoMode = mode;
  autoEffect->SetActive(mode >= AutoMode::FullAutoSwitchOff);
}

void BattleOptionView::ChangeHighSpeed(HighSpeed speed) {
  isHighSpeeding = speed != HighSpeed::Normal;
  speedLabel->SetText(app::Term("Battle/LabelSpeed", TimeScaleOf(speed)));
  Refresh();
}

rx::Disposable BattleOptionView::BindBackKey() { return scene::BackKeyEvent::RedirectTo(*menuButton); }

}  // namespace battle
