#include "features/items/synthesis/synthetic/synthetic_dialogs.h"

#include "app/stored_data/job_deck_queries.h"
#include "app/stored_data/stored_context.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/runes/rune_stats_dialog.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/job.pb.h"
#include "proto/user_data.pb.h"
#include "ui/alerts/alert_dialog.h"

namespace items {

using app::Term;

namespace {

// The jobs whose decks have the piece in a main slot.
std::string GetContainsJobName(uint64_t id) {
  std::vector<uint32_t> jobs;
  std::string names;
  for (const auto& [deckId, deck] : app::StoredContext::Instance().Get<proto::StoredJobDeck>()) {
    if (!app::IsEquipedMain(*deck, id) || std::ranges::count(jobs, deck->job_id()) > 0) continue;
    jobs.push_back(deck->job_id());
    if (!names.empty()) names += ", ";
    names += master::MasterUtil::GetText(master::Find<pmaster::Job>(deck->job_id())->text_name());
  }
  return names;
}

std::string UnselectableReason(EquipmentState state, uint64_t id) {
  if (state == EquipmentState::EquippedAsMain)
    return Term("Blacksmith/DialogConfirmAttentionDeck", GetContainsJobName(id));
  if (state == EquipmentState::EquippedAsStylish) return Term("Blacksmith/DialogConfirmAttentionStylish");
  return Term("Blacksmith/DialogConfirmAttentionFavorite");
}

}  // namespace

std::vector<InventoryCategory> SyntheticTabs(SubTitleType kind) {
  if (kind == SubTitleType::UnitSynthetic) return {InventoryCategory::Weapon, InventoryCategory::Armor};
  return {InventoryCategory::Accessory1, InventoryCategory::Accessory2};
}

std::string SyntheticQuestion(SubTitleType kind) {
  return kind == SubTitleType::UnitSynthetic ? Term("Blacksmith/DialogConfirmSolicit")
                                             : Term("Blacksmith/DialogConfirmSynthetic");
}

bool RefuseAsSyntheticBase(const LightweightEquipment& piece, const PossessionModel& list) {
  const EquipmentState state = list.GetConsumeEquipmentState(piece.Id());
  if (state != EquipmentState::Free) {
    ui::OpenOk(UnselectableReason(state, piece.Id()));
    return true;
  }
  if (!AnyEquipRune(piece.User())) return false;
  RuneUtil::OpenAlertEquipmentRune();
  return true;
}

engine::Task<bool> ConfirmSynthesis(ui::PriceQuestion price, bool isAnyLocked) {
  if (!co_await ui::AskForPrice(price)) co_return false;
  if (!isAnyLocked) co_return true;
  co_return co_await ui::Confirm(Term("Blacksmith/DialogConfirmLockedEquipment"));
}

}  // namespace items
