/*
 * Joins the master rows for a piece's next rarity with the player's record, so each stage knows
 * whether its items were delivered, and tells from this whether all are done.
 */
#include "features/items/synthesis/rules/liberation.h"

#include "app/stored_data/contents_queries.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment_growth.pb.h"
#include "puser/equipment.pb.h"

namespace items {

std::vector<LiberationStage> LiberationStages(const puser::Equipment& base, const proto::EquipmentLiberation* record) {
  // Stages are filed under the rarity they lead to, one above the piece's own.
  const auto rarity = static_cast<proto::Rarity::Enum>(base.rarity() + 1);
  std::vector<LiberationStage> stages;
  for (const auto* row : master::EquipmentLiberationMaster::FindById(base.equipment_id(), rarity))
    stages.push_back({row, record && app::IsDeliveried(*record, rarity, row->seq_id())});
  return stages;
}

bool IsLiberated(const puser::Equipment& base, const proto::EquipmentLiberation* record) {
  // A null record is never liberated, even where there are no stages.
  return record && std::ranges::all_of(LiberationStages(base, record), &LiberationStage::isDelivered);
}

}  // namespace items
