// Requests about items, runes and the bag.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class Nocontent;
class UseItemBoxReceiveList;
class UseJobLevelSkipResponse;
}  // namespace proto

namespace net {

struct ItemApi {
  static Call<proto::Nocontent> UseAsync(uint32_t itemId, uint32_t quantity);
  // Opens boxes whose content the player chooses.
  static Call<proto::UseItemBoxReceiveList> UseChoiceBoxAsync(uint32_t itemId, uint32_t quantity, uint32_t rewardId,
                                                              uint32_t rewardSequenceId);
  // Opens boxes with random content.
  static Call<proto::UseItemBoxReceiveList> UseRandomBoxAsync(uint32_t itemId, uint32_t quantity);
  static Call<proto::UseJobLevelSkipResponse> UseJobLevelSkippItem(uint32_t itemId);
  static Call<proto::Nocontent> SellAsync(uint32_t itemId, uint32_t quantity);
  static Call<proto::Nocontent> ExchangeAsync(uint32_t exchangeId, uint32_t quantity);
};

struct RuneApi {
  using Ids = std::span<const uint64_t>;

  static Call<proto::Nocontent> LevelUp(uint64_t runeId, Ids materials, bool protects);
  static Call<proto::Nocontent> LevelDown(uint64_t runeId);
  static Call<proto::Nocontent> RarityUp(Ids runeIds, Ids materials);
  // Sells runes from one piece of equipment, or unequipped runes if `equipmentId` is 0.
  static Call<proto::Nocontent> Sell(Ids runeIds, uint64_t equipmentId);
  static Call<proto::Nocontent> ProtectLock(uint64_t runeId);
  static Call<proto::Nocontent> ProtectUnLock(uint64_t runeId);
};

struct InventoryApi {
  using Ids = std::span<const uint64_t>;

  // The quantities have the order of `itemIds`.
  static Call<proto::Nocontent> SellBulk(Ids equipmentIds, Ids runeIds, Ids itemIds, Ids itemQuantities);
};

}  // namespace net
