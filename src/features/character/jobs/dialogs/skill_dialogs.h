// The dialogs behind a node of the skill board. Their answer is whether the player wants to pay.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/character/jobs/rules/player_job.h"
#include "features/character/skills/skill_detail_content.h"
#include "ui/buttons/buttons.h"
#include "ui/dialogs/closable_dialog.h"
#include "ui/images/asset_bundle_image.h"

namespace character {

class JobSkill;
struct JobSkillDetail;

// One level of a skill and what it does.
class SkillLayoutGroup : public engine::Component {
 public:
  void Show(const JobSkillDetail& detail);

 private:
  engine::Ref<engine::Text> level{this, "level"};
  engine::Ref<SkillDetailContent> blocks{this, "blocks"};
};

class SkillDialogView : public ui::ClosableDialogView<bool> {
 protected:
  void Created() override;

  engine::Ref<ui::AssetBundleImage> icon{this, "icon"};
  engine::Ref<engine::Text> skillName{this, "skillName"};
  engine::Ref<SkillLayoutGroup> currentLevelLayout{this, "currentLevelLayout"};
  engine::Ref<engine::Button> currencyButton{this, "currencyButton"};
  engine::Ref<engine::Text> price{this, "price"};
};

// Also for a skill that is out of reach or at its highest level.
class SkillLearningView : public SkillDialogView {
 public:
  static engine::Task<bool> Ask(const JobSkill& skill, PlayerJob job);

 private:
  void Show(const JobSkill& skill, const PlayerJob& job);

  engine::Ref<engine::Text> title{this, "title"}, obstacle{this, "obstacle"};
  engine::Ref<engine::Image> jobPointIcon{this, "jobPointIcon"};
  engine::Ref<engine::SceneObject> learnedDummyButton{this, "learnedDummyButton"};
};

class SkillEnhanceView : public SkillDialogView {
 public:
  static engine::Task<bool> Ask(const JobSkill& skill);

 private:
  void Show(const JobSkill& skill);

  engine::Ref<SkillLayoutGroup> nextLevelLayout{this, "nextLevelLayout"};
  engine::Ref<engine::Text> probability{this, "probability"}, red{this, "red"}, blue{this, "blue"};
  engine::Ref<engine::SceneObject> jobLvLock{this, "jobLvLock"};
  engine::Ref<engine::Text> requiredJobLevelText{this, "requiredJobLevelText"};
};

}  // namespace character
