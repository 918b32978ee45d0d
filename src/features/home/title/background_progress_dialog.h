// Battles that the server still fights for the player: how far they are, what they brought, and the way to stop them.
// The result says whether they were stopped.

#pragma once

#include "engine/values/date_time.h"
#include "ui/dialogs/confirm_dialog.h"
#include "ui/lists/scroll_view.h"

namespace engine {
class Text;
}
namespace proto {
class BackgroundStatus;
}

namespace home {

// How long the rest will take if it goes on like this; none while no battle is done.
std::optional<engine::TimeSpan> RemainingTime(const proto::BackgroundStatus& status, engine::DateTime now);

class BackgroundProgressDialog : public ui::ConfirmDialogView<int> {
 public:
  BackgroundProgressDialog();
  ~BackgroundProgressDialog() override;

  static engine::Task<bool> Open(const BackgroundProgressDialog& original, proto::BackgroundStatus status);
  void Setup(const proto::BackgroundStatus& status);

 protected:
  void Created() override;

 private:
  engine::Ref<engine::Text> completedNumText{this, "completedNumText"};
  engine::Ref<engine::Text> winNumText{this, "winNumText"};
  engine::Ref<engine::Text> loseNumText{this, "loseNumText"};
  engine::Ref<engine::Text> scheduledEndTime{this, "scheduledEndTime"};
  engine::Ref<ui::VerticalScrollView> rewardScrollView{this, "rewardScrollView"};
  engine::Ref<engine::SceneObject> emptyRewardObj{this, "emptyRewardObj"};
};

}  // namespace home
