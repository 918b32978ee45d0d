// The benefits of one VIP rank: its privileges, its daily reward and the items that only it may buy.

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
  engine::Ref<engine::Text> textBonus{this, "textBonus"};
  engine::Ref<engine::Text> textValue{this, "textValue"};
  engine::Ref<engine::Text> textNextValue{this, "textNextValue"};
};

class VipShopItemView : public engine::Component {
 public:
  VipShopItemView();
  ~VipShopItemView() override;

  // Null for a rank without an item.
  void Show(const ShopItemPtr& item, bool canBuy);
  rx::Observable<rx::Unit> ObservePurchase() const;

 private:
  engine::Ref<common::BonusIconListView> icons{this, "icons"};
  engine::Ref<engine::Button> buttonPurchase{this, "buttonPurchase"};
  engine::Ref<ShopListItemPriceView> price{this, "price", engine::Under{"buttonPurchase"}};
  engine::Ref<engine::SceneObject> rootEmptyItem{this, "rootEmptyItem"};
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

  engine::Ref<engine::Text> currentLevel{this, "currentLevel"}, nextLevel{this, "nextLevel"};
  engine::Nested<ui::RecyclePrefab<VipBonusListNodeView>> bonusList{this, "bonusList"};
  engine::Ref<common::BonusIconView> dailyRewardIcon{this, "dailyRewardIcon"};
  engine::Ref<engine::SceneObject> receiveDailyReward{this, "receiveDailyReward"};
  engine::Ref<engine::SceneObject> badgeReceiveDailyReward{this, "badgeReceiveDailyReward"};
  engine::Ref<engine::Button> buttonReceiveDailyReward{this, "buttonReceiveDailyReward"};
  engine::RefList<VipShopItemView> shopItems{this, "shopItems", 2};
  std::optional<scene::SceneNavigator> navigator;
  const pmaster::Vip* shown = nullptr;
  std::vector<ShopItemPtr> items;
  rx::SerialDisposable detail;
};

}  // namespace economy
