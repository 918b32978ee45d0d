// The dialogs for setting up, continuing and ending repeat battles.

#pragma once

#include "features/battle/entry/repeat/around_count_view.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/lists/scroll_view.h"

namespace battle {

// The dialog with all settings. Returns whether the player has started or continued the run.
class BattleAroundSettingView : public ui::ClosableDialogView<bool> {
 public:
  enum class Use {
    BeforeRun,
    Conditions,  // only the conditions for stopping
    InRun,       // also the rewards of the run
  };

  BattleAroundSettingView();
  ~BattleAroundSettingView() override;

  static rx::Disposable Open(const RepeatSettingsPtr& settings, Use use, RepeatRole role = RepeatRole::Alone,
                             std::function<void(bool isWanted)> decided = {});

 private:
  rx::Disposable Initialize(const RepeatSettingsPtr& settings, Use use, RepeatRole role);
  void BindStopConditions(const RepeatSettingsPtr& settings, rx::CompositeDisposable& bindings);
  void FollowRun(rx::CompositeDisposable& bindings);

  engine::Ref<AroundCountView> count{this, "count"};
  engine::Ref<engine::Toggle> deadEndToggle{this, "deadEndToggle"};
  engine::Ref<engine::Toggle> characterMaxEndToggle{this, "characterMaxEndToggle"};
  engine::Ref<engine::Toggle> accessoryMaxEndToggle{this, "accessoryMaxEndToggle"};
  engine::Ref<engine::Toggle> bagMaxEndToggle{this, "bagMaxEndToggle"};
  engine::Ref<engine::Toggle> levelMaxEndToggle{this, "levelMaxEndToggle"};
  engine::Ref<engine::CanvasGroup> maxEndCanvasGroup{this, "maxEndCanvasGroup"};
  engine::Ref<engine::SceneObject> conditions{this, "conditions"};
  engine::Ref<engine::SceneObject> rewardObject{this, "rewardObject"}, annonceObject{this, "annonceObject"};
  engine::Ref<ui::HorizontalScrollView> rewards{this, "rewards"};
  engine::Ref<engine::Button> startButton{this, "startButton"};
  engine::Ref<engine::Button> endButton{this, "endButton"};
  engine::Ref<engine::Button> continueButton{this, "continueButton"};
};

// The dialog with the number of battles and the modes, for the start of a run.
class SimpleBattleAroundSettingDialog : public ui::ClosableDialogView<> {
 public:
  ~SimpleBattleAroundSettingDialog() override;

  static rx::Disposable Create(const RepeatSettingsPtr& settings, std::function<void()> start,
                               std::function<void()> closed = {});

 private:
  rx::Disposable Setup(const RepeatSettingsPtr& settings, const std::function<void()>& start);

  engine::Ref<AroundCountView> count{this, "count"};
  engine::Ref<engine::Button> startButton{this, "startButton"}, advancedSettingButton{this, "advancedSettingButton"};
};

}  // namespace battle
