/*
 * Copies each described block into a repeated view, with the detail set as rich text so that its
 * color tags take effect.
 */
#include "features/character/skills/skill_detail_content.h"

namespace character {

void SkillDetailBlock::SetData(const SkillBlock& block) {
  if (title) title->SetText(block.title);
  detail->SetRichText(block.detail);
}

void SkillDetailContent::SetModule(const SkillModule& description) {
  blocks->ForEach(description.Blocks(), [](SkillDetailBlock& view, const SkillBlock& block) { view.SetData(block); });
}

}  // namespace character
