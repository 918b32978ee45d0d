// Updates the local player's guild and role in the party when the stored data changes.

#pragma once

#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"

namespace social::party {

class PartySystem;

class PlayerStatusSync : engine::TaskOwner {
 public:
  explicit PlayerStatusSync(PartySystem& party);  // call it after the local player is set

 private:
  rx::Subject<rx::Unit> changed;
};

}  // namespace social::party
