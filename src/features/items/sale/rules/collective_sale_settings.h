// The criteria by which the collective sale selects items. All players of a device share the settings.

#pragma once

#include <map>
#include <string>

#include "proto/enum_item.pb.h"

namespace items {

struct MasterItem;

// Switches by the key under which they are saved: "IItem" and a category's name, "EventItem" for the items of ended
// events, "StackedRune", and "Rarity" and a rarity's name.
class CollectiveSaleSettingRepository {
 public:
  // At first, and from a damaged text, only the rarities are on.
  static CollectiveSaleSettingRepository Load();
  void Save() const;

  bool IsAvailable(const std::string& key) const;
  void SetAvailable(const std::string& key, bool isOn) { table[key] = isOn; }

  bool Picks(const MasterItem& item) const;
  bool PicksStackedRunes() const { return IsAvailable("StackedRune"); }
  bool PicksRarity(proto::Rarity::Enum rarity) const;  // up to the highest that is on; never LR

  // Whether the player may add the item by hand.
  static bool Receives(const MasterItem& item);

 private:
  std::map<std::string, bool> table;
};

}  // namespace items
