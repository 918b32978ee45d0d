#include "features/economy/shop/screen/shop_view.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/owned_quantity.h"
#include "app/stored_data/stored_context.h"
#include "app/text/number_text.h"
#include "engine/rx/time.h"
#include "engine/scene/scene_object.h"
#include "engine/ui/theme.h"
#include "features/common/rewards/item_get.h"
#include "features/economy/offers/special_sales.h"
#include "features/economy/shop/detail/shop_detail.h"
#include "features/economy/shop/detail/shop_guild_gift_send_finish_dialog_view.h"
#include "features/economy/shop/received_bonuses.h"
#include "features/economy/shop/rules/gve_boost.h"
#include "features/economy/shop/rules/pack_term.h"
#include "features/economy/shop/rules/shop_badges.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "features/economy/shop/rules/shop_remain_time.h"
#include "master/look_up.h"
#include "master/master_util.h"
#include "master/queries/shops.h"
#include "pmaster/item.pb.h"
#include "pmaster/passive_skill.pb.h"
#include "pmaster/shop.pb.h"
#include "scene/links/transition_util.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/tabs/tab_button_view.h"
#include "ui/web/web_view_request.h"

namespace economy {
namespace {

using app::Term;
using common::HeaderCurrency;
using Category = proto::ShopSubCategory;

// The currencies whose amounts the header shows on each kind of tab, beside the orbs that its goods cost.
const std::map<ShopItem::Category, std::vector<HeaderCurrency>> kTabCurrencies = {
    {Category::Gacha, {HeaderCurrency::Mileage}},
    {Category::Item, {HeaderCurrency::Dodo, HeaderCurrency::YellPoint}},
    {Category::Dodo, {HeaderCurrency::Dodo}},
    {Category::YellPoint, {HeaderCurrency::YellPoint}},
    {Category::Topaz, {HeaderCurrency::Jewel}},
    {Category::Mileage, {HeaderCurrency::Mileage}},
    {Category::Guild, {HeaderCurrency::GuildCoin}},
    {Category::Gift, {HeaderCurrency::RedOrb, HeaderCurrency::BlueOrb}},
    {Category::Enhance, {HeaderCurrency::GuildCoin, HeaderCurrency::GuildStar}},
    {Category::Master, {HeaderCurrency::RedOrb, HeaderCurrency::BlueOrb}},
    {Category::GvgShop, {HeaderCurrency::GuildCoin, HeaderCurrency::GuildStar}},
    {Category::Gve, {HeaderCurrency::RedOrb, HeaderCurrency::BlueOrb, HeaderCurrency::Dodo, HeaderCurrency::GuildCoin}},
    {Category::Favorite, {HeaderCurrency::RedOrb, HeaderCurrency::BlueOrb, HeaderCurrency::Dodo}},
};

// Tabs whose goods cost an item.
struct ItemTab {
  uint32_t category, itemId;
};
constexpr ItemTab kItemTabs[] = {{.category = 16, .itemId = 50002}, {.category = 17, .itemId = 15015}};

// Whether the details stand beside the list: players compare the goods of these tabs.
bool HasDetailsBeside(const ShopList& list) {
  return list.SubCategory() == Category::Enhance || list.SubCategory() == Category::Gve;
}

engine::Color FrameColor(const pmaster::Shop& tab) {
  enum TabType { Goods = 1, Currencies, Offers };
  if (tab.tab_type() == Currencies) return engine::ThemeColor("warning");
  return engine::ThemeColor(tab.tab_type() == Offers ? "accent" : "muted");
}

std::string RemainingSaleTime(const ShopList& list) {
  const auto now = app::AppDateTime::Now();
  std::optional<engine::DateTime> end;
  for (const auto& item : list.items) {
    const bool isOver = item->DisplayEndDate() <= now || item->CurrentPurchaseState() == ShopItemPurchaseState::Lack;
    if (!isOver && (!end || item->DisplayEndDate() < *end)) end = item->DisplayEndDate();
  }
  return end ? ShopRemainTime{*end - now}.GetFormatTimeString() : "";
}

std::string BoostedText(const ShopItem& item) {
  const GvEBoost boost(item);
  const auto left = boost.runsUntil - app::AppDateTime::Now();
  return Term("Shop/PurchasedGvEBoost", master::MasterUtil::GetText(boost.boost.text_name()),
              engine::Format("{0:00}:{1:00}:{2:00}", left.Hours(), left.Minutes(), left.Seconds()));
}

}  // namespace

void ShopView::Setup(std::shared_ptr<const Shop> shown, scene::SceneNavigator way,
                     common::HeaderMenuCurrenciesBlock& amounts, std::optional<ShopActionLogLogger> actions) {
  shop = std::move(shown);
  navigator = std::move(way);
  currencies = amounts;
  logger = std::move(actions);
  rows.emplace(*scrollView);
  for (const auto& list : shop->ShopLists()) AddTab(list);
  std::vector<ui::TabNodePtr> nodes;
  for (const auto& tab : tabs) nodes.push_back(tab.node);
  leftTabButtonGroup->Setup(nodes);
  for (const auto& tab : tabs) {
    leftTabButtonGroup->FindView(tab.node)->SetFrame(FrameColor(*tab.list->master));
    ShowTabState(tab);
  }

  subscriptions << carousel->ObserveIndexOfAppearedNode().Subscribe([this](const ui::CarouselAppearedEvent& page) {
    const auto* const banner = FindBanner(page.index);
    if (banner && page.node) page.node->GetOrAdd<ui::AssetBundleImage>().SetAssetPath(banner->picture);
  });
  subscriptions << carousel->ObserveIndexOfClickedNode().Subscribe([this](int index) {
    const auto* const banner = FindBanner(index);
    if (!banner) return;
    if (banner->item) return Tap(banner->item, true);
    scene::TransitionUtil::JumpFromLinkFormat(banner->target, true);
  });
  subscriptions << gachaDropRateButton->ObserveClick().Subscribe([](auto) {
    const auto player = app::StoredContext::Instance().Get<puser::Player>();
    ui::WebViewRequest::Show(ui::WebViewUrls::GachaDropRate(player->job_id()));
  });
  subscriptions << paymentLawButton->ObserveClick().Subscribe(
      [](auto) { ui::WebViewRequest::Show(ui::WebViewUrls::Payment()); });
  const auto changes = rx::Interval(1).AsUnit().Merge(app::StoredContext::Instance().ObserveStoredDataDelta().AsUnit());
  subscriptions << changes.Subscribe([this](auto) { Reload(); });
  RunOn(purchases.Observe(), [this](const ProductPurchasePtr& purchase) { return Purchase(purchase); });
}

void ShopView::AddTab(const ShopList& list) {
  const auto node = std::make_shared<ui::TabButtonGroupNode>(list.SubCategoryName());
  subscriptions << node->onSelect.Subscribe([this, index = tabs.size()](auto) { SelectTab(index); });
  tabs.push_back({&list, node});
}

void ShopView::ShowTabState(const Tab& tab) {
  const std::string time = tab.list->SubCategory() == Category::SpecialSale ? RemainingSaleTime(*tab.list) : "";
  tab.node->isShowBadge = HasBadge(*tab.list) || !time.empty();
  tab.node->tabName = tab.list->SubCategoryName() + (time.empty() ? "" : "\n" + time);
}

void ShopView::SelectTab(size_t index) {
  if (selected) tabs[*selected].position = scrollView->GetContentPosition();
  selected = index;
  const ShopList& list = *tabs[index].list;
  ShopCheckDateTimes::Set(list.ShopId(), app::AppDateTime::Now());
  ShowTabState(tabs[index]);
  if (logger) logger->TabTap(list.ShopId());

  const bool isLarge = list.SubCategory() == Category::Recommendation, isBeside = HasDetailsBeside(list);
  const auto look = isLarge    ? ShopListItemView::Look::Large
                    : isBeside ? ShopListItemView::Look::Beside
                               : ShopListItemView::Look::Normal;
  const auto show = [this, look](ShopListItemView& row, const ShopItemPtr& item) {
    row.SetShopItem(item, look, [this](const ShopItemPtr& tapped) { Tap(tapped, false); });
    row.SetSelected(item == tabs[*selected].chosen);
  };
  shownDetail.Clear();
  detailPlace->SetActive(isBeside);
  scrollView->SetCellSize({0, isLarge ? largeRowHeight.Get() : rowHeight.Get()});
  rows->SetList(list.items, show, {}, true);
  scrollView->MoveToTargetPosition(tabs[index].position);
  ShowBanners(list);
  ShowAmounts(list);
  gachaDropRateButton->Object().SetActive(list.SubCategory() == Category::Gacha);
  if (!isBeside || list.items.empty()) return;
  const ShopItemPtr item = tabs[index].chosen ? tabs[index].chosen : list.items.front();
  if (item->IsUnlocked()) ShowDetail(item);
}

void ShopView::ShowBanners(const ShopList& list) {
  carousel->Object().SetActive(!list.banners.empty());
  carousel->SetAutoSetting(!list.banners.empty());
  carousel->Setup(int(list.banners.size()), 0);
}

// The banner at that index; null while the carousel still shows the last tab.
const ShopItemBanner* ShopView::FindBanner(int index) const {
  const auto& banners = tabs[*selected].list->banners;
  return 0 <= index && std::cmp_less(index, banners.size()) ? &banners[size_t(index)] : nullptr;
}

void ShopView::ShowAmounts(const ShopList& list) {
  const auto category = list.SubCategory();
  const auto ofTab = kTabCurrencies.find(category);
  auto shown = ofTab == kTabCurrencies.end() ? std::vector<HeaderCurrency>() : ofTab->second;
  for (const auto& item : list.items) {
    const auto price = item->Payment().ViewCurrencyType();
    if (price == app::Currency::RedOrb) shown.push_back(HeaderCurrency::RedOrb);
    if (price == app::Currency::BlueOrb) shown.push_back(HeaderCurrency::BlueOrb);
  }
  currencies->ShowOnly(shown);
  const auto* const found = std::ranges::find(kItemTabs, uint32_t(category), &ItemTab::category);
  const auto item = found == std::end(kItemTabs) ? nullptr : master::Find<pmaster::Item>(found->itemId);
  itemAmount->SetActive(static_cast<bool>(item));
  if (!item) return;
  itemAmountIcon->SetAssetPath(assets::AssetPath(std::to_string(item->resource_id())));
  const auto& stored = app::StoredContext::Instance();
  itemAmountText->SetText(
      app::ToCommaString(int64_t(app::GetItemQuantity(stored, proto::RewardItemCategory::Item, item->id()))));
}

void ShopView::Reload() {
  for (const auto& tab : tabs) ShowTabState(tab);
  for (const auto& [row, item] : rows->GetPairs()) {
    if (row) row->Reload();
  }
  if (selected) ShowAmounts(*tabs[*selected].list);
}

std::optional<size_t> ShopView::FindTab(const scene::ShopSceneParameter& place) const {
  const auto indexOf = [this](uint32_t shopId) -> std::optional<size_t> {
    const auto found = std::ranges::find(tabs, shopId, [](const Tab& tab) { return tab.list->ShopId(); });
    return found == tabs.end() ? std::nullopt : std::optional(size_t(found - tabs.begin()));
  };
  if (place.viewSubCategory != 0) {
    const auto row = master::ShopMaster::FindBySubCategory(ShopItem::Category(place.viewSubCategory));
    return row ? indexOf(row->id()) : std::nullopt;
  }
  if (const auto tab = indexOf(place.viewShopId)) return tab;
  const auto item = master::Find<pmaster::ShopItem>(place.viewShopItemId);
  return item ? indexOf(item->shop_id()) : std::nullopt;
}

void ShopView::SetView(const scene::ShopSceneParameter& place) {
  if (tabs.empty()) return;
  CloseDetailDialog();  // the way here may have begun in it
  const auto tab = FindTab(place);
  // An unknown place leaves the player where they are.
  if (tab || !selected) leftTabButtonGroup->SelectNode(tab.value_or(0));
  if (place.viewSubCategory != 0 || place.viewShopItemId == 0) return;

  const auto item = shop->FindShopItemByShopItemId(place.viewShopItemId);
  if (!item) return;
  const auto& items = tabs[*selected].list->items;
  const auto row = std::ranges::find(items, item);
  if (row != items.end()) rows->MoveToTargetIndex(int(row - items.begin()));
  if (item->IsUnlocked()) ShowDetail(item);
}

void ShopView::Tap(const ShopItemPtr& item, bool fromBanner) {
  if (logger) logger->ItemTap(item->Id(), fromBanner);
  if (!item->IsUnlocked()) {  // only a banner leads there
    ui::OpenOk(item->GetLock()->GetConditionText());
    return;
  }
  // A free draw needs no detail.
  if (item->Gacha() && item->FreePurchaseStock().canPurchase)
    return purchases.OnNext(std::make_shared<ProductPurchaseNormal>(item));
  ShowDetail(item);
}

void ShopView::ShowDetail(const ShopItemPtr& item) {
  if (item->ItemType() == proto::ShopItemType::SpecialSale) {
    const uint32_t saleId = GetSpecialSaleId(app::StoredContext::Instance(), item->Id());
    if (saleId == 0) ui::OpenOk(Term("Shop/ExpiredPurchaseFailure"));
    shownDetail = ShowSpecialSale(saleId, *navigator).Owned();
    return;
  }
  const auto connect = [this](ShopDetailBaseView& view) {
    detail = view;
    view.Subscriptions() << view.PurchaseShopItem().Subscribe(
        [this](const ProductPurchasePtr& purchase) { purchases.OnNext(purchase); });
  };
  Tab& tab = tabs[*selected];
  if (!HasDetailsBeside(*tab.list)) {
    shownDetail = OpenShopDetail(item, connect);
    return;
  }
  tab.chosen = item;
  shownDetail = PlaceShopDetail(item, *detailPlace, connect);
  for (const auto& [row, shown] : rows->GetPairs()) {
    if (row) row->SetSelected(shown == item);
  }
}

// Closes the dialog. A detail beside the list stays.
void ShopView::CloseDetailDialog() {
  if (!detailPlace->IsActive()) shownDetail.Clear();
}

engine::Task<> ShopView::Purchase(ProductPurchasePtr purchase) {
  const auto result = co_await RunPurchase(purchase, *navigator);
  if (result) co_await ShowPurchased(*result);
}

engine::Task<> ShopView::ShowPurchased(ProductPurchaseResult result) {
  using Type = proto::ShopItemType;
  const bool showsExperience = detail && result.jobExperience && result.jobExperience->HasChangeExp();
  if (showsExperience) co_return co_await detail->ShowExperience(*result.jobExperience);
  if (detail && result.isRaised) co_return co_await detail->ShowRaised();
  const auto type = result.item->ItemType();
  // Buffs need no message: their detail shows that they run.
  if (type == Type::SpecialGuildBuff || type == Type::GuildBuffAll) co_return;
  if (type == Type::Boost) co_return co_await ui::Inform(BoostedText(*result.item));
  if (!IsTimedPack(type)) CloseDetailDialog();
  if (result.toPlayerId != 0) {
    giftDialog = ui::OpenClosable<ShopGuildGiftSendFinishDialogView>(
        [result](auto& view) { view.Show(*result.item, result.toPlayerId); });
    co_return;
  }
  auto drawn = result.item->Gacha() ? ReceivedBonuses(*result.reply) : common::Bonuses();
  if (!drawn.empty()) co_return co_await common::ItemGet::Open(std::move(drawn));
  const std::string name = result.item->Name();
  co_await ui::Inform(result.quantity > 1 ? Term("Shop/PurchaseMultiSuccess", name, result.quantity)
                                          : Term("Shop/PurchaseSuccess", name));
}

}  // namespace economy
