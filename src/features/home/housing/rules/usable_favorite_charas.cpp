#include "features/home/housing/rules/usable_favorite_charas.h"

#include <set>

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "features/home/housing/rules/roriz_areas.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/roriz.pb.h"
#include "proto/stored_data.pb.h"

namespace home {

UsableFavoriteCharas::UsableFavoriteCharas(std::span<const uint32_t> equipmentIds,
                                           std::span<const puser::RorizItemArea> placed) {
  std::set<uint32_t> visitingMembers;
  for (const auto& area : placed) {
    for (const RorizVisit& visit : VisitsOf(area)) {
      if (const auto visitor = VisitorOfLineup(visit.lineupId)) visitingMembers.insert(visitor->member_id());
    }
  }
  visitingMembers.erase(0);
  for (const uint32_t id : equipmentIds) {
    const auto equipment = master::Find<pmaster::Equipment>(id);
    if (equipment && !visitingMembers.contains(equipment->member_id())) usable.push_back(&*equipment);
  }
}

const pmaster::Equipment* UsableFavoriteCharas::GetChara() {
  if (usable.empty()) return nullptr;
  const pmaster::Equipment* const next = usable.front();
  usable.pop_front();
  return next;
}

const pmaster::Equipment& UsableFavoriteCharas::GetEquipmentChara() {
  if (const auto* const next = GetChara()) return *next;
  const auto id = master::MasterUtil::GetConstantValue<uint32_t>("roriz_default_replace_equipment_id");
  const auto replacement = master::Find<pmaster::Equipment>(id);
  if (!replacement) throw engine::KeyNotFound("Not Found EquipmentMaster! ID:" + std::to_string(id));
  return *replacement;
}

std::vector<uint32_t> FavoriteEquipmentIds(const app::StoredContext& stored) {
  const auto player = stored.Get<puser::Player>();
  std::vector<uint32_t> ids;
  for (const uint64_t id :
       {player->favorite_equipment_id_1(), player->favorite_equipment_id_2(), player->favorite_equipment_id_3()}) {
    if (const auto piece = app::FindRecord(stored.Get<proto::StoredEquipment>(), id))
      ids.push_back(piece->equipment_id());
  }
  return ids;
}

master::RowPtr<pmaster::Equipment> VisitorOfLineup(uint32_t lineupId) {
  const auto lineup = master::Find<pmaster::RorizVisitorLineup>(lineupId);
  const auto visitor = lineup ? master::Find<pmaster::Equipment>(lineup->equipment_id()) : nullptr;
  if (!visitor) engine::LogError("The master data has no visitor for the lineup " + std::to_string(lineupId) + ".");
  return visitor;
}

}  // namespace home
