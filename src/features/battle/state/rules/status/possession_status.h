// A character's three possession slots, as the server has them and as they are shown.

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
  float interval = 0;  // seconds until the first release sequence starts
};

// A slot index outside 0 to 2 is an ArgumentOutOfRange.
class PossessionStatus {
 public:
  using Slots = std::array<PossessionType, realtime::messages::PossessionSlotNum>;

  const Slots& Clients() const { return clients; }

  void Reserve(int index, PossessionType type);
  // Shows it, unless the server has put another one there meanwhile.
  void Add(int index, PossessionType type);
  void Remove(int index);
  // Around a server's full list, which leaves out the empty slots.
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
