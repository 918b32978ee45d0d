// The three possession slots of a character, with the server's and the displayed content.

#pragma once

#include <array>
#include <vector>

#include "engine/rx/subject.h"
#include "realtime/messages/enumerations.h"

namespace battle {

using realtime::messages::PossessionType;

struct PossessionData {
  int index = 0;
  PossessionType type{};
};

struct PossessionReleaseData {
  std::vector<PossessionType> possessions;
  float interval = 0;  // seconds until the effects of the first release start
};

// Functions throw ArgumentOutOfRange unless a slot's index is from 0 to 2.
class PossessionStatus {
 public:
  using Slots = std::array<PossessionType, realtime::messages::PossessionSlotNum>;

  const Slots& Clients() const { return clients; }

  void Reserve(int index, PossessionType type);
  // Displays the possession, unless the server has replaced it meanwhile.
  void Add(int index, PossessionType type);
  void Remove(int index);
  // Call these functions before and after applying the server's complete list, which leaves out empty slots.
  void BeginSync() { servers = {}; }
  void Sync();
  void Release(const PossessionReleaseData& data) { released.OnNext(data); }

  rx::Observable<Slots> ObserveSync() const { return synced; }
  rx::Observable<PossessionData> ObserveAdd() const { return added; }
  rx::Observable<int> ObserveRemove() const { return removed; }
  rx::Observable<PossessionReleaseData> ObserveRelease() const { return released; }

 private:
  size_t Slot(int index) const;

  Slots servers{};
  Slots clients{};
  rx::Subject<Slots> synced;
  rx::Subject<PossessionData> added;
  rx::Subject<int> removed;
  rx::Subject<PossessionReleaseData> released;
};

}  // namespace battle
