#include "net/api/shop_api.h"

#include "net/api/guild_api.h"

namespace net {

Call<proto::ShopTopResponse> ShopApi::ShopTopAsync(ShopScene reason) {
  return Post("/shop/top", {{"reason_type", reason}});
}

Call<proto::UserShopItemList> ShopApi::ShopInfoAsync() { return Post("/shop/info"); }

Call<proto::ShopItemReceiveList> ShopApi::BuyAsync(uint32_t shopItemId, uint32_t quantity, uint64_t toPlayerId,
                                                   bool isForAd) {
  return Post(
             "/shop/buy",
             {{"shop_item_id", shopItemId}, {"to_player_id", toPlayerId}, {"quantity", quantity}, {"ad_flag", isForAd}})
      .With(RequestOption::ThrowOnError)
      .Do(GuildHasChanged);  // the guild pays for some goods
}

Call<proto::ShopSpecialItemReceiveList> ShopApi::ReceivePackAsync(uint32_t shopItemId, uint32_t sequenceId) {
  return Post("/shop/special/receive", {{"shop_item_id", shopItemId}, {"special_seq_id", sequenceId}});
}

Call<proto::ShopSpecialItemReceiveList> ShopApi::ReceiveDailyPackAsync(uint32_t shopItemId) {
  return Post("/shop/special/receive/daily", {{"shop_item_id", shopItemId}});
}

Call<proto::GuildShopItemList> ShopApi::BuffInfoAsync() { return Post("/shop/buff/info").LookingUp(); }

Call<proto::Nocontent> ShopApi::BuffUpAsync(uint32_t shopItemId, uint32_t buffLevel) {
  return Post("/shop/buff/up", {{"shop_item_id", shopItemId}, {"buff_lv", buffLevel}}).Do(GuildHasChanged);
}

Call<proto::PresentBoxList> PresentApi::ListAsync() { return Post("/present/list").LookingUp(); }

Call<proto::PresentBoxReceiveList> PresentApi::ReceiveAsync(std::span<const uint64_t> presentIds) {
  return Post("/present/receive", ApiParameter().AddEach("present_box_ids", presentIds));
}

Call<proto::PresentBoxReceiveList> PresentApi::ReceiveAccountAsync(std::span<const uint64_t> presentIds) {
  return Post("/present/receive/account", ApiParameter().AddEach("present_box_ids", presentIds));
}

Call<proto::GachaResult> GachaApi::Purchase(uint32_t gachaId, GachaDrawMode mode, uint32_t count) {
  return Post("/gacha/purchase", {{"id", gachaId}, {"mode", mode}, {"count", count}});
}

Call<proto::Nocontent> GachaApi::Exchange(uint32_t gachaId, uint32_t poolId, uint32_t poolGroupId,
                                          uint32_t poolSequence) {
  return Post("/gacha/exchange",
              {{"id", gachaId}, {"pool_id", poolId}, {"pool_group_id", poolGroupId}, {"pool_seq", poolSequence}});
}

Call<proto::SugorokuPlay> EventApi::SugorokuPlayAsync(uint32_t sugorokuId, uint32_t playCount) {
  return Post("/event/sugoroku/play", {{"sugoroku_id", sugorokuId}, {"play_count", playCount}});
}

Call<proto::RoulettePlay> EventApi::RoulettePlayAsync(uint32_t rouletteId, uint32_t playCount) {
  return Post("/event/roulette/play", {{"roulette_id", rouletteId}, {"play_count", playCount}});
}

}  // namespace net
