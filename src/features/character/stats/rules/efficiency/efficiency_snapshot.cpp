#include "features/character/stats/rules/efficiency/efficiency_snapshot.h"

#include <algorithm>

#include "engine/errors.h"
#include "engine/text/format.h"

namespace character {
namespace {

using Snapshot = BattleEfficiencyModificationSnapshot;

uint16_t KeyOf(const Snapshot::Entry& entry) { return entry.definition->key; }

}  // namespace

Snapshot::BattleEfficiencyModificationSnapshot(std::vector<Entry> entries) : entries(std::move(entries)) {
  std::ranges::stable_sort(this->entries, {}, KeyOf);
}

const Snapshot::Entry* Snapshot::Find(uint16_t key) const {
  const auto found = std::ranges::find(entries, key, KeyOf);
  return found == entries.end() ? nullptr : &*found;
}

const Snapshot::Entry& Snapshot::Get(uint16_t key) const {
  if (const auto* entry = Find(key)) return *entry;
  throw engine::KeyNotFound(engine::Format("Key `{0}` is not found.", key));
}

Snapshot Sum(std::span<const Snapshot> snapshots) {
  std::vector<Snapshot::Entry> sums;
  for (const auto& snapshot : snapshots) {
    for (const auto& entry : snapshot.Values()) {
      if (const auto sum = std::ranges::find(sums, KeyOf(entry), KeyOf); sum != sums.end())
        sum->currentValue += entry.ValueDifference();
      else
        sums.push_back(entry);
    }
  }
  return Snapshot(std::move(sums));
}

BattleEfficiencyDifference Subtract(const Snapshot& minuend, const Snapshot& subtrahend) {
  std::vector<Snapshot::Entry> changes;
  for (const auto& after : minuend.Values()) {
    const auto* before = subtrahend.Find(KeyOf(after));
    changes.push_back({after.definition, before ? before->currentValue : 0, after.currentValue});
  }
  for (const auto& before : subtrahend.Values())
    if (!minuend.ContainsKey(KeyOf(before))) changes.push_back({before.definition, before.currentValue, 0});
  return Snapshot(std::move(changes));
}

}  // namespace character
