/*
 * Supplies the deck limits that come from master data, and the lookups that depend on the category
 * order and on the number of pieces sharing a race.
 */
#include "features/character/decks/rules/deck_constants.h"

#include "engine/errors.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "master/master_util.h"

namespace character {

uint32_t DeckConstants::MaxDeckGroup() { return master::MasterUtil::GetConstantValue<uint32_t>("max_deck_group", 6); }

uint32_t DeckConstants::MaxDeckEachGroup() {
  return master::MasterUtil::GetConstantValue<uint32_t>("max_deck_set_index", 8);
}

DeckConstants::RaceEffectType DeckConstants::RaceBonusEffect(uint32_t equipmentCount) {
  using enum RaceEffectType;
  // Indexed by the count: 3 gives None, 4 Small, 5 Medium and 6 Large. A count past the end gives
  // None as well.
  constexpr std::array kByCount{None, None, None, None, Small, Medium, Large};
  return equipmentCount < kByCount.size() ? kByCount[equipmentCount] : None;
}

size_t DeckConstants::IndexOf(proto::EquipmentGroupCategory::Enum category) {
  const auto found = std::ranges::find(EquipmentCategories, category);
  // The distance from the start is the index, so Accessory1 gives 2. Tables in other files rely on
  // this order.
  if (found != EquipmentCategories.end()) return found - EquipmentCategories.begin();
  throw engine::ArgumentError(engine::Format("Invalid equipment category {0}.", engine::EnumName(category)),
                              "category");
}

}  // namespace character
