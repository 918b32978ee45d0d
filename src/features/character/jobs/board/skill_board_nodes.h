// The parts of a skill board: a node for each skill, and a line to each of its prerequisites.

#pragma once

#include "engine/rx/subject.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/character/jobs/rules/job_skill.h"
#include "ui/images/asset_bundle_image.h"

namespace character {

class GuideStatus;

// How large a node of that icon type and its effects are drawn. 1 for a type that this client doesn't know.
float IconTypeScale(uint32_t iconType);

class SkillBoardIconNodeView : public engine::Component {
 public:
  void Set(const JobSkill& skill, const PlayerJob& job, std::shared_ptr<const GuideStatus> guide);
  engine::Button& Button() const { return *button; }

 private:
  void Update() override;
  void ShowPrice(const JobSkill& skill, const PlayerJob& job);

  engine::Ref<engine::Button> button{this, "button"};
  engine::Ref<ui::AssetBundleImage> icon{this, "icon"};
  engine::Ref<engine::SceneObject> learned{this, "learned"}, disable{this, "disable"}, canLearn{this, "canLearn"};
  engine::Ref<engine::SceneObject> max{this, "max"}, rank{this, "rank"}, point{this, "point"};
  engine::Ref<engine::Text> rankValue{this, "rankValue"}, level{this, "level"}, pointValue{this, "pointValue"};
  engine::Ref<engine::Image> pointIcon{this, "pointIcon"}, restrictJobIcon{this, "restrictJobIcon"};
  engine::Ref<engine::SceneObject> restrictJob{this, "restrictJob"}, restrictJobPlus{this, "restrictJobPlus"};
  engine::Ref<engine::SceneObject> guidePointer{this, "guidePointer"};
  std::shared_ptr<const GuideStatus> guideStatus;
  bool isGuideTarget = false;
};

class SkillBoardLineView : public engine::Component {
 public:
  void Set(const JobSkill& skill, const JobSkill& prerequisite, const PlayerJob& job);

 private:
  engine::Ref<engine::SceneObject> connected{this, "connected"};
};

}  // namespace character
