// Items, runes and the bag as a whole.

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
  // A box whose content the player chooses.
  static Call<proto::UseItemBoxReceiveList> UseChoiceBoxAsync(uint32_t itemId, uint32_t quantity, uint32_t rewardId,
                                                              uint32_t rewardSequenceId);
  // Any other box.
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
  // Runes of one piece of equipment, or loose ones with 0.
  static Call<proto::Nocontent> Sell(Ids runeIds, uint64_t equipmentId);
  static Call<proto::Nocontent> ProtectLock(uint64_t runeId);
  static Call<proto::Nocontent> ProtectUnLock(uint64_t runeId);
};

struct InventoryApi {
  using Ids = std::span<const uint64_t>;

  // Each item's quantity stands in the same place of `itemQuantities`.
  static Call<proto::Nocontent> SellBulk(Ids equipmentIds, Ids runeIds, Ids itemIds, Ids itemQuantities);
};

}  // namespace net
