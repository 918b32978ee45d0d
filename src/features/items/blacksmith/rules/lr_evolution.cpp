#include "features/items/blacksmith/rules/lr_evolution.h"

#include "features/items/equipment/rules/user_equipment.h"
#include "master/master_util.h"
#include "pmaster/equipment.pb.h"
#include "proto/enum_item.pb.h"
#include "puser/equipment.pb.h"

namespace items {

bool IsEnableShowIconLREvolution() {
  return master::MasterUtil::TryGetConstantValue<int32_t>("blacksmith_evolution_button_unlock") == 1;
}

bool IsEnableLREvolution(const puser::Equipment& equipment) {
  constexpr uint32_t kRequiredLevel = 30;
  return equipment.level() >= kRequiredLevel && equipment.rarity() == proto::Rarity::Ur &&
         MasterOf(equipment).max_rarity() > proto::Rarity::Ur;
}

}  // namespace items
