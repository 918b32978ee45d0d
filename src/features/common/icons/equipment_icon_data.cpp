/*
 * Combines an equipment's master and user records into the plain data that its icon displays. The
 * overload for LightweightEquipment unpacks the two records and passes them to the other, which
 * fills the fields and lets CreateIconAssetPath choose the picture for the requested size.
 */
#include "features/common/icons/equipment_icon_data.h"

#include "engine/log.h"
#include "engine/text/format.h"
#include "features/items/equipment/rules/equipment_boost.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "master/background_color.h"
#include "pmaster/equipment.pb.h"
#include "puser/equipment.pb.h"
#include "schema/enumeration.h"

namespace common {

EquipmentIconData EquipmentIconDataFactory::Create(const items::LightweightEquipment& equipment, EquipmentIconSize size,
                                                   bool isDispEquipmentBoost) {
  return Create(equipment.Master(), equipment.User(), size, isDispEquipmentBoost);
}

EquipmentIconData EquipmentIconDataFactory::Create(const pmaster::Equipment& master, const puser::Equipment& user,
                                                   EquipmentIconSize size, bool isDispEquipmentBoost) {
  // The id is that of the user's record, not the master's. Rarity, level, enhancement and
  // awakening also come from the user, so two pieces with the same master can look different.
  return {.id = user.id(),
          .jobId = master.job_id(),
          .iconAssetPath = CreateIconAssetPath(master, size),
          .raceType = schema::Known<proto::Race::Enum>(master.special_effect_race()),
          .rarityType = schema::Known<proto::Rarity::Enum>(user.rarity()),
          .level = user.level(),
          .enhancement = user.enhancement(),
          .isProtected = user.is_protected() != 0,
          .backgroundColor =
              ::master::BackgroundColor(master.bg_rgb(), engine::Format("equipment master id={0}", master.id())),
          .displaySkinIcon = master.display_skin_icon_flag() != 0,
          .isEquipmentBoost = isDispEquipmentBoost && items::EquipmentBoostUtil::ContainsEquipmentBoost(master.id()),
          .awakeningLevel = user.awakening()};
}

assets::AssetPath EquipmentIconDataFactory::CreateIconAssetPath(const pmaster::Equipment& master,
                                                                EquipmentIconSize size) {
  // The numeric value of the size is the index, so 0 picks icon_m and 3 picks icon_xl; the order
  // here must match the enum.
  const uint32_t icons[] = {master.icon_m(), master.icon_l(), master.icon_ll(), master.icon_xl()};
  const auto index = static_cast<size_t>(size);
  // A negative size becomes a huge index in the cast, so this one comparison rejects values on
  // either side.
  if (index < std::size(icons)) return std::to_string(icons[index]);
  // An invalid size is logged and falls back to icon_m, so the caller still gets a path.
  engine::LogError(engine::Format("Invalid icon size:{0}.", index));
  return std::to_string(master.icon_m());
}

}  // namespace common
