/*
 * Puts the reward's values into a user equipment record and joins it with the master row in a
 * preview.
 */
#include "features/common/rewards/rules/bonus_equipment.h"

#include "engine/errors.h"
#include "features/common/rewards/rules/bonus.h"
#include "puser/equipment.pb.h"

namespace common {

items::EquipmentPtr CreateFromBonusEquipment(const Bonus& reward) {
  // Both are dereferenced below, so this check has to come first.
  if (!reward.equipment || !reward.rarity) throw engine::InvalidOperation("The reward is no known equipment.");
  puser::Equipment user;
  // A reward that names no level has 0 here and is previewed at level 1.
  user.set_level(std::max(reward.equipmentLevel, 1u));
  user.set_rarity(std::max<uint32_t>(*reward.rarity, proto::Rarity::N));  // rankings name no rarity
  user.set_limit_break(reward.equipmentLimitbreak);
  user.set_enhancement(reward.equipmentEnhancement);
  user.set_param_option1(reward.paramOptions[0]);
  user.set_param_option2(reward.paramOptions[1]);
  user.set_param_option3(reward.paramOptions[2]);
  return items::LightweightEquipment::Preview(*reward.equipment, std::move(user));
}

}  // namespace common
