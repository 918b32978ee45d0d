// The levels of the season pass, and their animation when the player has risen.

#pragma once

#include "engine/task/task.h"
#include "engine/ui/button.h"
#include "features/economy/passes/season/step_view.h"
#include "proto/common.pb.h"
#include "ui/lists/scroll_list_controller.h"

namespace pmaster {
class SeasonPass;
}
namespace ui {
class CommonButtonCurrencyView;
class ScreenTap;
class TapToSkip;
}  // namespace ui

namespace economy {

class SeasonLevelView;

class SeasonStepListView : public engine::Component {
 public:
  using Received = google::protobuf::RepeatedPtrField<proto::RewardInfo>;

  SeasonStepListView();
  ~SeasonStepListView() override;

  void Setup(const pmaster::SeasonPass& season, ui::ScreenTap& skipArea);
  void SetEnded(bool value);
  // Animates the levels gained since the last display, then shows the rewards.
  engine::Task<> ShowChange(Received received);

 private:
  using Record = puser::SeasonPass;

  engine::Task<> PlayLevelUp(const Record& after, const ui::TapToSkip& skip);
  engine::Task<> FillGauge(double from, uint32_t to, uint32_t level, const ui::TapToSkip& skip);
  engine::Task<> PlayReceived(const Record& after, const ui::TapToSkip& skip);
  engine::Task<> BuyLevels();
  engine::Task<> BuyPremiumPass();
  engine::Task<bool> TellIfEnded();

  void ShowRecord(const Record& record);
  void ShowGauge(double totalExp);
  void Refresh();
  StepView* FindStep(uint32_t level) const;

  engine::Ref<SeasonLevelView> levelView{this, "levelView"};
  engine::Ref<ui::HorizontalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::Button> levelUpButton{this, "levelUpButton"};
  engine::Ref<ui::CommonButtonCurrencyView> premiumPassButton{this, "premiumPassButton"};
  engine::Weak<ui::ScreenTap> skipArea;
  std::optional<ui::ScrollListController<StepView, SeasonStep>> list;
  std::shared_ptr<const SeasonSteps> steps;
  uint32_t seasonId = 0, premiumPrice = 0, shownExp = 0;
  SeasonPassState state;
  bool hasEnded = false;
};

}  // namespace economy
