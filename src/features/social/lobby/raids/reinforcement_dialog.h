// Asks other players to help in a raid, with a post to the world's chat, the guild's, or one of the player's groups.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "ui/dialogs/closable_dialog.h"

namespace social {

class ReinforcementDialogView : public ui::ClosableDialogView<> {
 public:
  // Closed with the subscription. A party without a raid gets a message instead.
  static rx::Disposable Open();

 private:
  void Created() override;
  engine::Task<> Post(ChatSubmitUtility::Outcome post);
  void SetInteractable(bool isInteractable);

  engine::Ref<engine::Button> world{this, "World"}, group{this, "Group"}, guild{this, "Guild"};
};

}  // namespace social
