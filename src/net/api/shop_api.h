// Shops, the present box, the gacha, and events with rewards.

#pragma once

#include <span>

#include "net/api/enumerations.h"
#include "net/call.h"

namespace proto {
class GachaResult;
class GuildShopItemList;
class Nocontent;
class PresentBoxList;
class PresentBoxReceiveList;
class RoulettePlay;
class ShopItemReceiveList;
class ShopSpecialItemReceiveList;
class ShopTopResponse;
class SugorokuPlay;
class UserShopItemList;
}  // namespace proto

namespace net {

struct ShopApi {
  static Call<proto::ShopTopResponse> ShopTopAsync(ShopScene reason);
  static Call<proto::UserShopItemList> ShopInfoAsync();
  // Buys for another player, or for the player if the id is 0. The caller receives failures.
  static Call<proto::ShopItemReceiveList> BuyAsync(uint32_t shopItemId, uint32_t quantity, uint64_t toPlayerId,
                                                   bool isForAd);

  // Collects a pack's next step or daily share.
  static Call<proto::ShopSpecialItemReceiveList> ReceivePackAsync(uint32_t shopItemId, uint32_t sequenceId);
  static Call<proto::ShopSpecialItemReceiveList> ReceiveDailyPackAsync(uint32_t shopItemId);

  static Call<proto::GuildShopItemList> BuffInfoAsync();
  static Call<proto::Nocontent> BuffUpAsync(uint32_t shopItemId, uint32_t buffLevel);
};

// A present belongs to a character or to the whole account.
struct PresentApi {
  static Call<proto::PresentBoxList> ListAsync();
  static Call<proto::PresentBoxReceiveList> ReceiveAsync(std::span<const uint64_t> presentIds);
  static Call<proto::PresentBoxReceiveList> ReceiveAccountAsync(std::span<const uint64_t> presentIds);
};

struct GachaApi {
  static Call<proto::GachaResult> Purchase(uint32_t gachaId, GachaDrawMode mode, uint32_t count);
  // Exchanges the points from earlier draws for an entry of the pool.
  static Call<proto::Nocontent> Exchange(uint32_t gachaId, uint32_t poolId, uint32_t poolGroupId,
                                         uint32_t poolSequence);
};

struct EventApi {
  static Call<proto::SugorokuPlay> SugorokuPlayAsync(uint32_t sugorokuId, uint32_t playCount);
  static Call<proto::RoulettePlay> RoulettePlayAsync(uint32_t rouletteId, uint32_t playCount);
};

}  // namespace net
