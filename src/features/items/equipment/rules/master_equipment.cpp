/*
 * Looks up an equipment row and prepares its display values once per id, gender and rarity. Find
 * checks that the row exists, builds the object on the first request for that combination and
 * returns the stored one afterwards. Gender affects only the selectable colors, while rarity helps
 * to pick the recycling row.
 */
#include "features/items/equipment/rules/master_equipment.h"

#include "engine/errors.h"
#include "master/background_color.h"
#include "master/look_up.h"
#include "master/master_repository.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "schema/enumeration.h"

namespace items {

// Members are initialized in the order of their declaration, so id must stay declared above the
// fields whose initializers read it.
MasterEquipment::MasterEquipment(const pmaster::Equipment& row, proto::Gender::Enum gender, proto::Rarity::Enum rarity)
    : row(row),
      id(row.id()),
      rarity(rarity),
      category(schema::Known<proto::EquipmentGroupCategory::Enum>(row.equipment_category())),
      specialEffectMonsterCategory(schema::Known<proto::MonsterCategory::Enum>(row.special_effect_monster_category())),
      specialEffectRace(schema::Known<proto::Race::Enum>(row.special_effect_race())),
      name(master::GetName(row)),
      iconAssetPath(std::to_string(row.icon_m())),
      backgroundColor(master::BackgroundColor(row.bg_rgb(), engine::Format("equipment master id={0}", id))),
      selectableColorList(master::EquipmentVariationColorMaster::FindAll(id, gender)),
      recycleMaster(master::EquipmentRecycleMaster::Find(row.equipment_recycle_id(), rarity)),
      specialEffectEnhanceGroupMasterList(master::EquipmentSpecialEffectEnhanceGroupMaster::FindAllByEquipmentId(id)) {}

const MasterEquipment& MasterEquipmentRepository::Find(uint32_t id, proto::Gender::Enum gender,
                                                       proto::Rarity::Enum rarity) {
  const auto row = master::Find<pmaster::Equipment>(id);
  if (!row) throw engine::ArgumentError(engine::Format("Master equipment(id={0}) not found.", id), "id");
  auto& cache = master::MasterRepository::Derived<MasterEquipmentRepository>().cache;
  // try_emplace builds the object only for a new key, and map nodes don't move, so references
  // handed out earlier survive later insertions.
  return cache.try_emplace({id, gender, rarity}, *row, gender, rarity).first->second;
}

}  // namespace items
