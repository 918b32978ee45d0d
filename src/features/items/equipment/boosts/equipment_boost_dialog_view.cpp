/*
 * Shows the equipment that grants boosts, in groups under a limit label. The dialog's Setup hands
 * each group to a group view, which hands each boost to a node view. A node shows its piece at
 * simulated full growth and opens the detail dialog for it on a click. Optional parts are switched
 * on or off on each Setup, so earlier content leaves no trace.
 */
#include "features/items/equipment/boosts/equipment_boost_dialog_view.h"

#include "engine/ui/canvas.h"
#include "features/items/equipment/equipment_detail_dialog.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "pmaster/passive_skill.pb.h"

namespace items {

void EquipmentBoostNodeView::Created() {
  // Subscribes once on creation. The handler reads `preview` at the time of the click, so it opens
  // the piece from the latest Setup.
  subscriptions << equipmentIcon->ObserveClicked().Subscribe(
      [this](auto) { EquipmentDetailDialog(EquipmentDetailDialog::Source::Empty).Open(preview); });
}

void EquipmentBoostNodeView::Setup(const EquipmentBoost& boost) {
  // Kept as a member because the click handler needs it after Setup returns. Icon and detail
  // dialog thus show the same simulated piece.
  preview = LightweightEquipment::SimulateMaxGrowth(*boost.equipment);
  equipmentIcon->SetEquipment(*preview);
  const auto skill = master::Find<pmaster::PassiveSkill>(boost.passiveSkillId);
  detail->SetDescription(master::GetName(*boost.equipment), character::PassiveSkillDescription::CreateOrEmpty(*skill));
  dateText->SetText(boost.dateBoost);
  dateText->Object().SetActive(!boost.dateBoost.empty());
}

void EquipmentBoostGroupView::Setup(const EquipmentBoostGroup& group) {
  constexpr float kGreyedOut = 0.5f;
  limitLevelLabel->SetText(group.limitText);
  nextLabel->SetActive(group.isNext);
  // A group without a label loses the whole frame, not just its text.
  categoryFrame->Object().SetActive(!group.label.empty());
  categoryFrame->SetColor(group.labelColor);
  categoryName->SetText(group.label);
  // The alpha is written in both cases, so a view that was greyed out before becomes opaque again.
  nodes->root->GetOrAdd<engine::CanvasGroup>().SetAlpha(group.isGreyedOut ? kGreyedOut : 1);
  nodes->ForEach(group.boosts, [](EquipmentBoostNodeView& node, const EquipmentBoost& boost) { node.Setup(boost); });
}

void EquipmentBoostDialogView::Setup(const std::string& title, bool isAtMax,
                                     const std::vector<EquipmentBoostGroup>& list) {
  titleLabel->SetText(title);
  equipmentBoostMaxLabel->SetActive(isAtMax);
  empty->SetActive(list.empty());
  groups->ForEach(list, [](EquipmentBoostGroupView& view, const EquipmentBoostGroup& group) { view.Setup(group); });
  // Comes last, once the groups that make up the scrolled content are filled in.
  scrollRect->SetVerticalPosition(1);
}

}  // namespace items
