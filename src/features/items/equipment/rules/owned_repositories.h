// The player's equipment and runes as shared objects that follow the stored data. A screen's root makes a repository
// and lends it to its presenters. An object survives updates of its record, so selections stay valid.
//
// Records without a master row are logged and left out, but pieces keep their places in decks.

#pragma once

#include <unordered_map>

#include "engine/collections/ordered_map.h"
#include "engine/rx/property.h"
#include "features/items/equipment/rules/lightweight_equipment.h"
#include "features/items/equipment/rules/lightweight_rune.h"

namespace app {
class StoredContext;
}  // namespace app

namespace items {

class LightweightEquipmentRepository {
 public:
  explicit LightweightEquipmentRepository(const app::StoredContext& stored);

  EquipmentPtr Find(uint64_t id) const;         // null when the player doesn't own it
  EquipmentPtr FindOrEmpty(uint64_t id) const;  // for deck positions

  EquipmentList GetEquipments() const;
  EquipmentList GetEquipments(proto::EquipmentGroupCategory::Enum category) const;
  // The list now, then after each delta. Lists are made only for those who listen.
  rx::Observable<EquipmentList> ObserveEquipments() const;
  rx::Observable<EquipmentList> ObserveEquipmentsByCategory(proto::EquipmentGroupCategory::Enum category) const;

 private:
  engine::OrderedMap<uint64_t, std::shared_ptr<LightweightEquipment>> equipments;
  std::unordered_map<uint64_t, EquipmentPtr> unknown;  // without a master row
  rx::ReactiveProperty<rx::Unit> changed;
  rx::CompositeDisposable subscriptions;
};

class LightweightRuneRepository {
 public:
  explicit LightweightRuneRepository(const app::StoredContext& stored);

  RunePtr Find(uint64_t id) const;  // null when the player doesn't own it
  RuneList GetRunes() const;
  rx::Observable<RuneList> ObserveRunes() const;  // the list now, then after each delta

 private:
  engine::OrderedMap<uint64_t, std::shared_ptr<LightweightRune>> runes;
  rx::ReactiveProperty<rx::Unit> changed;
  rx::CompositeDisposable subscriptions;
};

}  // namespace items
