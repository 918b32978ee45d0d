#include "features/economy/shop/screen/guild_shop_behaviour.h"

#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/economy/shop/requests/guild_of_shop.h"
#include "features/economy/shop/screen/shop_view.h"
#include "features/guild/hall/requests/own_guild.h"
#include "features/guild/hall/rules/guild_utils.h"
#include "features/guild/members/rules/guild_rights.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "net/api/shop_api.h"
#include "proto/gvg.pb.h"

namespace economy {
namespace {

master::List<pmaster::Shop> OpenGuildShops(ShopUserData& userData) {
  using Category = proto::ShopSubCategory;
  return master::Where(master::ShopMaster::FindAllByType(proto::ShopType::GuildShop), [&](const pmaster::Shop& shop) {
    if (shop.sub_category() == Category::Master) return userData.May(guild::GuildRight::BuyLeadersGoods);
    if (shop.sub_category() != Category::Gve) return true;
    const auto* const contest = userData.Contest();
    return contest && contest->GetGvETopResponse()->gve().gve_id() != 0;
  });
}

engine::Task<> Follow(ShopUserDataPtr userData) {
  co_await UpdateGuildShopItemList(userData, net::RequestOption::InBackground);
  co_await UpdateGvETop(userData, net::RequestOption::InBackground);
}

}  // namespace

GuildShopBehaviour::GuildShopBehaviour() = default;
GuildShopBehaviour::~GuildShopBehaviour() = default;

engine::Task<> GuildShopBehaviour::StartAsync(scene::Scene& scene) {
  common::HeaderMenuPresenter::Connect(
      scene, *header, {.title = app::Term("Guild/MenuTitleShop"), .help = proto::FunctionalTutorialID::GuildShop});
  co_await guild::LoadOwnGuild();
  co_await net::GuildFacilityApi::ListAsync(/*isAllowNoMember=*/false);
  const auto userData = std::make_shared<ShopUserData>();
  co_await UpdateGuildShopItemList(userData);
  co_await UpdateGvETop(userData);
  co_await net::ShopApi::ShopTopAsync(net::ShopScene::Guild);

  audio::BgmHelper::PlayGuild();
  shopView->Setup(std::make_shared<Shop>(OpenGuildShops(*userData), userData), scene::SceneNavigator(scene),
                  header->Currencies(), std::nullopt);
  arg = scene.GetOrMakeArg<scene::GuildShopArgs>();
  scene.SetArg(arg);
  scene::ShopSceneParameter place;
  place.viewShopId = arg->shopId;
  place.viewShopItemId = arg->shopItemId;
  shopView->SetView(place);
  subscriptions << guild::FollowOwnGuild([userData] { return Follow(userData); });
}

// The player returns to the tab, but not to the item that a link opened.
void GuildShopBehaviour::Destroyed() {
  if (!arg) return;
  arg->shopId = shopView->ShownShopId();
  arg->shopItemId = 0;
}

}  // namespace economy
