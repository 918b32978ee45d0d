#include "features/economy/shop/screen/shop_root_behaviour.h"

#include "app/cloud/log_event.h"
#include "audio/voice_helper.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/economy/shop/screen/shop_view.h"
#include "master/queries/shops.h"
#include "net/api/shop_api.h"
#include "proto/shop.pb.h"
#include "ui/sounds/in_build_music.h"

namespace economy {

ShopRootBehaviour::ShopRootBehaviour() = default;
ShopRootBehaviour::~ShopRootBehaviour() = default;

engine::Task<> ShopRootBehaviour::StartAsync(scene::Scene& scene) {
  constexpr char kWelcome[] = "V900_0001";

  // A link from inside the shop to the shop only changes the tab.
  scene::SceneNavigator navigator(scene);
  navigator.AddHook([view = engine::Weak<ShopView>(*shopView)](const std::string& name, const scene::SceneArgPtr& arg) {
    const auto place = std::dynamic_pointer_cast<scene::ShopSceneParameter>(arg);
    if (name != "shop" || !place) return false;
    if (view) view->SetView(*place);
    return true;
  });
  auto presenter =
      std::make_shared<common::HeaderMenuPresenter>(*header, navigator,
                                                    common::HeaderOptions{.title = app::Term("Shop/Shop"),
                                                                          .type = common::ContentType::Shop,
                                                                          .help = proto::FunctionalTutorialID::Shop});
  scene.Subscriptions() << [presenter]() mutable { presenter.reset(); };

  co_await net::ShopApi::ShopTopAsync(net::ShopScene::Shop);
  ui::Play(ui::InBuildBgm::Shop);
  const auto shop = std::make_shared<Shop>(master::ShopMaster::FindAllByType(proto::ShopType::NormalShop),
                                           std::make_shared<ShopUserData>());
  shopView->Setup(shop, navigator, header->Currencies(), ShopActionLogLogger());
  arg = scene.GetOrMakeArg<scene::ShopSceneParameter>();
  scene.SetArg(arg);
  shopView->SetView(*arg);
  app::LogSceneTransition("shop");
  audio::VoiceHelper::Play(kWelcome);
}

// The player returns to the tab, but not to the item that a link opened.
void ShopRootBehaviour::Destroyed() {
  if (!arg) return;
  *arg = {};
  arg->viewShopId = shopView->ShownShopId();
}

}  // namespace economy
