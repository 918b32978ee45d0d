// The dialog in which a guild opens a room, where other guilds can challenge it.

#pragma once

#include "engine/ui/input_field.h"
#include "features/gvg/practice/requests/gvg_training.h"
#include "features/gvg/practice/training_condition_choices.h"
#include "ui/dialogs/closable_dialog.h"

namespace gvg {

class GvGTrainingCreateRoomDialogView : public ui::ClosableDialogView<> {
 public:
  static engine::Task<> Open(std::shared_ptr<GvGTraining> training);

 private:
  void Created() override;
  void Setup(std::shared_ptr<GvGTraining> training);
  void UpdateButton();
  engine::Task<> Create();

  engine::Ref<engine::InputField> inputFieldRoomName{this, "inputFieldRoomName"},
      inputFieldPassword{this, "inputFieldPassword"};
  engine::Ref<GvGTrainingConditionChoicesView> conditions{this, "conditions"};
  engine::Ref<engine::Button> buttonCancel{this, "buttonCancel"}, buttonCreate{this, "buttonCreate"};
  std::shared_ptr<GvGTraining> training;
};

}  // namespace gvg
