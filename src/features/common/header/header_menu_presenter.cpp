#include "features/common/header/header_menu_presenter.h"

#include "scene/args/economy_args.h"
#include "scene/navigation/scene.h"
#include "ui/buttons/help_button.h"

namespace common {
namespace {

constexpr uint32_t kBlueOrbShopId = 1005;
constexpr uint32_t kDodoShopId = 1006;

}  // namespace

void HeaderMenuPresenter::Connect(scene::Scene& scene, HeaderMenuView& view, const HeaderOptions& options) {
  auto presenter = std::make_shared<HeaderMenuPresenter>(view, scene::SceneNavigator(scene), options);
  scene.Subscriptions() << [presenter]() mutable { presenter.reset(); };
}

HeaderMenuPresenter::HeaderMenuPresenter(HeaderMenuView& view, scene::SceneNavigator way, const HeaderOptions& options)
    : navigator(std::move(way)) {
  view.SetSceneName(options.title);
  view.HelpButton().SetFunctionalTutorialId(options.help);
  view.BackButton().SetBackButtonEvent([way = navigator] { way.ExitCurrentState(); });
  view.SetMainMenu(options.type, options.showsMainMenu, options.interceptor, options.subMenu);
  subscriptions << view.Currencies().ObserveAddBlueOrb().Subscribe([this](auto) { JumpToShop(kBlueOrbShopId); });
  subscriptions << view.Currencies().ObserveAddDodo().Subscribe([this](auto) { JumpToShop(kDodoShopId); });
}

void HeaderMenuPresenter::JumpToShop(uint32_t shopId) const {
  const auto arg = std::make_shared<scene::ShopSceneParameter>();
  arg->viewShopId = shopId;
  navigator.JumpScene("shop", arg);
}

}  // namespace common
