// What one VIP rank brings: its privileges, its daily reward and the items that only it may buy.

#pragma once

#include "features/economy/shop/rules/shop_item.h"
#include "scene/navigation/scene_navigator.h"
#include "ui/lists/recycle_prefab.h"

namespace common {
class BonusIconListView;
class BonusIconView;
}  // namespace common
namespace engine {
class Button;
class Text;
}  // namespace engine

namespace economy {

class ShopListItemPriceView;
struct VipPrivilege;

class VipBonusListNodeView : public engine::Component {
 public:
  VipBonusListNodeView();
  ~VipBonusListNodeView() override;

  void Set(const VipPrivilege& privilege);

 private:
  engine::Ref<engine::Text> textBonus, textValue, textNextValue;
};

class VipShopItemView : public engine::Component {
 public:
  VipShopItemView();
  ~VipShopItemView() override;

  // Null for a rank without an item.
  void Show(const ShopItemPtr& item, bool canBuy);
  rx::Observable<rx::Unit> ObservePurchase() const;

 private:
  engine::Ref<common::BonusIconListView> icons;
  engine::Ref<engine::Button> buttonPurchase;
  engine::Ref<ShopListItemPriceView> price;
  engine::Ref<engine::SceneObject> rootEmptyItem;
};

class VipBonusView : public engine::Component {
 public:
  VipBonusView();
  ~VipBonusView() override;

  void Setup(scene::SceneNavigator navigator);
  void Show(const pmaster::Vip& row);

 private:
  void UpdateButtonReceiveDailyReward();
  void UpdateShopItems();
  void OpenDialogShopItemDetail(const ShopItemPtr& item);
  engine::Task<> Purchase(ShopItemPtr item);
  engine::Task<> ReceiveDailyReward();

  engine::Ref<engine::Text> currentLevel, nextLevel;
  engine::Nested<ui::RecyclePrefab<VipBonusListNodeView>> bonusList;
  engine::Ref<common::BonusIconView> dailyRewardIcon;
  engine::Ref<engine::SceneObject> receiveDailyReward, badgeReceiveDailyReward;
  engine::Ref<engine::Button> buttonReceiveDailyReward;
  engine::RefList<VipShopItemView> shopItems;
  std::optional<scene::SceneNavigator> navigator;
  const pmaster::Vip* shown = nullptr;
  std::vector<ShopItemPtr> items;
  rx::SerialDisposable detail;
};

}  // namespace economy
