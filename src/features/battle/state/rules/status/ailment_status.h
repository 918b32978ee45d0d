// A character's ailments. One that the server reports is pending until the hit that caused it is shown.

#pragma once

#include <map>
#include <set>
#include <vector>

#include "engine/rx/property.h"
#include "features/battle/state/rules/status/ailment_data.h"

namespace battle {

// The most important ailment that is shown.
struct AlimentNoticeData {
  AilmentDataPtr ailment;   // may be null
  bool isMigrated = false;  // carried over by a switch

  bool operator==(const AlimentNoticeData& other) const { return ailment == other.ailment; }
};

struct AilmentCount {
  AilmentDataPtr data;
  int32_t count = 0;
};

class AilmentStatus {
 public:
  // These follow the server, pending ailments included.
  bool Has(Ailment ailment) const { return servers.contains(ailment); }
  bool IsStone() const { return Has(proto::StatusAilment::Stone) || Has(proto::StatusAilment::TimedStone); }
  bool IsFrozen() const { return Has(proto::StatusAilment::Frozen); }
  bool IsAllGuard() const { return Has(proto::StatusAilment::AllGuard); }
  bool IsInactivity() const { return inactivity.Value(); }
  // This follows what is shown.
  bool IsIllness() const;

  // The server's side.
  void SetInactivity(bool value) { inactivity = value; }
  void Reserve(const AilmentDataPtr& data, int32_t remainingCount);
  void Remove(const AilmentData& data);

  // The shown side; ailments that are not pending are ignored.
  void Add(Ailment ailment) { Show({ailment}, false); }
  void AddSwitched(const std::vector<Ailment>& ailments) { Show(ailments, true); }

  // Around a full report: Sync shows what was reported since BeginSync, and drops the rest. A hit that was lost with
  // the connection would leave its ailment pending for good.
  void BeginSync() { reported.clear(); }
  void Sync();

  rx::Observable<AlimentNoticeData> ObserveHighestAilmentChanged() const { return highestAilment; }
  rx::Observable<bool> ObserveToggleInactivity() const { return inactivity.Observe().Skip(1); }
  // The server's side. ObserveAdd reports a remaining count of 1 as 0: it needs no number.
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
  std::map<uint32_t, AilmentDataPtr> shownByPriority;  // of equal priorities only the first
  rx::ReactiveProperty<AlimentNoticeData> highestAilment;
  rx::ReactiveProperty<bool> inactivity;
  rx::Subject<AilmentCount> added;
  rx::Subject<AilmentCount> changed;
  rx::Subject<AilmentDataPtr> removed;
};

}  // namespace battle
