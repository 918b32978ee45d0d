// Asks other players for help in a raid, with a post in the world, guild or group chat.

#pragma once

#include "engine/task/task_owner.h"
#include "features/social/chat/requests/chat_submit_utility.h"
#include "ui/dialogs/closable_dialog.h"

namespace social {

class ReinforcementDialogView : public ui::ClosableDialogView<> {
 public:
  // Disposing the result closes the dialog. A party without a raid sees a message instead.
  static rx::Disposable Open();

 private:
  void Created() override;
  engine::Task<> Post(ChatSubmitUtility::Outcome post);
  void SetInteractable(bool isInteractable);

  engine::Ref<engine::Button> world{this, "World"}, group{this, "Group"}, guild{this, "Guild"};
  engine::Ref<engine::SceneObject> noGuildNote{this, "noGuildNote"};
};

}  // namespace social
