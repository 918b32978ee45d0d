// Expansions of the bag and of the two equipment storages.

#include "master/master_util.h"
#include "world/belongings.h"
#include "world/routes.h"

namespace world {
namespace {

// Pays for the requested steps and returns the new number of slots. `storage` is the prefix of its constants.
uint32_t BuySlots(Request& request, const std::string& storage, uint32_t slots) {
  const auto constant = [&](const char* name) {
    return master::MasterUtil::GetConstantValue<uint64_t>(storage + name);
  };
  const uint64_t steps = request.Number("count");
  const uint64_t expanded = slots + steps * constant("_expansion_count");
  Require(steps > 0 && expanded <= constant("_slot_limit"), "the storage can't grow by that many steps");
  Pay(request, app::Currency::RedOrb, steps * constant("_expansion_cost"));
  return expanded;
}

void ExtendBag(Request& request) {
  request.Player().set_inventory_slots(BuySlots(request, "inventory", request.Player().inventory_slots()));
}

void ExtendCharacters(Request& request) {
  request.Player().set_character_slots(BuySlots(request, "character", request.Player().character_slots()));
}

void ExtendAccessories(Request& request) {
  request.Player().set_accessory_slots(BuySlots(request, "accessory", request.Player().accessory_slots()));
}

const Routes storageRoutes = {{"/player/extend/inventory", ExtendBag},
                              {"/player/extend/character", ExtendCharacters},
                              {"/player/extend/accessory", ExtendAccessories}};

}  // namespace

}  // namespace world
