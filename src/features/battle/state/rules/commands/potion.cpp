/*
 * Narrows a deck's potions down to one type and picks the one to use from the chosen rank and the
 * stock. The package keeps pointers, so the vector passed to the constructor must outlive it and
 * must not reallocate.
 */
#include "features/battle/state/rules/commands/potion.h"

#include <algorithm>

namespace battle {

const Potion& Potion::Empty() {
  static const Potion empty;
  return empty;
}

PotionPackage::PotionPackage(const PotionSetting& setting, const std::vector<Potion>& all)
    : type(setting.type), canAutoChange(setting.isAuto), rank(setting.rank), isAuto(setting.isAuto) {
  for (const auto& potion : all) {
    if (potion.data.type == type) potions.push_back(&potion);
  }
  // Current relies on this order: its search for stock stops at the first match, which is
  // therefore the lowest rank.
  std::ranges::stable_sort(potions, {}, [](const Potion* potion) { return potion->data.rank; });
}

bool PotionPackage::ChangeRank(int32_t value) {
  if (value == Rank()) return false;
  rank = value;
  return true;
}

bool PotionPackage::ChangeAuto(bool value) {
  if (value == IsAuto()) return false;
  isAuto = value;
  return true;
}

const Potion& PotionPackage::SearchFromRank(int32_t wanted) const {
  const auto found = std::ranges::find(potions, wanted, [](const Potion* potion) { return potion->data.rank; });
  return found == potions.end() ? Potion::Empty() : **found;
}

const Potion& PotionPackage::Current() const {
  const Potion& chosen = SearchFromRank(Rank());
  // If rank 3 is chosen but used up, and ranks 1 and 2 have 0 and 5 left, this returns rank 2.
  if (chosen.Has()) return chosen;
  const auto inStock = std::ranges::find_if(potions, &Potion::Has);
  return inStock == potions.end() ? chosen : **inStock;
}

}  // namespace battle
