// Gives the player's guild another name, for some of the guild's dodo.

#pragma once

#include "ui/dialogs/closable_dialog.h"

namespace engine {
class InputField;
class Text;
}  // namespace engine

namespace guild {

class GuildEditNameDialog : public ui::ClosableDialogView<bool> {
 public:
  // Whether the guild has a new name.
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
