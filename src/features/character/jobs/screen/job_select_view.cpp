#include "features/character/jobs/screen/job_select_view.h"

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/ui/theme.h"
#include "features/character/jobs/rules/job_skill_repository.h"

namespace character {

void JobSelectButton::Show(const PlayerJob& job, bool isShown, bool hasBadge) {
  Object().SetName(engine::Format("Job{0}", job.JobId()));
  icon->SetSprite(assets::ResourceContext::Instance().JobIcon(job.JobId()));
  nameText->SetText(job.Name());
  nameText->SetColor(engine::ThemeColor(job.HasLearned() ? "text" : "muted"));
  levelText->SetText(app::Term("Level", std::max(job.Level(), 1u)));
  selected->SetActive(job.IsCurrentJob());
  lockObj->SetActive(!job.HasLearned());
  shownMark->SetActive(isShown);
  badge->SetActive(hasBadge);
}

void JobSelectView::Show(JobSkillRepository& boards, const PlayerJob& shown) {
  clicks.Clear();
  jobs->ForEach(PlayerJob::GetAllJobs(), [&](JobSelectButton& button, const PlayerJob& job) {
    button.Show(job, job == shown, job.HasLearned() ? boards.Find(job.JobId()).HasLearnableSkill() : job.CanLearn());
    clicks << button.ObserveClicked().Subscribe([this, job](auto) { jobClicked.OnNext(PlayerJob(job)); });
  });
}

void JobLockConditionView::Set(const PlayerJob& job) {
  Object().SetActive(!job.HasLearned());
  jobName->SetText(job.Name());
  description->SetText(job.Description());
  const auto criteria = job.UnlockCriterias();
  for (size_t i = 0; i < conditions.size(); ++i) {
    conditions[i]->Object().SetActive(i < criteria.size());
    if (i >= criteria.size()) continue;
    const PlayerJob required = PlayerJob::FromJob(criteria[i].jobId);
    conditions[i]->SetText(app::Term("Job/LockCondition", required.Name(), criteria[i].jobLv));
    conditions[i]->SetColor(engine::ThemeColor(required.Level() >= criteria[i].jobLv ? "good" : "warning"));
  }
}

}  // namespace character
