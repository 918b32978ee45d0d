#include "features/common/rewards/boxes/selection_box_detail_view.h"

#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "master/master_cache.h"
#include "pmaster/reward.pb.h"
#include "puser/equipment.pb.h"
#include "schema/each_row.h"

namespace common {
namespace {

Bonus AtMaxGrowth(uint32_t equipmentId) {
  const auto piece = items::LightweightEquipment::SimulateMaxGrowth(*master::MasterCache::GetEquipment(equipmentId));
  return BonusFactory::Create({.type = BonusType::Equipment,
                               .id = equipmentId,
                               .rarity = piece->User().rarity(),
                               .equipmentLevel = piece->User().level(),
                               .equipmentEnhancement = piece->User().enhancement()});
}

}  // namespace

void SelectionBoxDetailView::Setup(master::Rows<pmaster::Reward> rewards) {
  ShowBonusList(*list, schema::MakeEach(rewards, [](const auto* reward) { return AtMaxGrowth(reward->target_id()); }),
                BonusDetails::EquipmentDialog);
}

}  // namespace common
