#include "features/economy/passes/vip/vip_bonus_view.h"

#include "app/clock/app_date_time.h"
#include "app/stored_data/stored_context.h"
#include "features/common/header/rules/badge_polling.h"
#include "features/common/rewards/bonus_icon_list_view.h"
#include "features/common/rewards/item_get.h"
#include "features/common/rewards/rules/bonus_factory.h"
#include "features/economy/passes/rules/vip.h"
#include "features/economy/shop/detail/shop_detail.h"
#include "features/economy/shop/purchase/shop_purchase.h"
#include "features/economy/shop/rules/shop_purchases.h"
#include "features/economy/shop/shop_list_item_price_view.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "net/api/bonus_api.h"
#include "pmaster/shop.pb.h"
#include "puser/player.pb.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/styles/color_palette.h"

namespace economy {
namespace {

// The daily reward of a rank; empty if it has none or an unknown one.
common::Bonuses DailyRewardsOf(const pmaster::Vip& row) {
  if (row.daily_reward_group_id() == 0) return {};
  return common::BonusFactory::CreateListByGroupID(row.daily_reward_group_id());
}

}  // namespace

// ---- a privilege

VipBonusListNodeView::VipBonusListNodeView() = default;
VipBonusListNodeView::~VipBonusListNodeView() = default;

void VipBonusListNodeView::Set(const VipPrivilege& privilege) {
  textBonus->SetText(privilege.name);
  textValue->SetText(privilege.value);
  textNextValue->SetText(privilege.nextValue);
  using Color = ui::TextColorPalette::ColorName;
  textNextValue->SetColor(ui::TextColorPalette::ToColor(privilege.changes ? Color::PlusValue : Color::Default));
}

// ---- an item for the rank

VipShopItemView::VipShopItemView() = default;
VipShopItemView::~VipShopItemView() = default;

void VipShopItemView::Show(const ShopItemPtr& item, bool canBuy) {
  rootEmptyItem->SetActive(!item);
  icons->Object().SetActive(item != nullptr);
  buttonPurchase->Object().SetActive(item != nullptr);
  if (!item) return;
  icons->SetBonuses(item->BonusList());
  icons->OpenDetailsOnTap();
  price->Show(*item);
  buttonPurchase->SetInteractable(canBuy);
}

rx::Observable<rx::Unit> VipShopItemView::ObservePurchase() const { return buttonPurchase->ObserveClick(); }

// ---- the rank

VipBonusView::VipBonusView() = default;
VipBonusView::~VipBonusView() = default;

void VipBonusView::Setup(scene::SceneNavigator value) {
  navigator.emplace(std::move(value));
  RunOn(buttonReceiveDailyReward->ObserveClick(), [this] { return ReceiveDailyReward(); });
  // The next daily reward may become due, or a purchase raise the player's rank, while the screen is open.
  subscriptions << VipBadge::ObserveBadge(common::BadgePolling::Instance().ObserveEverySecond())
                       .AsUnit()
                       .Merge(app::StoredContext::Instance().ObserveStoredData<puser::Vip>().AsUnit())
                       .Subscribe([this](auto) {
                         if (shown) UpdateButtonReceiveDailyReward();
                       });
  for (size_t i = 0; i < shopItems.size(); ++i)
    subscriptions << shopItems[i]->ObservePurchase().Subscribe([this, i](auto) { OpenDialogShopItemDetail(items[i]); });
}

void VipBonusView::Show(const pmaster::Vip& row) {
  shown = &row;
  const auto next = master::VipMaster::FindByRank(row.rank() + 1);
  currentLevel->SetText(std::to_string(row.rank()));
  nextLevel->SetText(next ? std::to_string(next->rank()) : "-");
  bonusList->ForEach(VipPrivilegesOf(row, next.get()),
                     [](VipBonusListNodeView& view, const VipPrivilege& privilege) { view.Set(privilege); });

  const auto rewards = DailyRewardsOf(row);
  dailyRewardIcon->Active(!rewards.empty());
  if (!rewards.empty()) {
    dailyRewardIcon->SetBonus(rewards.front());
    dailyRewardIcon->OpenDetailsOnTap();
  }
  UpdateButtonReceiveDailyReward();
  UpdateShopItems();
}

void VipBonusView::UpdateButtonReceiveDailyReward() {
  const puser::Vip player = VipSystem::Player();
  const bool isReceived = !VipBadge::IsReceiveDailyBadge(player.daily_reward_received_at(), app::AppDateTime::Now());
  const bool canReceive = !isReceived && player.rank() == shown->rank() && shown->daily_reward_group_id() != 0;
  receiveDailyReward->SetActive(isReceived && player.rank() == shown->rank());
  buttonReceiveDailyReward->SetInteractable(canReceive);
  badgeReceiveDailyReward->SetActive(canReceive);
}

engine::Task<> VipBonusView::ReceiveDailyReward() {
  const auto row = master::VipMaster::FindByRank(VipSystem::Player().rank());
  const auto rewards = row ? DailyRewardsOf(*row) : common::Bonuses();
  co_await net::VipApi::ReceiveDailyRewardAsync();
  if (!rewards.empty()) co_await common::ItemGet::Open({rewards.front()});
}

void VipBonusView::UpdateShopItems() {
  const bool hasRank = VipSystem::Player().rank() >= shown->rank();
  const auto userData = std::make_shared<ShopUserData>();
  items.clear();
  for (const uint32_t id : {shown->shop_item_id_1(), shown->shop_item_id_2()}) {
    const auto row = id == 0 ? nullptr : master::Find<pmaster::ShopItem>(id);
    items.push_back(row ? TryMakeShopItem(*row, userData, proto::ShopSubCategory::None) : nullptr);
    const auto& item = items.back();
    const bool isInStock = item && item->CurrentPurchaseState() == ShopItemPurchaseState::InStock;
    const bool isBought = FindUserShopItem(app::StoredContext::Instance(), id) != nullptr;  // each is sold once
    shopItems[items.size() - 1]->Show(item, hasRank && isInStock && !isBought);
  }
  // One of the places says so if the rank sells nothing.
  const bool isNothingSold = std::ranges::count(items, nullptr) == std::ssize(items);
  for (size_t i = 0; i < shopItems.size(); ++i) shopItems[i]->Object().SetActive(items[i] || (i == 0 && isNothingSold));
}

void VipBonusView::OpenDialogShopItemDetail(const ShopItemPtr& item) {
  detail = OpenShopDetail(item, [this, item](ShopDetailBaseView& view) {
    RunOn(view.PurchaseShopItem(), [this, item] { return Purchase(item); });
  });
}

engine::Task<> VipBonusView::Purchase(ShopItemPtr item) {
  const auto result = co_await RunPurchase(std::make_shared<ProductPurchaseNormal>(item), *navigator);
  if (!result) co_return;
  detail.Clear();
  co_await ui::Inform(app::Term("Shop/PurchaseSuccess", item->Name()));
  UpdateShopItems();
}

}  // namespace economy
