// Sales from the inventory.

#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/equipment_growth.pb.h"
#include "pmaster/item.pb.h"
#include "pmaster/rune.pb.h"
#include "proto/equipment.pb.h"
#include "world/belongings.h"
#include "world/handlers/economy/presents.h"
#include "world/routes.h"

namespace world {
namespace {

void SellItemStack(Request& request, uint32_t itemId, uint64_t quantity) {
  const auto& item = Existing(master::Find<pmaster::Item>(itemId));
  Require(item.sell_price() != 0, "the item is not for sale");
  TakeItem(request, item.id(), quantity);
  Grant(request, proto::RewardItemCategory::Dodo, quantity * item.sell_price());
}

void SellItem(Request& request) { SellItemStack(request, request.Number("item_id"), request.Number("quantity")); }

// Bulk sales contain items and runes, but no equipment.
void SellBulk(Request& request) {
  const auto itemIds = request.Numbers("item_id");
  const auto quantities = request.Numbers("item_quantity");
  Require(itemIds.size() == quantities.size(), "each item needs one quantity");
  for (size_t i = 0; i < itemIds.size(); ++i) SellItemStack(request, itemIds[i], quantities[i]);
  for (const uint64_t id : request.Ids("rune_id")) {
    const auto& row = Existing(master::MasterCache::GetRune(TakeRune(request, id).rune_id()));
    Grant(request, proto::RewardItemCategory::Dodo, row.sell_price());
  }
}

proto::EquipmentSellReceive SellEquipment(Request& request) {
  proto::EquipmentSellReceive reply;
  uint64_t coins = 0;
  for (const uint64_t id : request.Ids("equipment_id")) {
    const auto piece = TakeEquipment(request, id);
    const auto& row = Existing(master::Find<pmaster::Equipment>(piece.equipment_id()));
    coins += Existing(master::EquipmentSellingMaster::Find(row.equipment_category(), piece.rarity())).sell_price();
    const auto recycled = master::EquipmentRecycleMaster::Find(row.equipment_recycle_id(), piece.rarity());
    if (!recycled) continue;
    for (const auto& reward : DrawRewards(request, recycled->reward_group_id()))
      GrantOrSendPresent(request, reward, reply);
  }
  *reply.add_inventory_receive_list() = Grant(request, proto::RewardItemCategory::Dodo, coins);
  return reply;
}

const Routes inventoryRoutes = {
    {"/item/sell", SellItem}, {"/inventory/sell/bulk", SellBulk}, {"/equipment/sell", SellEquipment}};

}  // namespace
}  // namespace world
