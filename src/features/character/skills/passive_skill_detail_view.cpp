#include "features/character/skills/passive_skill_detail_view.h"

#include "engine/scene/scene_object.h"

namespace character {

void PassiveSkillDetailView::SetDescription(const std::string& title, const PassiveSkillDescription& description) {
  titleText->SetText(title);
  effectText->SetRichText(description.effect);
  targetText->SetRichText(description.target);
  conditionText->SetRichText(description.condition);
  frontEquipmentText->SetRichText(description.frontEquipment);
}

void PassiveSkillDetailView::SetLock(const std::string& condition) {
  lockRoot->SetActive(!condition.empty());
  lockText->SetText(condition);
}

}  // namespace character
