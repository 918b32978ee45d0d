#include "features/home/housing/shop/roriz_shop_dialog.h"

#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "app/text/number_text.h"
#include "assets/resource_context.h"
#include "engine/text/format.h"
#include "features/home/housing/placement/housing_item_icon.h"
#include "features/home/housing/placement/roriz_quantity_view.h"
#include "features/home/housing/roriz_dialog.h"
#include "features/home/housing/shop/roriz_shop_purchase.h"
#include "master/master_util.h"
#include "pmaster/item.pb.h"
#include "pmaster/shop.pb.h"
#include "proto/stored_data.pb.h"

namespace home {
namespace {

struct ShopFilter {
  uint32_t housingType;
  std::string name;
};

std::vector<ShopFilter> FiltersOf(const pmaster::Shop& shop) {
  using Size = proto::RorizItemType;
  using Type = proto::RorizFurnitureType;
  std::vector<ShopFilter> filters;
  if (shop.sub_category() == proto::ShopSubCategory::RorizItem) {
    for (const auto size : {Size::Small, Size::MiddleFloor, Size::MiddleWall, Size::Large})
      filters.push_back({static_cast<uint32_t>(size), KindOf(size).name});
  } else if (shop.sub_category() == proto::ShopSubCategory::RorizFurniture) {
    for (const auto type :
         {Type::WallPaper, Type::FloorBoard, Type::TableSet, Type::SpecialFloor, Type::WallMedium, Type::WallSmall})
      filters.push_back({static_cast<uint32_t>(type), KindOf(type).name});
  }
  return filters;
}

}  // namespace

engine::Task<> OpenRorizShop(bool isForceShowAds) {
  co_await RunRorizDialog<RorizShopDialogView>([isForceShowAds](auto& view) { view.Setup(isForceShowAds); });
}

void RorizShopListNodeView::Setup(const RorizShopItem& item, std::function<void()> onTap) {
  shown.Clear();
  shown << ShowHousingItem(*icon, item.Goods());
  itemName->SetText(master::MasterUtil::GetText(item.Master().text_name()));
  description->SetText(master::MasterUtil::GetText(item.Master().text_description()));
  label->SetText(item.LabelText());
  const uint32_t limit = item.Master().limit_count();
  enableBuyCount->SetText(limit == 0 ? "" : app::Term("Shop/RemainCount", item.PurchaseCount(), limit).ToString());
  ShowHousingKind(*positionIcon, item.Goods());
  ShowButtons(item);
  const auto taps =
      buttonPurchase->ObserveClick().Merge(buttonPurchaseAds->ObserveClick()).Merge(buttonLock->ObserveClick());
  shown << taps.Subscribe([onTap = std::move(onTap)](auto) { onTap(); });
}

void RorizShopListNodeView::ShowButtons(const RorizShopItem& item) {
  const bool isSoldOut = item.IsSoldOut();
  const bool isLocked = !isSoldOut && !item.GetTextRestriction().empty();
  const bool isOffered = !isSoldOut && !isLocked;
  markPurchased->SetActive(isSoldOut);
  buttonLock->Object().SetActive(isLocked);
  buttonPurchase->Object().SetActive(isOffered && item.Payment());
  buttonPurchaseAds->Object().SetActive(isOffered && !item.Payment());
  if (item.Payment())
    buttonPurchase->SetData(*item.Payment());
  else
    textAds->SetText(WatchAdsText(item));
}

void RorizShopDialogView::Setup(bool isForceShowAds) {
  rows.emplace(*list);
  ShowHoldings();
  std::vector<ui::TabNodePtr> tabs;
  size_t first = 0;
  for (const pmaster::Shop* each : RorizShopRepository::Shops()) {
    const auto tab = std::make_shared<ui::TabButtonGroupNode>(master::MasterUtil::GetText(each->text_sub_category()));
    subscriptions << tab->onSelect.Subscribe([this, each](auto) { SelectShop(*each); });
    if (each->sub_category() == proto::ShopSubCategory::RorizApItem) {
      if (isForceShowAds) first = tabs.size();
      subscriptions << RorizShopAdvertisementBadge::ObserveUpdate().Subscribe(
          [tab](auto) { tab->isShowBadge = RorizShopAdvertisementBadge::IsShow(); });
    }
    tabs.push_back(tab);
  }
  shopTabs->Setup(tabs);
  shopTabs->SelectNode(first);

  RunOn(tapped.Observe(), PurchaseRorizShopItem);
  subscriptions << app::StoredContext::Instance().ObserveStoredDataDelta().Subscribe([this](auto) {
    ShowHoldings();
    ShowItems(false);
  });
}

void RorizShopDialogView::ShowHoldings() {
  const auto show = [](engine::Image& icon, engine::Text& amount, proto::PaymentType::Enum currency) {
    icon.SetSprite(assets::ResourceContext::Instance().CurrencyIcon(static_cast<app::Currency>(currency)));
    const auto& stored = app::StoredContext::Instance();
    // GetQuantity would add the blue orbs, which can replace red ones.
    const uint64_t held = currency == proto::PaymentType::RedOrb ? stored.Get<proto::Currency>()->red_orb()
                                                                 : app::GetQuantity(stored, currency).value_or(0);
    amount.SetText(app::ToSymbolNumber(static_cast<int64_t>(held)));
  };
  show(*rorizCoinIcon, *rorizCoin, proto::PaymentType::RorizCoin);
  show(*interiorCoinIcon, *interiorCoin, proto::PaymentType::InteriorCoin);
  show(*redOrbIcon, *redOrb, proto::PaymentType::RedOrb);
}

void RorizShopDialogView::SelectShop(const pmaster::Shop& value) {
  shop = &value;
  if (shop->sub_category() == proto::ShopSubCategory::RorizApItem) RorizShopAdvertisementBadge::Showed();
  filterTaps.Clear();
  std::vector<ui::TabNodePtr> tabs;
  for (const ShopFilter& filter : FiltersOf(*shop)) {
    const auto tab = std::make_shared<ui::TabButtonGroupNode>(filter.name);
    filterTaps << tab->onSelect.Subscribe([this, index = tabs.size(), type = filter.housingType](auto) {
      chosenFilters[shop->id()] = index;
      ResetShopList(type);
    });
    tabs.push_back(tab);
  }
  filterTabs->Object().SetActive(!tabs.empty());
  if (tabs.empty()) return ResetShopList(0);
  filterTabs->Setup(tabs);
  filterTabs->SelectNode(chosenFilters[shop->id()]);
}

void RorizShopDialogView::ResetShopList(uint32_t housingType) {
  items = RorizShopRepository::FindItems(app::StoredContext::Instance(), *shop, housingType);
  ShowItems(true);
}

void RorizShopDialogView::ShowItems(bool scrollsToTop) {
  const auto show = [this](RorizShopListNodeView& row, const RorizShopItem& item) {
    row.Setup(item, [this, item] { tapped.OnNext(item); });
  };
  rows->SetList(items, show, {}, scrollsToTop);
}

}  // namespace home
