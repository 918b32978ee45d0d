/*
 * Builds predicates over equipment pieces that own what they capture, so a filter can be kept
 * after its arguments are gone.
 */
#include "features/items/equipment/rules/equipment_filter.h"

#include <unordered_set>

#include "pmaster/equipment.pb.h"
#include "puser/equipment.pb.h"
#include "schema/enumeration.h"

namespace items {

Filter<LightweightEquipment> EquipmentFilter::CreateByMasterId(uint32_t masterId) {
  // The empty check comes first because an empty piece has no master row to read.
  return [masterId](const LightweightEquipment& piece) { return piece.HasValue() && piece.Master().id() == masterId; };
}

Filter<LightweightEquipment> EquipmentFilter::CreateByGreaterRangeRarity(proto::Rarity::Enum min,
                                                                         proto::Rarity::Enum max) {
  return [min, max](const LightweightEquipment& piece) {
    // Empty pieces are rejected whatever the range; a range with min above max rejects everything.
    if (!piece.HasValue()) return false;
    const auto rarity = schema::Known<proto::Rarity::Enum>(piece.User().rarity());
    return min <= rarity && rarity <= max;
  };
}

Filter<LightweightEquipment> EquipmentFilter::CreateByIgnoreIds(std::span<const uint64_t> ids) {
  // Copies the ids into a set, since the span does not own them. Here an empty piece is not
  // rejected up front but judged by its Id() like any other.
  return [ignored = std::unordered_set<uint64_t>(ids.begin(), ids.end())](const LightweightEquipment& piece) {
    return !ignored.contains(piece.Id());
  };
}

}  // namespace items
