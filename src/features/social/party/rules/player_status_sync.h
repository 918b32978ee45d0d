// Keeps the local player's guild and role in step with the stored data, and tells their room.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"

namespace social::party {

class PartySystem;

class PlayerStatusSync : engine::TaskOwner {
 public:
  explicit PlayerStatusSync(PartySystem& party);  // after its local player is set

 private:
  rx::Subject<rx::Unit> changed;
};

}  // namespace social::party
