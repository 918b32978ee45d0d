#include "features/battle/state/rules/status/possession_status.h"

#include "engine/errors.h"
#include "engine/text/format.h"

namespace battle {

void PossessionStatus::Reserve(int index, PossessionType type) { servers[Slot(index)] = type; }

void PossessionStatus::Add(int index, PossessionType type) {
  const size_t slot = Slot(index);
  if (servers[slot] != type) return;
  clients[slot] = type;
  added.OnNext({index, type});
}

void PossessionStatus::Remove(int index) {
  const size_t slot = Slot(index);
  servers[slot] = PossessionType::None;
  clients[slot] = PossessionType::None;
  removed.OnNext(index);
}

void PossessionStatus::Sync() {
  clients = servers;
  synced.OnNext(clients);
}

size_t PossessionStatus::Slot(int index) const {
  if (index >= 0 && index < std::ssize(servers)) return static_cast<size_t>(index);
  throw engine::ArgumentOutOfRange(engine::Format("Index out of range. {0}/{1}.", index, servers.size()), "index");
}

}  // namespace battle
