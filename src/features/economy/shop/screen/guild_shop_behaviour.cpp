#include "features/economy/shop/screen/guild_shop_behaviour.h"

#include "audio/bgm_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/economy/shop/screen/shop_view.h"
#include "master/look_up.h"
#include "master/queries/shops.h"
#include "net/api/shop_api.h"

namespace economy {
namespace {

// Boosts for the contest against monsters aren't on sale yet.
master::List<pmaster::Shop> OpenGuildShops(const ShopUserData& userData) {
  using Category = proto::ShopSubCategory;
  return master::Where(master::ShopMaster::FindAllByType(proto::ShopType::GuildShop), [&](const pmaster::Shop& shop) {
    if (shop.sub_category() == Category::Master) return userData.IsGuildMaster();
    return shop.sub_category() != Category::Gve;
  });
}

}  // namespace

GuildShopBehaviour::GuildShopBehaviour() : header(this, "header"), shopView(this, "shopView") {}
GuildShopBehaviour::~GuildShopBehaviour() = default;

engine::Task<> GuildShopBehaviour::StartAsync(scene::Scene& scene) {
  common::HeaderMenuPresenter::Connect(
      scene, *header, {.title = app::Term("Guild/GuildShop"), .help = proto::FunctionalTutorialID::GuildShop});
  const auto arg = scene.GetOrMakeArg<scene::GuildShopArgs>();
  const auto userData = std::make_shared<ShopUserData>();
  if (!co_await userData->LoadGuild()) co_return scene.Done();
  co_await net::ShopApi::ShopTopAsync(net::ShopScene::Guild);

  audio::BgmHelper::PlayGuild();
  shopView->Setup(std::make_shared<Shop>(OpenGuildShops(*userData), userData), scene::SceneNavigator(scene),
                  header->Currencies(), std::nullopt);
  scene::ShopSceneParameter place;
  place.viewShopId = arg->shopId;
  place.viewShopItemId = arg->shopItemId;
  shopView->SetView(place);
}

}  // namespace economy
