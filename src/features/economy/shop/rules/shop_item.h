// One item on a tab of the shop. Its answers follow the player's records and the clock: ask again rather than
// keep it.

#pragma once

#include <memory>

#include "assets/loaders/asset_path.h"
#include "features/common/rewards/rules/receive_bonus.h"
#include "features/economy/shop/rules/purchase_stocks.h"
#include "features/economy/shop/rules/shop_item_gacha.h"
#include "features/economy/shop/rules/shop_item_lock.h"
#include "features/economy/shop/rules/shop_payment.h"
#include "features/economy/shop/rules/shop_user_data.h"
#include "pmaster/shop.pb.h"
#include "proto/enum_reward.pb.h"
#include "schema/enumeration.h"

namespace pmaster {
class Reward;
}

namespace economy {

enum class ShopItemPurchaseState {
  InStock,
  Free,          // a free purchase is available
  Lack,          // sold out, or not purchasable now
  InPurchasing,  // a pack that was bought and still runs
  Expired,       // outside its sale period
  NoPermission,  // the guild's battle field isn't good enough
};

enum class ShopItemLabelType : uint32_t { None, Hot, Event, Guild, New };

// Whether the player has bought the pack and it still runs. Its sale may be over.
bool IsRunningPack(const app::StoredContext& stored, const pmaster::ShopItem& row);

class ShopItem {
 public:
  using Type = proto::ShopItemType::Enum;
  using Category = proto::ShopSubCategory::Enum;

  // Throws ArgumentError for a row that can't be sold. `specialSaleId` is the player's sale that ends the offer.
  ShopItem(const pmaster::ShopItem& row, std::shared_ptr<ShopUserData> userData, Category category,
           uint32_t specialSaleId = 0);

  const pmaster::ShopItem& Master() const { return *row; }
  uint32_t Id() const { return row->id(); }
  Type ItemType() const { return schema::Known<Type>(row->type()); }
  Category SubCategory() const { return category; }
  master::Rows<pmaster::SpecialItemConfig> SpecialItemConfigList() const;

  std::string Name() const;
  std::string Description() const;
  assets::AssetPath AssetPath() const;
  bool IsShowEffect() const;
  ShopItemLabelType CurrentLabelType() const;

  const common::Bonuses& BonusList() const;
  common::Bonuses PackBonus() const;           // what buying a pack brings at once; a random reward is shown as one
  common::Bonuses FirstPurchaseBonus() const;  // the bonus of the first purchase; empty once the player has bought it
  bool ContainsExpBonus() const;
  // Boxes among the rewards whose contents may be shown.
  master::List<pmaster::Item> RandomBoxes() const;
  master::List<pmaster::Reward> SelectionBoxRewards() const;

  // ---- the player's purchases
  common::LockPtr GetLock() const { return MakeShopItemLock(*row, *userData); }
  bool IsUnlocked() const { return GetLock()->IsUnlocked(); }
  ShopPayment Payment() const;
  std::optional<ShopItemGacha> Gacha() const;      // none for an item that is no gacha
  app::RecordPtr<puser::ShopItem> Bought() const;  // null for what the player never bought
  ShopItemLimitPurchaseStock LimitPurchaseStock() const;
  ShopItemFreePurchaseStock FreePurchaseStock() const;

  engine::DateTime DisplayEndDate() const { return displayEndDate; }
  bool IsExpired() const;
  bool IsPurchasing() const { return IsRunningPack(userData->Stored(), *row); }
  ShopItemPurchaseState CurrentPurchaseState() const;
  // The reason why buying it is pointless, such as experience at the highest job level; empty if it isn't.
  std::string UnavailableReason() const;

  const std::shared_ptr<ShopUserData>& UserData() const { return userData; }

 private:
  PurchaseHistory History() const;

  const pmaster::ShopItem* row;
  std::shared_ptr<ShopUserData> userData;
  Category category;
  engine::DateTime openDate, displayEndDate;
  mutable std::optional<common::Bonuses> bonusList;  // made at the first use
};
using ShopItemPtr = std::shared_ptr<const ShopItem>;

// Returns null for a row that can't be sold, and logs it.
ShopItemPtr TryMakeShopItem(const pmaster::ShopItem& row, std::shared_ptr<ShopUserData> data,
                            ShopItem::Category category, uint32_t specialSaleId = 0);

}  // namespace economy
