// The buffs or debuffs of a character with their counts. A count of 0 ends a buff.

#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <set>

#include "engine/rx/subject.h"
#include "proto/enum_battle.pb.h"

namespace battle {

using DependencyParam = proto::TargetParam::Enum;  // for example proto::TargetParam::PhyAtk

// A step (1 to 5) of an accumulated buff.
struct AccumBuffKey {
  DependencyParam param{};
  int32_t number = 0;
  auto operator<=>(const AccumBuffKey&) const = default;
};

template <class Key>
class CountedStatus {
 public:
  struct Entry {
    Key key;
    int32_t count;
  };

  int32_t Count(const Key& key) const { return counts.contains(key) ? counts.at(key) : 0; }

  void Update(const Key& key, int32_t count) {
    const int32_t before = std::exchange(counts[key], count);
    if (reported) {
      reported->insert(key);
      if (before == count) return;
    }
    if (before == 0 && count > 0) added.OnNext({key, count});
    if (before > 0 && count > 0) changed.OnNext({key, count});
    if (before > 0 && count == 0) removed.OnNext(key);
  }

  // Call these functions before and after applying a complete state. Sync ends the buffs that weren't reported since
  // BeginSync.
  void BeginSync() { reported.emplace(); }
  void Sync() {
    const auto kept = *std::exchange(reported, std::nullopt);
    for (const auto& [key, count] : std::map(counts)) {
      if (!kept.contains(key)) Update(key, 0);
    }
  }

  rx::Observable<Entry> ObserveAdd() const { return added; }
  rx::Observable<Entry> ObserveChanged() const { return changed; }  // also emits if the count stays the same
  rx::Observable<Key> ObserveRemove() const { return removed; }

 private:
  std::map<Key, int32_t> counts;
  std::optional<std::set<Key>> reported;  // the buffs that were reported since BeginSync
  rx::Subject<Entry> added;
  rx::Subject<Entry> changed;
  rx::Subject<Key> removed;
};

using BuffStatus = CountedStatus<DependencyParam>;
using AccumBuffStatus = CountedStatus<AccumBuffKey>;

}  // namespace battle
