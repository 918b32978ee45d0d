/*
 * Joins a player's equipment record to its master row through equipment_id. The functions differ
 * in how they take a missing row: MasterOf throws, and EquipmentName with it, while GroupCategory
 * carries on with a fallback value. Nothing is cached here, so every call does its look-up again.
 */
#include "features/items/equipment/rules/user_equipment.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/values/color_text.h"
#include "features/character/stats/rules/parameter_factory.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "proto/stored_data.pb.h"

namespace items {

engine::CheckedShared<const puser::Equipment> FindUserEquipment(uint64_t id) {
  return app::FindRecord(app::StoredContext::Instance().Get<proto::StoredEquipment>(), id);
}

const pmaster::Equipment& MasterOf(const puser::Equipment& equipment) {
  const auto row = master::Find<pmaster::Equipment>(equipment.equipment_id());
  if (!row) throw engine::KeyNotFound(engine::Format("Master equipment(id={0}) not found.", equipment.equipment_id()));
  return *row;
}

std::string EquipmentName(const puser::Equipment& equipment) { return master::GetName(MasterOf(equipment)); }

// Looks the row up itself instead of calling MasterOf, which would throw; a missing row gives
// category 0 here.
proto::EquipmentGroupCategory::Enum GroupCategory(const puser::Equipment& equipment) {
  const auto row = master::Find<pmaster::Equipment>(equipment.equipment_id());
  return static_cast<proto::EquipmentGroupCategory::Enum>(row ? row->equipment_category() : 0);
}

// The power comes from a parameter set requested anew on each call, so keep the result where it is
// needed repeatedly.
uint32_t FightPoint(const puser::Equipment& equipment) {
  return character::ParameterFactory::CreateByEquipment(equipment).Power();
}

engine::Color ParseBgColor(const pmaster::Equipment& equipment) {
  return engine::ParseColor(equipment.bg_rgb()).value_or(engine::kBlack);
}

}  // namespace items
