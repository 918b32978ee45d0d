#include "features/character/jobs/board/skill_board_nodes.h"

#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>

#include "app/text/localized_format_string.h"
#include "assets/resource_context.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/character/jobs/rules/guide_status.h"
#include "features/character/jobs/rules/player_job.h"

namespace character {

float IconTypeScale(uint32_t iconType) {
  constexpr float kScales[] = {1, 1.25f, 1.4f};
  return iconType < std::size(kScales) ? kScales[iconType] : 1;
}

void SkillBoardIconNodeView::Set(const JobSkill& skill, const PlayerJob& job,
                                 std::shared_ptr<const GuideStatus> guide) {
  constexpr glm::vec2 kSize{124, 124};
  engine::RectTransform::Of(Object()).SetPlace({.anchoredPosition = skill.TreePos(), .sizeDelta = kSize});
  Object().Transform().SetLocalScale(glm::vec3(IconTypeScale(skill.IconType())));
  Object().SetName(engine::Format("Skill{0}", skill.Id()));

  const bool isReachable = JobSkillUtil::CanLearn(skill, job);
  icon->SetAssetPath(skill.AssetPath());
  learned->SetActive(skill.HasLearned());
  disable->SetActive(!isReachable);
  canLearn->SetActive(false);  // or its animation wouldn't play again
  canLearn->SetActive(isReachable && !skill.HasLearned());
  max->SetActive(skill.IsMaxLevel());
  const bool keepsLevel = skill.HasLearned() || skill.Level() > 1;  // forgotten skills return at their old level
  level->SetText(app::Term("Job/SkillLevel", keepsLevel ? skill.Level() : 0, skill.MaxLevel()));
  level->SetColor(engine::ThemeColor(isReachable ? "white" : "muted"));
  rank->SetActive(skill.Rank() != 0);
  if (skill.Rank() != 0) rankValue->SetText(app::Term(engine::Format("Job/Rank{0}", skill.Rank())));
  ShowPrice(skill, job);

  const RestrictJobIcon restriction = skill.JobIcon();
  restrictJob->SetActive(!restriction.IsNone());
  restrictJobPlus->SetActive(restriction.isPlus);
  if (!restriction.IsNone()) restrictJobIcon->SetSprite(assets::ResourceContext::Instance().JobIcon(restriction.job));

  guideStatus = std::move(guide);
  isGuideTarget = JobSkillUtil::CanLearnNow(skill, job);
}

void SkillBoardIconNodeView::ShowPrice(const JobSkill& skill, const PlayerJob& job) {
  point->SetActive(!skill.HasLearned());
  pointIcon->SetSprite(assets::ResourceContext::Instance().JobPointIcon(job.JobId()));
  pointValue->SetText(std::to_string(skill.LearnPoint()));
  const char* const color = job.RemainingJobPoint() < skill.LearnPoint() ? "bad" : "white";
  pointValue->SetColor(engine::ThemeColor(JobSkillUtil::CanLearn(skill, job) ? color : "muted"));
}

void SkillBoardIconNodeView::Update() {
  guidePointer->SetActive(isGuideTarget && guideStatus->IsEnableSkillAcquisition());
}

void SkillBoardLineView::Set(const JobSkill& skill, const JobSkill& prerequisite, const PlayerJob& job) {
  constexpr float kThickness = 12;
  const glm::vec2 way = prerequisite.TreePos() - skill.TreePos();
  engine::RectTransform::Of(Object()).SetPlace(
      {.pivot = {0, 0.5f}, .anchoredPosition = skill.TreePos(), .sizeDelta = {glm::length(way), kThickness}});
  Object().Transform().SetLocalAngles({0, 0, glm::degrees(std::atan2(way.y, way.x))});
  connected->SetActive(prerequisite.HasLearned() && (skill.HasLearned() || JobSkillUtil::CanLearn(skill, job)));
}

}  // namespace character
