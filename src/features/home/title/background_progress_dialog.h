// Shows the progress and the rewards of battles that the server fights in the background, and lets the player stop
// them.
// Returns true if they were stopped.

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

// Estimates the time for the remaining battles; none before the first battle has ended.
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
