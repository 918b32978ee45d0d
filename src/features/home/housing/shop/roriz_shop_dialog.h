// The shop for lights, summon items and interiors.

#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "features/common/icons/item_icon_view.h"
#include "features/home/housing/rules/roriz_shop.h"
#include "ui/buttons/buttons.h"
#include "ui/dialogs/open_closable.h"
#include "ui/lists/scroll_list_controller.h"
#include "ui/tabs/tab_button_group.h"

namespace home {

// `isForceShowAds` opens the page with the lights, which has the advertisements.
engine::Task<> OpenRorizShop(bool isForceShowAds);

class RorizShopListNodeView : public engine::Component {
 public:
  // `onTap` is called for all buttons of the row, and for the lock.
  void Setup(const RorizShopItem& item, std::function<void()> onTap);

 private:
  void ShowButtons(const RorizShopItem& item);

  engine::Ref<common::ItemIconView> icon{this, "icon"};
  engine::Ref<engine::Image> positionIcon{this, "positionIcon"};
  engine::Ref<engine::Text> itemName{this, "itemName"}, description{this, "description"}, label{this, "label"};
  engine::Ref<engine::Text> enableBuyCount{this, "enableBuyCount"}, textAds{this, "textAds"};
  engine::Ref<ui::CommonButtonCurrencyView> buttonPurchase{this, "buttonPurchase"};
  engine::Ref<engine::Button> buttonPurchaseAds{this, "buttonPurchaseAds"}, buttonLock{this, "buttonLock"};
  engine::Ref<engine::SceneObject> markPurchased{this, "markPurchased"};
  rx::CompositeDisposable shown;
};

class RorizShopDialogView : public ui::InformationDialogView {
 public:
  void Setup(bool isForceShowAds);

 private:
  void ShowHoldings();
  void SelectShop(const pmaster::Shop& value);
  void ResetShopList(uint32_t housingType);
  void ShowItems(bool scrollsToTop);

  engine::Ref<engine::Text> rorizCoin{this, "rorizCoin"}, interiorCoin{this, "interiorCoin"}, redOrb{this, "redOrb"};
  engine::Ref<engine::Image> rorizCoinIcon{this, "rorizCoinIcon"}, interiorCoinIcon{this, "interiorCoinIcon"};
  engine::Ref<engine::Image> redOrbIcon{this, "redOrbIcon"};
  engine::Ref<ui::TabButtonGroup> shopTabs{this, "shopTabs"}, filterTabs{this, "filterTabs"};
  engine::Ref<ui::VerticalScrollView> list{this, "list"};

  std::optional<ui::ScrollListController<RorizShopListNodeView, RorizShopItem>> rows;
  std::vector<RorizShopItem> items;  // keeps its order after a purchase
  const pmaster::Shop* shop = nullptr;
  std::map<uint32_t, size_t> chosenFilters;  // by shop
  rx::CompositeDisposable filterTaps;
  rx::Subject<RorizShopItem> tapped;
};

}  // namespace home
