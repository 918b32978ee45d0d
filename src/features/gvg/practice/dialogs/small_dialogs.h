// The smaller dialogs of the room search: its filter, a room's password, and the guild's past practice battles.

#pragma once

#include "engine/ui/input_field.h"
#include "features/gvg/bidding/battle_history_view.h"
#include "features/gvg/practice/requests/gvg_training.h"
#include "features/gvg/practice/training_condition_choices.h"
#include "ui/dialogs/open_closable.h"

namespace gvg {

class GvGTrainingConditionFilterDialogView : public ui::ClosableDialogView<std::optional<TrainingConditions>> {
 public:
  // Returns none if the player cancels.
  static engine::Task<std::optional<TrainingConditions>> Ask(std::shared_ptr<GvGTraining> training,
                                                             TrainingConditions current);

 private:
  void Created() override;

  engine::Ref<GvGTrainingConditionChoicesView> conditions{this, "conditions"};
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"}, buttonDecide{this, "buttonDecide"};
};

class GvGTrainingPasswordInputDialogView : public ui::ClosableDialogView<std::string> {
 public:
  static engine::Task<std::string> Ask();  // empty if the player cancels

 private:
  void Created() override;

  engine::Ref<engine::InputField> inputPassword{this, "inputPassword"};
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"}, buttonMatchRequest{this, "buttonMatchRequest"};
};

class GvGTrainingHistoryDialogView : public ui::InformationDialogView {
 public:
  static engine::Task<> Open(std::shared_ptr<const proto::GvgHistoryList> history);

 private:
  engine::Ref<engine::SceneObject> rootEmptyList{this, "rootEmptyList"};
  engine::Ref<ui::VerticalScrollView> scrollList{this, "scrollList"};
  std::optional<ui::ScrollListController<GvGBiddingBattleFieldHistoryNodeView, proto::GvgHistory>> rows;
};

}  // namespace gvg
