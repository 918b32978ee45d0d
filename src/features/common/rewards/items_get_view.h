// The window of the item-get popup. Open it with ItemGet.

#pragma once

#include "features/common/rewards/bonus_icon_view.h"
#include "features/common/rewards/experience/job_experience_progress_bar_view.h"
#include "features/common/rewards/experience/job_lv_up_view.h"
#include "features/common/rewards/item_get.h"
#include "ui/dialogs/closable_dialog.h"

namespace common {

class ItemsGetView : public engine::Component, public ui::IClosableDialogView<rx::Unit> {
 public:
  void Setup(Bonuses bonuses, const ItemGetOptions& options);

  rx::Observable<rx::Unit> ObserveClose() override { return closed; }
  rx::Disposable SetBackKey(ui::BackKeyButton) override { return ui::PressByBackKey(*buttonOk); }

 private:
  enum class Answer { Ok, Skip };
  engine::Task<> Present(Bonuses bonuses, std::optional<JobExperienceArgs> jobExp);
  engine::Task<> ShowPage(std::span<const Bonus> bonuses);
  engine::Task<> ShowJobExperience(JobExperienceArgs jobExp);
  // The player may skip the pages before the last one.
  engine::Task<Answer> UntilOk(bool offersSkip = false);

  engine::Ref<engine::SceneObject> rewardsRoot{this, "rewardsRoot"};
  engine::Ref<engine::SceneObject> pageRoot{this, "pageRoot"};
  engine::RefList<BonusIconView> iconView{this, "iconView", 5};
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<engine::Text> page{this, "page"};
  engine::Ref<engine::Text> deliveryDescriptionText{this, "deliveryDescriptionText"};
  engine::Ref<JobExperienceProgressBarView> expProgressBar{this, "expProgressBar"};
  engine::Ref<JobLvUpView> jobLvUp{this, "jobLvUp"};
  engine::Ref<engine::Button> buttonOk{this, "buttonOk"};
  engine::Ref<engine::Button> skipButton{this, "skipButton"};
  rx::Subject<rx::Unit> closed;
};

}  // namespace common
