// An active skill in full: icon, name, cooldown, level, tags and effects.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/plate.h"
#include "features/character/skills/rules/master_active_skill.h"
#include "features/character/skills/skill_detail_content.h"

namespace character {

// A coloured label such as "Area" or "Heal".
class SkillMetaTagView : public engine::Component {
 public:
  // Hides itself for 0 and for a tag without a row or a name.
  void SetTag(uint32_t tagId);

 private:
  engine::Ref<engine::Plate> background{this, "background"};
  engine::Ref<engine::Text> label{this, "label"};
};

class ActiveSkillDetailView : public engine::Component {
 public:
  void SetMaster(const MasterActiveSkill& skill);
  void SetCurrentLevel(uint32_t level) { currentLevelText->SetText(std::to_string(level)); }
  void SetMaxLevel(uint32_t level) { maxLevelText->SetText(std::to_string(level)); }

 private:
  rx::SerialDisposable iconLoad;
  engine::Ref<engine::RawImage> image{this, "image"};
  engine::Ref<engine::Text> nameText{this, "nameText"};
  engine::Ref<engine::Text> coolTimeText{this, "coolTimeText"};
  engine::Ref<engine::Text> currentLevelText{this, "currentLevelText"};
  engine::Ref<engine::Text> maxLevelText{this, "maxLevelText"};
  engine::Nested<ui::RecyclePrefab<SkillMetaTagView>> tags{this, "tags"};
  engine::Ref<SkillDetailContent> effects{this, "effects"};
};

}  // namespace character
