// The dialog in which the leader changes the guild's name, which costs the guild dodos.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace guild {

class GuildEditNameDialog : public ui::ClosableDialogView<bool> {
 public:
  // Returns true if the name was changed.
  static engine::Task<bool> Ask();

  GuildEditNameDialog();
  ~GuildEditNameDialog() override;

 private:
  void Created() override;
  void Setup();
  engine::Task<> EditName();

  engine::Ref<engine::InputField> inputFieldGuildName{this, "inputFieldGuildName"};
  engine::Ref<engine::Text> guildNameText{this, "guildNameText"}, guildDodoText{this, "guildDodoText"};
  engine::Ref<engine::Button> buttonEditName{this, "buttonEditName"};
  const uint32_t price;
};

}  // namespace guild
