#include "features/battle/entry/repeat/battle_around_setting_view.h"

#include "app/text/localized_format_string.h"
#include "engine/rx/time.h"
#include "engine/ui/canvas.h"
#include "engine/ui/text.h"
#include "engine/ui/toggle.h"
#include "features/battle/entry/repeat/battle_around_presenter.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "ui/dialogs/show_on_window.h"
#include "ui/resident_view.h"

namespace battle {

BattleAroundSettingView::BattleAroundSettingView()
    : count(this, "count"),
      deadEndToggle(this, "deadEndToggle"),
      characterMaxEndToggle(this, "characterMaxEndToggle"),
      accessoryMaxEndToggle(this, "accessoryMaxEndToggle"),
      bagMaxEndToggle(this, "bagMaxEndToggle"),
      levelMaxEndToggle(this, "levelMaxEndToggle"),
      maxEndCanvasGroup(this, "maxEndCanvasGroup"),
      rewardObject(this, "rewardObject"),
      annonceObject(this, "annonceObject"),
      rewards(this, "rewards"),
      startButton(this, "startButton"),
      endButton(this, "endButton"),
      continueButton(this, "continueButton") {}
BattleAroundSettingView::~BattleAroundSettingView() = default;

rx::Disposable BattleAroundSettingView::Open(const AroundModelPtr& model, bool isBattle, ViewMode viewMode,
                                             std::function<void()> closed) {
  const auto setup = [=](BattleAroundSettingView& view) { return view.Initialize(model, isBattle, viewMode); };
  return ui::Owned(
      ui::ClosableDialog<BattleAroundSettingView>::Builder(ui::ResidentView<BattleAroundSettingView>(), setup)
          .SetClosedAction(std::move(closed))
          .KeepAcrossScenes()  // the run goes on behind it
          .BuildOnWindow());
}

rx::Disposable BattleAroundSettingView::Initialize(const AroundModelPtr& model, bool isBattle, ViewMode viewMode) {
  count->Object().SetActive(viewMode == ViewMode::Full);
  rewardObject->SetActive(isBattle);
  annonceObject->SetActive(!isBattle);
  ShowRewards(*model);

  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  if (viewMode == ViewMode::Full) *bindings << count->Bind(model, isBattle);
  *bindings << model->ObserveUpdateRewards().Subscribe([this, model](rx::Unit) { ShowRewards(*model); });
  BindStopConditions(model, *bindings);
  BindButtons(model, isBattle, *bindings);
  return rx::Disposable([bindings] { bindings->Dispose(); });
}

// The server, which plays a background run, knows only the first of them. The others then look off, but stay chosen.
void BattleAroundSettingView::BindStopConditions(const AroundModelPtr& model, rx::CompositeDisposable& bindings) {
  const auto always = [] { return true; };
  const auto inOwnRun = [model] { return !model->IsBackgroundMode() || model->IsParty(); };
  const auto bind = [&](engine::Toggle& toggle, bool& option, const auto& applies) {
    const auto isShownOn = [model, &option, applies] { return option && applies(); };
    bindings << rx::EveryValueChanged<bool>(isShownOn).Subscribe([&toggle](bool isOn) { toggle.SetOn(isOn); });
    bindings << toggle.ObserveOn().Subscribe([model, &option, applies](bool isOn) {
      if (applies()) option = isOn;
    });
  };
  bind(*deadEndToggle, model->isDeadEnd, always);
  bind(*characterMaxEndToggle, model->isCharacterMaxEnd, inOwnRun);
  bind(*accessoryMaxEndToggle, model->isAccessoryMaxEnd, inOwnRun);
  bind(*bagMaxEndToggle, model->isBagMaxEnd, inOwnRun);
  bind(*levelMaxEndToggle, model->isLevelMaxEnd, inOwnRun);
  bindings << rx::EveryValueChanged<bool>(inOwnRun).Subscribe([this](bool apply) {
    maxEndCanvasGroup->SetInteractable(apply);
    maxEndCanvasGroup->SetAlpha(apply ? 1 : 0.5f);
  });
}

void BattleAroundSettingView::BindButtons(const AroundModelPtr& model, bool isBattle,
                                          rx::CompositeDisposable& bindings) {
  startButton->Object().SetActive(!isBattle);
  endButton->Object().SetActive(isBattle && !model->isPartyMember);
  continueButton->Object().SetActive(isBattle);
  const auto closeBy = [&](const rx::Observable<rx::Unit>& clicks, auto action) {
    bindings << clicks.Subscribe([this, action](rx::Unit) {
      action();
      SendResult();
    });
  };
  closeBy(startButton->ObserveClick(), [model] { model->isActive = true; });
  closeBy(endButton->ObserveClick(), [model] {
    model->isActive = false;
    if (model->isPartyLeader) model->aroundNum = 0;
    BattleAroundPresenter::UpdateAutoBattleNum();
  });
  closeBy(continueButton->ObserveClick(), [this, model] {
    model->SetLowBatteryMode(count->IsLowBatteryChosen());
    BattleAroundPresenter::UpdateAutoBattleNum();
  });
  closeBy(ObserveCloseClicked(), [model, isBattle] {
    if (!isBattle && !model->isPartyMember) model->isActive = false;
  });
}

void BattleAroundSettingView::ShowRewards(const BattleAroundSettingModel& model) {
  common::ShowBonusList(*rewards, model.BonusList());
}

SimpleBattleAroundSettingDialog::SimpleBattleAroundSettingDialog()
    : count(this, "count"), startButton(this, "startButton"), advancedSettingButton(this, "advancedSettingButton") {}
SimpleBattleAroundSettingDialog::~SimpleBattleAroundSettingDialog() = default;

rx::Disposable SimpleBattleAroundSettingDialog::Create(const AroundModelPtr& model, std::function<void()> start,
                                                       std::function<void()> closed) {
  using View = SimpleBattleAroundSettingDialog;
  return ui::Owned(
      ui::ClosableDialog<View>::Builder(ui::ResidentView<View>(), [=](View& view) { return view.Setup(model, start); })
          .SetClosedAction(std::move(closed))
          .BuildOnWindow());
}

rx::Disposable SimpleBattleAroundSettingDialog::Setup(const AroundModelPtr& model, const std::function<void()>& start) {
  const auto bindings = std::make_shared<rx::CompositeDisposable>();
  *bindings << count->Bind(model, false);
  *bindings << ObserveCloseClicked().Subscribe([this](rx::Unit) { SendResult(); });
  *bindings << advancedSettingButton->ObserveClick().Subscribe([model, &owner = *bindings](rx::Unit) {
    owner << BattleAroundSettingView::Open(model, false, BattleAroundSettingView::ViewMode::Simple);
  });
  *bindings << startButton->ObserveClick().Subscribe([this, model, start](rx::Unit) {
    model->isActive = true;
    start();
    SendResult();
  });
  return rx::Disposable([bindings] { bindings->Dispose(); });
}

}  // namespace battle
