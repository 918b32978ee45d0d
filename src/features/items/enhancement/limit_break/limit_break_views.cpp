/*
 * Fills the limit-break screen's material counter and the dialog that lists passive skills by
 * limit break. The dialog's Setup walks the skill lists of a piece, creates one section for each
 * and numbers them from 1. Each section compares its number with the piece's next limit break to
 * decide its marker and its locks.
 */
#include "features/items/enhancement/limit_break/limit_break_views.h"

#include "engine/ui/rect_transform.h"
#include "engine/ui/theme.h"
#include "features/items/equipment/rules/equipment_skills.h"
#include "puser/equipment.pb.h"

namespace items {

using app::Term;

void BlacksmithLimitExceededView::ShowCount(uint32_t chosen, uint32_t required) {
  countText->SetText(engine::Format("{0} / {1}", chosen, required));
  // The "good" colour needs an exact match: 3 / 3 gets it, 2 / 3 does not.
  countText->SetColor(engine::ThemeColor(chosen == required ? "good" : "heading"));
}

void LimitExceededPassiveSkillListNode::Set(const std::vector<character::PassiveSkillDescription>& skills,
                                            uint32_t limitBreak, uint32_t nextLimitBreak) {
  const std::string title = Term("Blacksmith/LimitExceededRarity", limitBreak);
  limitBreakText->SetText(title);
  // For a piece at limit break 2 the next is 3: sections 1 and 2 are open, section 3 is marked as
  // next and locked, and later ones are only locked.
  nextExceeded->SetActive(limitBreak == nextLimitBreak);
  int position = 0;
  details->ForEach(skills, [&](character::PassiveSkillDetailView& view, const auto& skill) {
    view.SetDescription(engine::Format("{0} {1}", Term("SkillDetail/SupportSkill").ToString(), ++position), skill);
    view.SetLock(limitBreak >= nextLimitBreak ? title : "");
  });
}

void LimitExceededPassiveSkillDialogView::Setup(const puser::Equipment& equipment) {
  uint32_t limitBreak = 0;
  for (const auto& skills : GetLimitBreakPassiveSkillDescriptionsList(equipment))
    engine::InstantiateChild(*node, scrollRect->Content()->Object())
        .Set(skills, ++limitBreak, equipment.limit_break() + 1);
}

}  // namespace items
