// How much the player owns of a currency or an item.

#pragma once

#include <optional>

#include "app/currency.h"
#include "proto/enum_reward.pb.h"

namespace pmisc {
class Guild;
}
namespace proto {
class Currency;
}

namespace app {

class StoredContext;

uint64_t BlueOrbsOf(const proto::Currency& orbs);  // free and paid ones
// None for currencies that are not counted here, such as money and the guild's own.
std::optional<uint64_t> GetQuantity(const StoredContext& stored, proto::PaymentType::Enum currency);
// The amount that the player can spend. `itemId` is for Currency::Item. Guild currencies are 0 without a guild.
uint64_t HeldQuantity(const StoredContext& stored, Currency currency, uint32_t itemId = 0,
                      const pmisc::Guild* guild = nullptr);
// The number owned of an item, equipment or rune, by its kind and its id in the master data; 0 for other kinds.
uint64_t GetItemQuantity(const StoredContext& stored, proto::RewardItemCategory::Enum kind, uint32_t id = 0);

}  // namespace app
