#include "features/common/rewards/experience/job_experience_progress_bar_view.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "features/home/review/rules/app_review.h"
#include "ui/sounds/in_build_se.h"

namespace common {

void JobExperienceProgressBarView::Setup(const JobExperienceArgs& args) {
  constexpr float kUnhurriedLevels = 5;  // more of them take no longer
  const auto& before = args.beforeParam;
  const auto& after = args.afterParam;
  home::AppReview::CheckJobLevel(after.jobLevel, before.jobLevel);
  segments = args.Segments();
  lastFilledLevel = after.jobLevel - (args.HasJobLeveledUp() && after.jobLevelExp == 0 ? 1 : 0);
  toNextLevel = after.IsMaxLevel() ? "" : app::Term("Rewards/ToNextLevel", after.ExpToNextLevel()).ToString();

  jobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(args.jobId));
  ShowLevel(before.jobLevel);
  gainLabel->SetText(app::Term("Rewards/ExpGained", after.jobTotalExp - before.jobTotalExp));
  gainLabel->Object().SetActive(args.HasChangeExp());
  experienceLabel->SetText("");
  experienceBar->SetSpeed(std::max(1.f, static_cast<float>(segments.size()) / kUnhurriedLevels));
  experienceBar->SetSliderValue(before.Fraction());
  experienceBar->SetActiveEffect(false);
}

engine::Task<> JobExperienceProgressBarView::Show() {
  Object().SetActive(true);
  for (const auto segment : std::vector(segments)) co_await Fill(segment);
  experienceLabel->SetText(toNextLevel);
}

engine::Task<> JobExperienceProgressBarView::Fill(ExperienceSegment segment) {
  ShowLevel(segment.level);
  if (segment.level >= lastFilledLevel) experienceBar->SetSpeed(1);
  if (segment.from < segment.to) ui::Play(ui::InBuildSe::GaugeFill);
  co_await experienceBar->Move(segment.from, segment.to);
  if (experienceBar->SliderValue() >= 1) ui::Play(ui::InBuildSe::GaugeFull);
}

void JobExperienceProgressBarView::Skip() {
  constexpr float kSkipSpeed = 10;
  if (currentLevel < lastFilledLevel) experienceBar->SetSpeed(kSkipSpeed);
}

void JobExperienceProgressBarView::Hide() { Object().SetActive(false); }

void JobExperienceProgressBarView::ShowCurrent(bool isShown) {
  Object().SetActive(isShown);
  if (!isShown) return;
  const auto now = character::ToBattleClearParam(app::StoredContext::Instance());
  Setup({now, now, character::PlayerJob::CurrentJob().JobId()});
  experienceLabel->SetText(toNextLevel);
}

void JobExperienceProgressBarView::ShowLevel(uint32_t level) {
  currentLevel = level;
  levelLabel->SetText(app::Term("Level", level));
}

}  // namespace common
