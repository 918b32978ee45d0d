// How much the player has of what can be paid with or received.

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
// What there is to pay with. `itemId` is for Currency::Item. Without a guild there is nothing of its currencies.
uint64_t HeldQuantity(const StoredContext& stored, Currency currency, uint32_t itemId = 0,
                      const pmisc::Guild* guild = nullptr);
// By kind, and by the item's, equipment's or rune's id in the tables of game design. 0 for kinds that nobody owns.
uint64_t GetItemQuantity(const StoredContext& stored, proto::RewardItemCategory::Enum kind, uint32_t id = 0);

}  // namespace app
