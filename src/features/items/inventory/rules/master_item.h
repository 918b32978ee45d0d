// An item master row prepared for display.

#pragma once

#include <string>
#include <unordered_map>

#include "assets/loaders/asset_path.h"
#include "engine/checked.h"
#include "proto/enum_item.pb.h"

namespace pmaster {
class Item;
}  // namespace pmaster

namespace items {

struct MasterItem {
  explicit MasterItem(const pmaster::Item& row);

  bool IsBox() const;
  bool IsInvisibleInBag() const;
  bool IsBreedingItem() const;  // a growth material
  bool CanDonation() const;     // to the guild
  bool IsSell() const;          // an event's items can be sold only outside the event
  bool IsBoostItemForGuildMember() const;

  static std::string QuantityToString(uint32_t quantity);           // "1,234"; empty for 0
  static std::string QuantityValidZeroToString(uint32_t quantity);  // "0" for 0

  const pmaster::Item& row;  // the plain numbers: rank, value, sell price, reward group, event
  uint32_t id;
  proto::ItemCategory::Enum itemCategory;
  proto::ItemSubCategory::Enum itemSubCategory;
  proto::Rarity::Enum rarityType;
  uint32_t maxStackQuantity;  // a row without a limit makes one stack of everything
  bool canUse;
  std::string name, description, labelText;
  assets::AssetPath iconAssetPath;
};

// One for each load of the master data.
class MasterItemRepository {
 public:
  // Null, with a logged error, when the master data lacks the row.
  static engine::Checked<const MasterItem> Find(uint32_t id);

 private:
  std::unordered_map<uint32_t, MasterItem> cache;
};

bool IsUseInfinite(const pmaster::Item& row);  // using it doesn't consume it
uint32_t MaxStack(const pmaster::Item& row);   // see MasterItem::maxStackQuantity

}  // namespace items
