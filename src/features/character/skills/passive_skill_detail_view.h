// A passive skill's four texts under a title, and what unlocks it while it is locked.

#pragma once

#include "engine/scene/component.h"
#include "engine/ui/text.h"
#include "features/character/skills/rules/passive_skill_description.h"

namespace character {

class PassiveSkillDetailView : public engine::Component {
 public:
  void SetDescription(const std::string& title, const PassiveSkillDescription& description);
  // An empty text: not locked.
  void SetLock(const std::string& condition);

 private:
  engine::Ref<engine::Text> titleText{this, "titleText"};
  engine::Ref<engine::Text> effectText{this, "effectText"};
  engine::Ref<engine::Text> targetText{this, "targetText"};
  engine::Ref<engine::Text> conditionText{this, "conditionText"};
  engine::Ref<engine::Text> frontEquipmentText{this, "frontEquipmentText"};
  engine::Ref<engine::SceneObject> lockRoot{this, "lockRoot"};
  engine::Ref<engine::Text> lockText{this, "lockText"};
};

}  // namespace character
