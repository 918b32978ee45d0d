#include "features/battle/entry/repeat/battle_around_setting_view.h"

#include "engine/rx/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/resident_view.h"

namespace battle {

BattleAroundSettingView::BattleAroundSettingView() = default;
BattleAroundSettingView::~BattleAroundSettingView() = default;

rx::Disposable BattleAroundSettingView::Open(const RepeatSettingsPtr& settings, Use use, RepeatRole role,
                                             std::function<void(bool)> decided) {
  const auto setup = [=](BattleAroundSettingView& view) { return view.Initialize(settings, use, role); };
  return ui::Owned(
      ui::ClosableDialog<BattleAroundSettingView>::Builder(ui::ResidentView<BattleAroundSettingView>(), setup)
          .SetButtonAction(std::move(decided))
          .KeepAcrossScenes()  // the run continues in the next scene
          .BuildOnWindow());
}

rx::Disposable BattleAroundSettingView::Initialize(const RepeatSettingsPtr& settings, Use use, RepeatRole role) {
  const bool isInRun = use == Use::InRun;
  count->Object().SetActive(use != Use::Conditions);
  rewardObject->SetActive(isInRun);
  const bool isMember = role == RepeatRole::Member;
  conditions->SetActive(!isMember);  // only the leader's apply
  annonceObject->SetActive(!isInRun && !isMember);
  startButton->Object().SetActive(!isInRun);
  endButton->Object().SetActive(isInRun && !isMember);
  continueButton->Object().SetActive(isInRun);

  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  if (use != Use::Conditions) *bindings << count->Bind(settings, role, isInRun);
  if (isInRun) FollowRun(*bindings);
  BindStopConditions(settings, *bindings);
  *bindings << startButton->ObserveClick().Subscribe([this](rx::Unit) { SendResult(true); });
  *bindings << endButton->ObserveClick().Subscribe([this](rx::Unit) { SendResult(false); });
  *bindings << continueButton->ObserveClick().Subscribe([this, settings](rx::Unit) {
    settings->Switch(RepeatSettings::Mode::LowBattery, count->IsLowBatteryChosen());
    SendResult(true);
  });
  *bindings << ObserveCloseClicked().Subscribe([this, isInRun](rx::Unit) { SendResult(isInRun); });
  return rx::Disposable([bindings] { bindings->Dispose(); });
}

// Closes the dialog at the end of the run.
void BattleAroundSettingView::FollowRun(rx::CompositeDisposable& bindings) {
  bindings << RepeatRun::ObserveRewards().Subscribe(
      [this](const common::Bonuses& won) { common::ShowBonusList(*rewards, won); });
  bindings << RepeatRun::ObserveActive().Subscribe([this](bool isActive) {
    if (!isActive) SendResult(false);
  });
}

// A background run only supports the first of these conditions. The others are shown as off, but keep their value.
void BattleAroundSettingView::BindStopConditions(const RepeatSettingsPtr& settings, rx::CompositeDisposable& bindings) {
  const auto always = [] { return true; };
  const auto inOwnRun = [settings] { return settings->mode != RepeatSettings::Mode::Background; };
  const auto bind = [&](engine::Toggle& toggle, bool& option, const auto& applies) {
    const auto isShownOn = [settings, &option, applies] { return option && applies(); };
    bindings << rx::EveryValueChanged<bool>(isShownOn).Subscribe([&toggle](bool isOn) { toggle.SetOn(isOn); });
    bindings << toggle.ObserveOn().Subscribe([settings, &option, applies](bool isOn) {
      if (applies()) option = isOn;
    });
  };
  bind(*deadEndToggle, settings->isDeadEnd, always);
  bind(*characterMaxEndToggle, settings->isCharacterMaxEnd, inOwnRun);
  bind(*accessoryMaxEndToggle, settings->isAccessoryMaxEnd, inOwnRun);
  bind(*bagMaxEndToggle, settings->isBagMaxEnd, inOwnRun);
  bind(*levelMaxEndToggle, settings->isLevelMaxEnd, inOwnRun);
  bindings << rx::EveryValueChanged<bool>(inOwnRun).Subscribe([this](bool apply) {
    maxEndCanvasGroup->SetInteractable(apply);
    maxEndCanvasGroup->SetAlpha(apply ? 1 : 0.5f);
  });
}

SimpleBattleAroundSettingDialog::~SimpleBattleAroundSettingDialog() = default;

rx::Disposable SimpleBattleAroundSettingDialog::Create(const RepeatSettingsPtr& settings, std::function<void()> start,
                                                       std::function<void()> closed) {
  using View = SimpleBattleAroundSettingDialog;
  return ui::Owned(ui::ClosableDialog<View>::Builder(ui::ResidentView<View>(),
                                                     [=](View& view) { return view.Setup(settings, start); })
                       .SetClosedAction(std::move(closed))
                       .BuildOnWindow());
}

rx::Disposable SimpleBattleAroundSettingDialog::Setup(const RepeatSettingsPtr& settings,
                                                      const std::function<void()>& start) {
  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  *bindings << count->Bind(settings, RepeatRole::Alone, false);
  *bindings << ObserveCloseClicked().Subscribe([this](rx::Unit) { SendResult(); });
  *bindings << advancedSettingButton->ObserveClick().Subscribe([settings, &owner = *bindings](rx::Unit) {
    owner << BattleAroundSettingView::Open(settings, BattleAroundSettingView::Use::Conditions);
  });
  *bindings << startButton->ObserveClick().Subscribe([this, start](rx::Unit) {
    start();
    SendResult();
  });
  return rx::Disposable([bindings] { bindings->Dispose(); });
}

}  // namespace battle
