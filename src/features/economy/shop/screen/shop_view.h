// A shop on the screen: its tabs with their items, the details, and what follows a purchase.

#pragma once

#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "features/common/header/header_menu_currencies_block.h"
#include "features/economy/shop/detail/shop_detail_base_view.h"
#include "features/economy/shop/purchase/shop_purchase.h"
#include "features/economy/shop/rules/shop.h"
#include "features/economy/shop/screen/shop_action_log_logger.h"
#include "features/economy/shop/screen/shop_list_item_view.h"
#include "scene/args/economy_args.h"
#include "ui/carousel/carousel.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/tab_button_group.h"

namespace economy {

class ShopView : public engine::Component {
 public:
  // Call it once. Without a logger, the player's views aren't reported.
  void Setup(std::shared_ptr<const Shop> shown, scene::SceneNavigator way, common::HeaderMenuCurrenciesBlock& amounts,
             std::optional<ShopActionLogLogger> actions);
  // Selects a tab, and opens an item if there is one.
  void SetView(const scene::ShopSceneParameter& place);
  // The selected tab; 0 if there is none yet.
  uint32_t ShownShopId() const { return selected ? tabs[*selected].list->ShopId() : 0; }

 private:
  struct Tab {
    const ShopList* list;
    ui::TabNodePtr node;
    glm::vec2 position{0};  // the list's scroll position when the player left the tab
    ShopItemPtr chosen;     // whose detail stands beside the list
  };

  void AddTab(const ShopList& list);
  void SelectTab(size_t index);
  std::optional<size_t> FindTab(const scene::ShopSceneParameter& place) const;
  void ShowBanners(const ShopList& list);
  const ShopItemBanner* FindBanner(int index) const;
  void ShowAmounts(const ShopList& list);
  void Reload();
  void ShowTabState(const Tab& tab);

  void Tap(const ShopItemPtr& item, bool fromBanner);
  void ShowDetail(const ShopItemPtr& item);
  void CloseDetailDialog();
  engine::Task<> Purchase(ProductPurchasePtr purchase);
  engine::Task<> ShowPurchased(ProductPurchaseResult result);

  engine::Ref<ui::TabButtonGroup> leftTabButtonGroup{this, "leftTabButtonGroup"};
  engine::Ref<ui::UICarousel> carousel{this, "carousel"};
  engine::Ref<ui::VerticalScrollView> scrollView{this, "scrollView"};
  engine::Ref<engine::SceneObject> detailPlace{this, "detailPlace"};  // beside the list
  engine::Setting<float> rowHeight{this, "rowHeight"}, largeRowHeight{this, "largeRowHeight"};
  engine::Ref<engine::Button> gachaDropRateButton{this, "gachaDropRateButton"};
  engine::Ref<engine::Button> paymentLawButton{this, "paymentLawButton"};
  // The player's amount of the item that the tab's goods cost.
  engine::Ref<engine::SceneObject> itemAmount{this, "itemAmount"};
  engine::Ref<ui::AssetBundleImage> itemAmountIcon{this, "itemAmountIcon"};
  engine::Ref<engine::Text> itemAmountText{this, "itemAmountText"};

  std::shared_ptr<const Shop> shop;
  std::optional<scene::SceneNavigator> navigator;
  engine::Weak<common::HeaderMenuCurrenciesBlock> currencies;
  std::optional<ShopActionLogLogger> logger;
  std::vector<Tab> tabs;
  std::optional<size_t> selected;
  std::optional<ui::ScrollListController<ShopListItemView, ShopItemPtr>> rows;
  engine::Weak<ShopDetailBaseView> detail;
  rx::SerialDisposable shownDetail, giftDialog;
  rx::Subject<ProductPurchasePtr> purchases;  // dropped while one runs
};

}  // namespace economy
