// The titled blocks of any skill's description.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "features/character/skills/rules/skill_module.h"
#include "ui/lists/recycle_prefab.h"

namespace character {

// Shows one block of a description. SkillDetailContent repeats this view for each block of a
// module, so the number of views follows the data. The title is optional because a layout may show
// the detail alone.
class SkillDetailBlock : public engine::Component {
 public:
  void SetData(const SkillBlock& block);

 private:
  engine::Ref<engine::Text> title{this, "title", engine::Optional};
  engine::Ref<engine::Text> detail{this, "detail"};
};

class SkillDetailContent : public engine::Component {
 public:
  void SetModule(const SkillModule& description);

 private:
  engine::Nested<ui::RecyclePrefab<SkillDetailBlock>> blocks{this, "blocks"};
};

}  // namespace character
