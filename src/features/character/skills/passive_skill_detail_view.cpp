#include "features/character/skills/passive_skill_detail_view.h"

#include "engine/scene/scene_object.h"

namespace character {

void PassiveSkillDetailView::SetDescription(const std::string& title, const PassiveSkillDescription& description) {
  titleText->SetText(title);
  effectText->SetText(description.effect);
  targetText->SetText(description.target);
  conditionText->SetText(description.condition);
  frontEquipmentText->SetText(description.frontEquipment);
}

void PassiveSkillDetailView::SetLock(const std::string& condition) {
  lockRoot->SetActive(!condition.empty());
  lockText->SetText(condition);
}

}  // namespace character
