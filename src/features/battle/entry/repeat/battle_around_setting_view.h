// The dialogs in which repeat battles are set up, and in which a run is continued or ended.

#pragma once

#include "features/battle/entry/repeat/around_count_view.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_view.h"

namespace battle {

// All settings. Starting makes the model active; ending a run, or cancelling before it, makes it inactive.
class BattleAroundSettingView : public ui::ClosableDialogView<> {
 public:
  enum class ViewMode { Full, Simple };  // Simple: only the stop conditions

  BattleAroundSettingView();
  ~BattleAroundSettingView() override;

  static rx::Disposable Open(const AroundModelPtr& model, bool isBattle, ViewMode viewMode,
                             std::function<void()> closed = {});

 private:
  rx::Disposable Initialize(const AroundModelPtr& model, bool isBattle, ViewMode viewMode);
  void BindStopConditions(const AroundModelPtr& model, rx::CompositeDisposable& bindings);
  void BindButtons(const AroundModelPtr& model, bool isBattle, rx::CompositeDisposable& bindings);
  void ShowRewards(const BattleAroundSettingModel& model);

  engine::Ref<AroundCountView> count;
  engine::Ref<engine::Toggle> deadEndToggle, characterMaxEndToggle, accessoryMaxEndToggle, bagMaxEndToggle,
      levelMaxEndToggle;
  engine::Ref<engine::CanvasGroup> maxEndCanvasGroup;
  engine::Ref<engine::SceneObject> rewardObject, annonceObject;
  engine::Ref<ui::HorizontalScrollView> rewards;
  engine::Ref<engine::Button> startButton, endButton, continueButton;
};

// The count and the modes, before a run.
class SimpleBattleAroundSettingDialog : public ui::ClosableDialogView<> {
 public:
  SimpleBattleAroundSettingDialog();
  ~SimpleBattleAroundSettingDialog() override;

  static rx::Disposable Create(const AroundModelPtr& model, std::function<void()> start,
                               std::function<void()> closed = {});

 private:
  rx::Disposable Setup(const AroundModelPtr& model, const std::function<void()>& start);

  engine::Ref<AroundCountView> count;
  engine::Ref<engine::Button> startButton, advancedSettingButton;
};

}  // namespace battle
