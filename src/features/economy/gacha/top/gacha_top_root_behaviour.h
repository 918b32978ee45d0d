// "gacha_top": the banners of all open gachas, and the selected one with its draws and dialogs.

#pragma once

#include "features/common/header/header_menu_view.h"
#include "features/economy/gacha/draw/gacha_purchase_dialog.h"
#include "features/economy/gacha/rules/gacha_clock.h"
#include "features/economy/gacha/top/gacha_banner_view.h"
#include "features/economy/gacha/top/gacha_main_view.h"
#include "scene/args/economy_args.h"
#include "scene/navigation/root_behaviour.h"
#include "ui/lists/scroll_list_controller.h"

namespace economy {

class GachaTopRootBehaviour : public scene::RootBehaviour {
 public:
  engine::Task<> StartAsync(scene::Scene& scene) override;

 private:
  void ShowBanners(const std::vector<GachaModel>& gachas, uint32_t selectedId);
  void Select(const GachaModel& gacha);
  void ConnectDrawButtons();
  void ConnectDialogs();
  void FollowTimeAndPoints();
  template <class TView>
  void OpenDialog();

  engine::Ref<common::HeaderMenuView> header{this, "header"};
  engine::Ref<ui::VerticalScrollView> gachaScrollView{this, "gachaScrollView"};
  engine::Ref<GachaMainView> gachaMainView{this, "gachaMainView"};
  std::optional<ui::ScrollListController<GachaBannerView, GachaModel>> banners;
  std::optional<GachaModel> selectedGacha;
  std::shared_ptr<scene::GachaTopArg> arg;  // keeps the selection for the player's return
  GachaPurchaseDialog purchaseDialog;
  GachaClock clock;
  rx::SerialDisposable offer, dialog;
};

}  // namespace economy
