#include "features/economy/shop/requests/guild_of_shop.h"

#include "features/economy/shop/rules/shop_user_data.h"
#include "net/api/guild_api.h"
#include "net/api/guild_contents_api.h"
#include "net/api/shop_api.h"
#include "proto/guild_contents.pb.h"
#include "proto/gvg.pb.h"

namespace economy {

engine::Task<bool> LoadGuild(ShopUserDataPtr data) {
  const auto player = co_await net::GuildApi::PlayerInfoAsync();
  data->SetPlayer(*player);
  if (player->guild_id() == 0) co_return false;
  co_await UpdateGuildShopItemList(data);
  co_await UpdateGuildDetail(data);
  data->SetFacilities(*co_await net::GuildFacilityApi::ListAsync(false));
  co_return true;
}

engine::Task<> UpdateGuildShopItemList(ShopUserDataPtr data) {
  data->SetShopItems(*co_await net::ShopApi::BuffInfoAsync());
}

engine::Task<> UpdateGuildDetail(ShopUserDataPtr data) { data->SetDetail(co_await net::GuildApi::DetailAsync()); }

engine::Task<> UpdateGvETop(ShopUserDataPtr data) {
  if (data->Contest()) data->SetContest(co_await net::GvEApi::TopAsync());
}

engine::Task<> FollowGuild(ShopUserDataPtr data) {
  data->SetShopItems(*co_await net::ShopApi::BuffInfoAsync().InBackground());
  data->SetDetail(co_await net::GuildApi::DetailAsync().InBackground());
  if (data->Contest()) data->SetContest(co_await net::GvEApi::TopAsync().InBackground());
}

}  // namespace economy
