// Asks for the message that accompanies a request to join a guild.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class InputField;
}

namespace guild {

class GuildJoinRequestDialogView : public ui::ClosableDialogView<std::optional<std::string>> {
 public:
  // None if the player closes the dialog.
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
