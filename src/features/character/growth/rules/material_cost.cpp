#include "features/character/growth/rules/material_cost.h"

#include <algorithm>

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "puser/player.pb.h"

namespace character {

Holdings Holdings::Of(const app::StoredContext& stored) {
  return {[&stored](uint32_t id) { return app::GetItemQuantity(stored, proto::RewardItemCategory::Item, id); },
          stored.Get<puser::Player>()->dodo()};
}

bool Holdings::Covers(const MaterialCosts& costs) const {
  return std::ranges::all_of(costs, [this](const MaterialCost& cost) { return quantity(cost.itemId) >= cost.count; });
}

}  // namespace character
