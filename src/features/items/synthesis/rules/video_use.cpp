/*
 * Scans the stored equipment to tell whether a video's reward could be used. The synthesis type
 * needs a pair of accessories, while every other type needs one piece with a parameter option.
 */
#include "features/items/synthesis/rules/video_use.h"

#include <algorithm>
#include <map>

#include "app/stored_data/stored_context.h"
#include "features/character/decks/rules/deck_equipment_state.h"
#include "features/items/equipment/rules/equipment_category.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "features/items/equipment/rules/user_equipment.h"
#include "features/items/synthesis/rules/synthesis.h"
#include "proto/stored_character.pb.h"

namespace items {
namespace {

// Looks for two accessories of the same kind and rarity, one of which can be consumed.
bool HasAccessoryPair(const app::StoredContext& stored) {
  // Built once before the loop and asked about each candidate.
  const character::DeckEquipmentStateProvider states(stored);
  struct Group {
    int pieces = 0;
    bool hasMaterial = false;
  };
  // The key is category and rarity, the two values that IsSynthesisPair wants equal.
  std::map<std::pair<uint32_t, uint32_t>, Group> groups;
  for (const auto& [id, piece] : stored.Get<proto::StoredEquipment>()) {
    const uint32_t category = GroupCategory(*piece);
    if (!IsAccessoryCategory(category) || !IsSynthesisBase(*piece)) continue;
    Group& group = groups[{category, piece->rarity()}];
    ++group.pieces;
    // One free piece is enough, since the base may be in use. Two equipped pieces fail, one
    // equipped and one free pass, and a single free piece fails on the count.
    group.hasMaterial |= states.GetEquipmentState(id) == EquipmentState::Free;
  }
  return std::ranges::any_of(groups,
                             [](const auto& each) { return each.second.pieces > 1 && each.second.hasMaterial; });
}

}  // namespace

bool CanUseVideo(const app::StoredContext& stored, proto::AdvertisingType::Enum type) {
  if (type == proto::AdvertisingType::EquipmentEvolutionSynthesis) return HasAccessoryPair(stored);
  return std::ranges::any_of(stored.Get<proto::StoredEquipment>(),
                             [](const auto& entry) { return HasParamOption(*entry.second); });
}

}  // namespace items
