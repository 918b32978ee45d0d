#include "features/common/rewards/experience/job_lv_up_view.h"

#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/task/waits.h"
#include "features/home/review/rules/app_review.h"

namespace common {

void JobLvUpView::Created() {
  if (!tapNextButton) return;
  subscriptions << tapNextButton->ObserveClick().Subscribe([this](auto) { Object().SetActive(false); });
}

void JobLvUpView::Setup(const JobExperienceArgs& args, bool hidePower) {
  if (tapNextButton) tapNextButton->Object().SetActive(false);
  hasLeveledUp = args.HasJobLeveledUp();
  if (!hasLeveledUp) return;

  const auto& before = args.beforeParam;
  const auto& after = args.afterParam;
  const auto& resources = assets::ResourceContext::Instance();
  home::AppReview::CheckJobLevel(after.jobLevel, before.jobLevel);
  jobIcon->SetSprite(resources.JobIconL(args.jobId));
  jobLevelBefore->SetValue(before.jobLevel);
  jobLevelAfter->SetValue(after.jobLevel);
  statusGroup->Setup(before.baseParameter, after.baseParameter);
  powerRoot->SetActive(!hidePower);
  powerDialog->SetValue(static_cast<int>(before.jobPower), static_cast<int>(after.jobPower));
  jobPointRoot->SetActive(before.jobPoint < after.jobPoint);
  jobPointIcon->SetSprite(resources.JobPointIcon(args.jobId));
  jobPointIncrease->SetText("+" + app::ToCommaString(int64_t(after.jobPoint) - before.jobPoint));
}

engine::Task<> JobLvUpView::Show() {
  constexpr double kWaitTime = 0.33;
  if (!hasLeveledUp) co_return;
  Object().SetActive(true);
  powerDialog->ResetSequence();
  co_await engine::Seconds(kWaitTime);
  if (powerRoot->IsActive()) co_await engine::EndOf(powerDialog->ObserveEnd());
  if (tapNextButton) tapNextButton->Object().SetActive(true);
}

}  // namespace common
