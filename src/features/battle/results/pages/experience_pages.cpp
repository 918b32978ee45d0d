#include "features/battle/results/pages/experience_pages.h"

#include "ui/tutorial_targets/tutorial_event_system.h"

namespace battle {

void SetupExperience(common::JobExperienceProgressBarView& bar, const BattleResultModel& model) {
  if (model.HasBeforeAndAfter()) return bar.Setup(model.jobExperience);
  bar.ShowCurrent(true);
}

PageFlow ExperiencePage::Setup(const BattleResultModel& model) {
  SetupExperience(*experience, model);
  // These contents have no clear-time page that waits for a tap.
  return {.shouldWait =
              model.battleType == proto::ContentsType::BattleField || model.battleType == proto::ContentsType::Arena};
}

PageFlow JobLvUpPage::Setup(const BattleResultModel& model) {
  // After an arena battle, the popup for the new rank shows the change of combat power.
  if (model.HasJobLeveledUp()) levelUp->Setup(model.jobExperience, model.HasRankedUpInArena());
  return PageFlow::PopupIf(model.HasJobLeveledUp());
}

engine::Task<> JobLvUpPage::Reveal() {
  co_await levelUp->Show();
  ui::TutorialEventSystem::Notify(ui::TutorialEvCode::BattleResult_NotifyJobLevelUp);
}

}  // namespace battle
