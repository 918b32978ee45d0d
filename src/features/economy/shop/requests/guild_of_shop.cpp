/*
 * Fetches the guild shop's list or the contest and stores it in the shared ShopUserData, so that
 * everyone who holds that pointer sees the new state.
 */
#include "features/economy/shop/requests/guild_of_shop.h"

#include "features/economy/shop/rules/shop_user_data.h"
#include "net/api/guild_contents_api.h"
#include "net/api/shop_api.h"
#include "proto/gvg.pb.h"

namespace economy {

engine::Task<> UpdateGuildShopItemList(ShopUserDataPtr data, net::RequestOption option) {
  data->SetShopItems(*co_await net::ShopApi::BuffInfoAsync().With(option));
}

engine::Task<> UpdateGvETop(ShopUserDataPtr data, net::RequestOption option) {
  // Only a contest that is already there is reloaded; without one no request is sent.
  if (data->Contest()) data->SetContest(co_await net::GvEApi::TopAsync().With(option));
}

}  // namespace economy
