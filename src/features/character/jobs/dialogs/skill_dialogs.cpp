#include "features/character/jobs/dialogs/skill_dialogs.h"

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/ui/theme.h"
#include "features/character/jobs/rules/job_skill.h"
#include "features/character/jobs/rules/job_skill_detail.h"
#include "features/character/jobs/rules/skill_enhancement.h"
#include "master/queries/jobs.h"
#include "pmaster/job.pb.h"
#include "puser/player.pb.h"
#include "ui/dialogs/until_closed.h"
#include "ui/resident_view.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace character {
namespace {

template <class TView>
engine::Task<bool> AskWithSkillDialog(ui::DialogSetup<TView> setup, ui::TutorialEvCode::Enum opened) {
  typename ui::ClosableDialog<TView>::Builder builder(ui::ResidentView<TView>(), std::move(setup));
  builder.SetSpawner(ui::NoObjectPooling).SetShowedAction([opened] { ui::TutorialEventSystem::Notify(opened); });
  return ui::AnswerOf(builder.BuildOnWindow());
}

// Why a skill that isn't learned can't be learned now; empty if it can.
std::string LearningObstacle(const JobSkill& skill, const PlayerJob& job) {
  if (skill.HasLearned() || JobSkillUtil::CanLearnNow(skill, job)) return {};
  if (!job.HasLearned()) return app::Term("Job/NeedsJob");
  if (!JobSkillUtil::CanLearn(skill, job)) return app::Term("Job/NeedsPrerequisite");
  return app::Term("Job/NeedsPoints", job.RemainingJobPoint());
}

}  // namespace

void SkillLayoutGroup::Show(const JobSkillDetail& detail) {
  level->SetText(app::Term("Job/SkillLevel", detail.level, detail.maxLevel));
  blocks->SetModule(detail.isActive ? NotSupportJobSkillDetail() : detail.module);
}

void SkillDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(false); });
  subscriptions << currencyButton->ObserveClick().Subscribe([this](auto) { SendResult(true); });
}

engine::Task<bool> SkillLearningView::Ask(const JobSkill& skill, PlayerJob job) {
  return AskWithSkillDialog<SkillLearningView>([&skill, job](SkillLearningView& view) { view.Show(skill, job); },
                                               ui::TutorialEvCode::CharacterJob_AcquisitionDialogOpen);
}

void SkillLearningView::Show(const JobSkill& skill, const PlayerJob& job) {
  const JobSkillDetail& detail = JobSkillDetailRepository::Find(skill.Id(), skill.Level());
  title->SetText(skill.HasLearned() ? app::Term("Job/LearnedTitle") : app::Term("Job/LearnTitle"));
  icon->SetAssetPath(skill.AssetPath());
  skillName->SetText(detail.name);
  currentLevelLayout->Show(detail);
  obstacle->SetText(LearningObstacle(skill, job));
  jobPointIcon->SetSprite(assets::ResourceContext::Instance().JobPointIcon(job.JobId()));
  price->SetText(app::ToCommaString(skill.LearnPoint()));
  currencyButton->SetInteractable(JobSkillUtil::CanLearnNow(skill, job));
  currencyButton->Object().SetActive(!skill.HasLearned());
  learnedDummyButton->SetActive(skill.HasLearned());
}

engine::Task<bool> SkillEnhanceView::Ask(const JobSkill& skill) {
  return AskWithSkillDialog<SkillEnhanceView>([&skill](SkillEnhanceView& view) { view.Show(skill); },
                                              ui::TutorialEvCode::CharacterJob_LevelUpDialogOpen);
}

void SkillEnhanceView::Show(const JobSkill& skill) {
  const JobSkillDetail& current = JobSkillDetailRepository::Find(skill.Id(), skill.Level());
  icon->SetAssetPath(current.assetPath);
  skillName->SetText(current.name);
  currentLevelLayout->Show(current);
  nextLevelLayout->Show(JobSkillDetailRepository::Find(skill.Id(), skill.Level() + 1));

  const auto cost = master::JobSkillMaster::LvGroup(*current.jobSkillLv);
  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  const uint32_t jobLevel = PlayerJob::CurrentJob().Level();
  red->SetRichText(FormatPointText(player->red_skill_point(), cost->red_skill_point()));
  blue->SetRichText(FormatPointText(player->blue_skill_point(), cost->blue_skill_point()));
  probability->SetText(engine::Format("{0}%", SuccessPercent(*cost)));
  requiredJobLevelText->SetText(app::Term("Job/JobLvLock", cost->unlock_job_lv()));
  jobLvLock->SetActive(jobLevel < cost->unlock_job_lv());
  price->SetText(app::ToCommaString(cost->required_dodo()));
  if (player->dodo() < cost->required_dodo()) price->SetColor(engine::ThemeColor("bad"));
  currencyButton->SetInteractable(CanPayEnhancement(*cost, *player, jobLevel));
}

}  // namespace character
