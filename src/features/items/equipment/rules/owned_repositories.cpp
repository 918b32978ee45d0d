/*
 * Keeps one shared object per owned piece or rune and brings it in line with each table change.
 * ApplyChange updates or creates objects for the incoming records, then edits the map; only after
 * that is the change published, so listeners build their lists from the finished state. The
 * equipment repository also keeps records without a master row, for deck slots, and drops cached
 * power when runes change. The list observers capture the repository, so it has to outlive their
 * subscriptions.
 */
#include "features/items/equipment/rules/owned_repositories.h"

#include "app/stored_data/table_changes.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/items/equipment/rules/equipment_slots.h"
#include "master/look_up.h"
#include "master/queries/equipment.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/rune.pb.h"
#include "proto/stored_data.pb.h"

namespace items {
namespace {

// Overloads by record type let the templates below serve both tables.
uint32_t MasterIdOf(const puser::Equipment& record) { return record.equipment_id(); }
uint32_t MasterIdOf(const puser::Rune& record) { return record.rune_id(); }
auto MasterRowOf(const puser::Equipment& record) { return master::Find<pmaster::Equipment>(record.equipment_id()); }
auto MasterRowOf(const puser::Rune& record) { return master::Find<pmaster::Rune>(record.rune_id()); }

template <class Owned>
using OwnedById = engine::OrderedMap<uint64_t, std::shared_ptr<Owned>>;

// Updates the object that `known` has for the record, or makes one. Null without a master row.
template <class Owned>
std::shared_ptr<Owned> UpdateOrCreate(const OwnedById<Owned>& known, const typename Owned::UserRecord& record) {
  const auto* existing = known.Find(record->id());
  // An object can't exchange its master row, so a record that now names another row gets a new
  // object. Holders of the old one keep it with its old record.
  if (existing && (*existing)->Master().id() == MasterIdOf(*record)) {
    (*existing)->Replace(record);
    return *existing;
  }
  const auto row = MasterRowOf(*record);
  return row ? std::make_shared<Owned>(*row, record) : nullptr;
}

template <class Owned, class Change>
void ApplyChange(OwnedById<Owned>& all, const Change& change, std::string_view kind) {
  for (const uint64_t id : change.removed) {
    // This only logs; the removal itself waits until the incoming records have been matched.
    if (!all.Contains(id)) engine::LogError(engine::Format("Failed to remove {0} id:{1}.", kind, id));
  }
  // The server may delete and add one id in the same delta; its holders keep their object.
  std::vector<std::shared_ptr<Owned>> updated;
  // Must run before anything leaves the map, since UpdateOrCreate finds the existing objects
  // there. If a delta removes and adds id 7 with the same master row, its object is found here,
  // taken out below and then put back.
  for (const auto& record : change.put) {
    if (auto owned = UpdateOrCreate(all, record))
      updated.push_back(std::move(owned));
    else
      engine::LogError(engine::Format("Master {0}(id={1}) not found.", kind, MasterIdOf(*record)));
  }
  if (change.replacesAll) all.Clear();
  for (const uint64_t id : change.removed) all.Remove(id);
  // Comes last, or the clearing and removing above would drop pieces that the same change brings.
  for (const auto& owned : updated) all.Set(owned->Id(), owned);
}

}  // namespace

LightweightEquipmentRepository::LightweightEquipmentRepository(const app::StoredContext& stored) {
  subscriptions << app::ObserveTableChanges<proto::StoredEquipment>(stored).Subscribe([this](const auto& change) {
    ApplyChange(equipments, change, "equipment");
    if (change.replacesAll) unknown.clear();
    for (const uint64_t id : change.removed) unknown.erase(id);
    for (const auto& record : change.put) {
      // ApplyChange has already run, so an id still absent from the map is one whose master row
      // wasn't found.
      if (!equipments.Contains(record->id())) unknown[record->id()] = LightweightEquipment::Unknown(record);
    }
    changed.Publish({});
  });
  // A rune that grows changes the stats of the piece that holds it, although that piece's record stays the same.
  subscriptions << stored.ObserveChangedStoredDataDelta<proto::StoredRune>().Subscribe([this](const auto&) {
    for (const auto& [id, equipment] : equipments) {
      // Pieces without runes keep their cached number, since a rune can't have changed it.
      if (AnyEquipRune(equipment->User())) equipment->InvalidatePower();
    }
  });
}

EquipmentPtr LightweightEquipmentRepository::Find(uint64_t id) const {
  const auto* found = equipments.Find(id);
  return found ? *found : nullptr;
}

EquipmentPtr LightweightEquipmentRepository::FindOrEmpty(uint64_t id) const {
  // Pieces with a master row come first, then the unknown ones, then the shared empty piece, so
  // the result is never null.
  if (const auto found = Find(id)) return found;
  const auto piece = unknown.find(id);
  return piece == unknown.end() ? LightweightEquipment::Empty() : piece->second;
}

EquipmentList LightweightEquipmentRepository::GetEquipments() const {
  EquipmentList list;
  list.reserve(equipments.Size());
  for (const auto& [id, equipment] : equipments) list.push_back(equipment);
  return list;
}

EquipmentList LightweightEquipmentRepository::GetEquipments(proto::EquipmentGroupCategory::Enum category) const {
  EquipmentList list;
  for (const auto& [id, equipment] : equipments) {
    if (equipment->Category() == category) list.push_back(equipment);
  }
  return list;
}

rx::Observable<EquipmentList> LightweightEquipmentRepository::ObserveEquipments() const {
  return changed.Observe().Select([this](auto) { return GetEquipments(); });
}

rx::Observable<EquipmentList> LightweightEquipmentRepository::ObserveEquipmentsByCategory(
    proto::EquipmentGroupCategory::Enum category) const {
  return changed.Observe().Select([this, category](auto) { return GetEquipments(category); });
}

LightweightRuneRepository::LightweightRuneRepository(const app::StoredContext& stored) {
  // Runes without a master row are just left out; they have no counterpart to the unknown pieces.
  subscriptions << app::ObserveTableChanges<proto::StoredRune>(stored).Subscribe([this](const auto& change) {
    ApplyChange(runes, change, "rune");
    changed.Publish({});
  });
}

RunePtr LightweightRuneRepository::Find(uint64_t id) const {
  const auto* found = runes.Find(id);
  return found ? *found : nullptr;
}

RuneList LightweightRuneRepository::GetRunes() const {
  RuneList list;
  list.reserve(runes.Size());
  for (const auto& [id, rune] : runes) list.push_back(rune);
  return list;
}

rx::Observable<RuneList> LightweightRuneRepository::ObserveRunes() const {
  return changed.Observe().Select([this](auto) { return GetRunes(); });
}

}  // namespace items
