// The leaders' message to all members. The leader and the deputies can edit it.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class InputField;
}

namespace guild {

class GuildOperationEditDialogView : public ui::ClosableDialogView<> {
 public:
  static engine::Task<> Open();

  GuildOperationEditDialogView();
  ~GuildOperationEditDialogView() override;

 private:
  void Created() override;
  void Setup();
  engine::Task<> Save();
  engine::Task<> Exit();

  std::string savedText;  // in the form that the text field shows
  engine::Ref<engine::InputField> inputText{this, "inputText"};
  engine::Ref<engine::Button> buttonSave{this, "buttonSave"};
};

}  // namespace guild
