/*
 * Draws the delivery stages of the evolution and plays the effect that precedes its result. The
 * slots of the main view and the dialog of one stage share ShowStage, so both show the same count,
 * label and state, and CanDeliver decides both a slot's focus and whether the dialog's button
 * reacts. The dialog only reports the player's wish; it sends nothing itself.
 */
#include "features/items/synthesis/lr_evolution/lr_evolution_views.h"

#include "audio/se_helper.h"
#include "engine/task/waits.h"
#include "master/look_up.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "ui/effects/appear_animation.h"

namespace items {

namespace {

// A delivered stage is refused however many items are owned. Otherwise the exact amount is enough:
// with a need of 10, owning 10 passes and owning 9 doesn't.
bool CanDeliver(const LiberationStage& stage) {
  return !stage.isDelivered && OwnedQuantity(stage.row->item_id()) >= stage.row->item_value();
}

void ShowStage(MaterialView& slot, const LiberationStage& stage) {
  using State = MaterialView::State;
  slot.Show(*master::Find<pmaster::Item>(stage.row->item_id()));
  slot.SetInfo(OwnedQuantity(stage.row->item_id()), stage.row->item_value());
  // Follows SetInfo, since the label takes the place of the counts.
  if (stage.isDelivered) slot.SetCountText(app::Term("Blacksmith/CompleteEvolutionMaterialButtonLabel"));
  slot.SetState(stage.isDelivered ? State::Selected : CanDeliver(stage) ? State::Focus : State::NoSelect);
}

}  // namespace

void BlacksmithLREvolutionView::ShowStages(const std::vector<LiberationStage>& stages) {
  // Runs over the slots, not the stages: with 3 stages the last two slots are hidden.
  for (size_t i = 0; i < kStageCount; ++i) {
    materials[i]->Object().SetActive(i < stages.size());
    if (i < stages.size()) ShowStage(*materials[i], stages[i]);
  }
}

void BlacksmithLREvolutionAddMaterialDialogView::Created() {
  subscriptions << ObserveCloseClicked().Subscribe([this](auto) { SendResult(); });
  subscriptions << buttonAddMaterial->ObserveClick().Subscribe([this](auto) { SendResult(rx::Unit()); });
}

void BlacksmithLREvolutionAddMaterialDialogView::Setup(const LiberationStage& stage) {
  ShowStage(*material, stage);
  buttonAddMaterial->SetInteractable(CanDeliver(stage));
  buttonLabel->SetText(stage.isDelivered ? app::Term("Blacksmith/CompleteEvolutionMaterialButtonLabel")
                                         : app::Term("Blacksmith/AddEvolutionMaterialButtonLabel"));
  std::vector<const pmaster::PassiveSkill*> skills;
  // An id of 0 stands for no skill and is skipped before the lookup, whose result is dereferenced
  // at once.
  for (const uint32_t id : {stage.row->passive_skill_id_1(), stage.row->passive_skill_id_2()}) {
    if (id != 0) skills.push_back(&*master::Find<pmaster::PassiveSkill>(id));
  }
  parameterViews->ForEach(skills,
                          [](character::ParameterElementView& row, const auto* skill) { row.SetPassive(*skill); });
}

engine::Task<> LREvolutionEffectView::Play(const puser::Equipment& base) {
  equipmentIcon->Setup(base);
  audio::Sound::Instance().InBuildSePlayer().Play("se_ui_men_32");
  const ui::TapToSkip skip(*screenTap);
  co_await engine::Until([&skip, root = engine::Weak(&Object())] { return skip.IsTapped() || !ui::IsAppearing(root); });
  // Only a tap cuts the sound; after a full run it may ring out.
  if (skip.IsTapped()) audio::SeHelper::Stop();
}

}  // namespace items
