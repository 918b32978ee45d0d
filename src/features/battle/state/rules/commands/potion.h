// The potions of a deck, and the choice of those that the potion button uses.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/rx/property.h"

namespace battle {

enum class PotionType : uint8_t { None, Hp, Mp };

struct PotionData {
  uint32_t id = 0;  // the item's id
  PotionType type = PotionType::None;
  int32_t rank = 0;
  std::string name;
  float coolTime = 0;
};

struct Potion {
  PotionData data;
  int32_t num = 0;

  static const Potion& Empty();
  bool IsEmpty() const { return data.id == 0 && data.type == PotionType::None; }
  bool Has() const { return num > 0; }
  void Consume() { --num; }  // may become negative, because the server decides about each use
};

struct PotionSetting {
  PotionType type = PotionType::None;
  bool isAuto = false;
  int32_t rank = 0;
};

// The potions of a type with the player's setting.
class PotionPackage {
 public:
  // Refers to the potions in `potions` that have the type of the setting.
  PotionPackage(const PotionSetting& setting, const std::vector<Potion>& potions);

  PotionType Type() const { return type; }
  int32_t Rank() const { return rank.Value(); }
  bool IsAuto() const { return isAuto.Value(); }
  bool CanAutoChange() const { return canAutoChange; }  // true if automatic use was on at the start of the battle

  // Returns false if nothing changes.
  bool ChangeRank(int32_t value);
  bool ChangeAuto(bool value);
  rx::Observable<int32_t> ObservableRankChanged() const { return rank; }
  rx::Observable<bool> ObservableAutoChanged() const { return isAuto; }

  const std::vector<const Potion*>& EnumerableFromRank() const { return potions; }  // sorted by rank, the lowest first
  const Potion& SearchFromRank(int32_t wanted) const;  // returns Potion::Empty() if there is none
  // Returns the potion for the next tap: that of the chosen rank or, if it is used up, the lowest available rank.
  const Potion& Current() const;

 private:
  PotionType type;
  bool canAutoChange;
  rx::ReactiveProperty<int32_t> rank;
  rx::ReactiveProperty<bool> isAuto;
  std::vector<const Potion*> potions;
};

}  // namespace battle
