// Asks what the player wants to tell a guild that approves its members.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class InputField;
}

namespace guild {

class GuildJoinRequestDialogView : public ui::ClosableDialogView<std::optional<std::string>> {
 public:
  // None if the player closes it.
  static engine::Task<std::optional<std::string>> Ask();

  GuildJoinRequestDialogView();
  ~GuildJoinRequestDialogView() override;

 private:
  void Created() override;
  engine::Task<> Confirm();

  engine::Ref<engine::InputField> inputText{this, "inputText"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};
};

}  // namespace guild
