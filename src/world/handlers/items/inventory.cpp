// Sales from the inventory.

#include "master/master_cache.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "proto/equipment.pb.h"
#include "world/belongings.h"
#include "world/routes.h"

namespace world {
namespace {

void SellItem(Request& request) {
  const auto& item = Existing(master::MasterCache::GetItem(request.Number("item_id")));
  const uint64_t quantity = request.Number("quantity");
  Require(item.sell_price() != 0, "the item is not for sale");
  TakeItem(request, item.id(), quantity);
  Grant(request, proto::RewardItemCategory::Dodo, quantity * item.sell_price());
}

proto::EquipmentSellReceive SellEquipment(Request& request) {
  proto::EquipmentSellReceive reply;
  uint64_t coins = 0;
  for (const uint64_t id : request.Ids("equipment_id")) {
    const auto piece = TakeEquipment(request, id);
    const auto& row = Existing(master::MasterCache::GetEquipment(piece.equipment_id()));
    coins += Existing(master::EquipmentSellingMaster::Find(row.equipment_category(), piece.rarity())).sell_price();
    if (const auto recycled = master::EquipmentRecycleMaster::Find(row.equipment_recycle_id(), piece.rarity()))
      GrantGroup(request, recycled->reward_group_id(), reply.mutable_inventory_receive_list());
  }
  *reply.add_inventory_receive_list() = Grant(request, proto::RewardItemCategory::Dodo, coins);
  return reply;
}

const Routes inventoryRoutes = {{"/item/sell", SellItem}, {"/equipment/sell", SellEquipment}};

}  // namespace
}  // namespace world
