// The potions that a deck carries, and which of them its potion button uses.

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/rx/property.h"

namespace battle {

enum class PotionType : uint8_t { None, Hp, Mp };

struct PotionData {
  uint32_t id = 0;  // of the item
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
  void Consume() { --num; }  // no floor: the server decides every use
};

struct PotionSetting {
  PotionType type = PotionType::None;
  bool isAuto = false;
  int32_t rank = 0;
};

// The potions of one type with their setting.
class PotionPackage {
 public:
  // Refers to those of `potions` that have the setting's type.
  PotionPackage(const PotionSetting& setting, const std::vector<Potion>& potions);

  PotionType Type() const { return type; }
  int32_t Rank() const { return rank.Value(); }
  bool IsAuto() const { return isAuto.Value(); }
  bool CanAutoChange() const { return canAutoChange; }  // only in a battle that started with automatic use

  // False when nothing changes.
  bool ChangeRank(int32_t value);
  bool ChangeAuto(bool value);
  rx::Observable<int32_t> ObservableRankChanged() const { return rank; }
  rx::Observable<bool> ObservableAutoChanged() const { return isAuto; }

  const std::vector<const Potion*>& EnumerableFromRank() const { return potions; }  // lowest rank first
  const Potion& SearchFromRank(int32_t wanted) const;                               // else Potion::Empty()
  // What a tap uses: the chosen rank, or the lowest in stock once that has run out.
  const Potion& Current() const;

 private:
  PotionType type;
  bool canAutoChange;
  rx::ReactiveProperty<int32_t> rank;
  rx::ReactiveProperty<bool> isAuto;
  std::vector<const Potion*> potions;
};

}  // namespace battle
