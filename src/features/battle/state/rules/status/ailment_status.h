// The ailments of a character. An ailment from the server is pending until the hit that has caused it is shown.

#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/rx/property.h"
#include "features/battle/state/rules/status/ailment_data.h"

namespace battle {

// The displayed ailment with the highest priority.
struct AlimentNoticeData {
  AilmentDataPtr ailment;   // may be null
  bool isMigrated = false;  // true if the character had it before a switch

  bool operator==(const AlimentNoticeData& other) const { return ailment == other.ailment; }
};

struct AilmentCount {
  AilmentDataPtr data;
  int32_t count = 0;
};

class AilmentStatus {
 public:
  // These functions use the server's ailments, including those that are pending.
  bool Has(Ailment ailment) const { return servers.contains(ailment); }
  bool IsStone() const { return Has(proto::StatusAilment::Stone) || Has(proto::StatusAilment::TimedStone); }
  bool IsFrozen() const { return Has(proto::StatusAilment::Frozen); }
  bool IsAllGuard() const { return Has(proto::StatusAilment::AllGuard); }
  bool IsInactivity() const { return inactivity.Value(); }
  // Uses the displayed ailments.
  bool IsIllness() const;

  // Changes the server's ailments.
  void SetInactivity(bool value) { inactivity = value; }
  void Reserve(const AilmentDataPtr& data, int32_t remainingCount);
  void Remove(const AilmentData& data);

  // Changes the displayed ailments. Ignores ailments that aren't pending.
  void Add(Ailment ailment) { Show({ailment}, false); }
  void AddSwitched(const std::vector<Ailment>& ailments) { Show(ailments, true); }

  // Call these functions before and after applying a complete state. Sync displays all ailments that were reported
  // since BeginSync and removes the others, whose hits may have been lost with the connection.
  void BeginSync() { reported.clear(); }
  void Sync();

  rx::Observable<AlimentNoticeData> ObserveHighestAilmentChanged() const { return highestAilment; }
  rx::Observable<bool> ObserveToggleInactivity() const { return inactivity.Observe().Skip(1); }
  // Emit changes of the server's ailments. ObserveAdd emits a remaining count of 1 as 0, for which no number is shown.
  rx::Observable<AilmentCount> ObserveAdd() const { return added; }
  rx::Observable<AilmentCount> ObserveChanged() const { return changed; }
  rx::Observable<AilmentDataPtr> ObserveRemove() const { return removed; }
  rx::Observable<rx::Unit> ObserveAdd(Ailment ailment) const;
  rx::Observable<rx::Unit> ObserveRemove(Ailment ailment) const;
  rx::Observable<bool> ObserveToggle(Ailment ailment) const;

 private:
  void Show(const std::vector<Ailment>& ailments, bool isMigrated);
  void Drop(Ailment ailment);
  void UpdateHighest(bool isMigrated);

  std::map<Ailment, AilmentCount> servers;
  std::set<Ailment> pending;
  std::set<Ailment> reported;
  std::map<uint32_t, AilmentDataPtr> shownByPriority;  // only one for each priority
  rx::ReactiveProperty<AlimentNoticeData> highestAilment;
  rx::ReactiveProperty<bool> inactivity;
  rx::Subject<AilmentCount> added;
  rx::Subject<AilmentCount> changed;
  rx::Subject<AilmentDataPtr> removed;
};

}  // namespace battle
