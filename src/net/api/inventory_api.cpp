/*
 * Turns calls about items, runes and bulk sales into POST requests. Each method names its
 * endpoint, packs its arguments into named fields and returns a typed call, and no state is kept
 * here between calls. Single values go in a braced list, while spans go through
 * ApiParameter::AddEach under one field name. UseAsync alone also attaches a handler, which
 * reports that the guild has changed.
 */
#include "net/api/inventory_api.h"

#include "net/api/guild_api.h"

namespace net {

Call<proto::Nocontent> ItemApi::UseAsync(uint32_t itemId, uint32_t quantity) {
  return Post("/item/use", {{"item_id", itemId}, {"quantity", quantity}})
      .Do(GuildHasChanged);  // the item may belong to the guild
}

Call<proto::UseItemBoxReceiveList> ItemApi::UseChoiceBoxAsync(uint32_t itemId, uint32_t quantity, uint32_t rewardId,
                                                              uint32_t rewardSequenceId) {
  // Four adjacent parameters share one type, so the compiler won't notice swapped arguments: the
  // reward id comes before its sequence id.
  return Post("/item/use/box/choice", {{"item_id", itemId},
                                       {"quantity", quantity},
                                       {"choice_reward_id", rewardId},
                                       {"choice_reward_seq_id", rewardSequenceId}});
}

Call<proto::UseItemBoxReceiveList> ItemApi::UseRandomBoxAsync(uint32_t itemId, uint32_t quantity) {
  return Post("/item/use/box/random", {{"item_id", itemId}, {"quantity", quantity}});
}

Call<proto::UseJobLevelSkipResponse> ItemApi::UseJobLevelSkippItem(uint32_t itemId) {
  return Post("/item/use/joblevelskip", {{"item_id", itemId}});
}

Call<proto::Nocontent> ItemApi::SellAsync(uint32_t itemId, uint32_t quantity) {
  return Post("/item/sell", {{"item_id", itemId}, {"quantity", quantity}});
}

Call<proto::Nocontent> ItemApi::ExchangeAsync(uint32_t exchangeId, uint32_t quantity) {
  return Post("/item/exchange", {{"exchange_id", exchangeId}, {"quantity", quantity}});
}

Call<proto::Nocontent> RuneApi::LevelUp(uint64_t runeId, Ids materials, bool protects) {
  // A span mixed with single values needs the ApiParameter chain instead of a braced list.
  return Post(
      "/rune/level/up",
      ApiParameter().AddEach("material_id", materials).Add("rune_id", runeId).Add("protect", TrueOrFalse(protects)));
}

Call<proto::Nocontent> RuneApi::LevelDown(uint64_t runeId) { return Post("/rune/level/down", {{"rune_id", runeId}}); }

Call<proto::Nocontent> RuneApi::RarityUp(Ids runeIds, Ids materials) {
  return Post("/rune/rarity/up", ApiParameter().AddEach("rune_id", runeIds).AddEach("material_id", materials));
}

Call<proto::Nocontent> RuneApi::Sell(Ids runeIds, uint64_t equipmentId) {
  // The equipment id is sent even when it is 0, because that value selects unequipped runes.
  return Post("/rune/sell", ApiParameter().AddEach("rune_id", runeIds).Add("equipment_id", equipmentId));
}

Call<proto::Nocontent> RuneApi::ProtectLock(uint64_t runeId) {
  return Post("/rune/protect/lock", {{"rune_id", runeId}});
}

Call<proto::Nocontent> RuneApi::ProtectUnLock(uint64_t runeId) {
  return Post("/rune/protect/unlock", {{"rune_id", runeId}});
}

Call<proto::Nocontent> InventoryApi::SellBulk(Ids equipmentIds, Ids runeIds, Ids itemIds, Ids itemQuantities) {
  // Item ids and quantities are matched by position, so both spans must have the same length. For
  // example, ids {7, 9} with quantities {2, 5} sell two of item 7 and five of item 9.
  return Post("/inventory/sell/bulk", ApiParameter()
                                          .AddEach("equipment_id", equipmentIds)
                                          .AddEach("rune_id", runeIds)
                                          .AddEach("item_id", itemIds)
                                          .AddEach("item_quantity", itemQuantities));
}

}  // namespace net
