// The logged-in player's party, for rules. Screens have GrpcManager, which owns it.

#pragma once

#include <memory>

#include "app/singleton.h"

namespace social::party {

class PartyInstance;

struct CurrentParty : app::Singleton<CurrentParty> {
  // Null before the login.
  static PartyInstance* Find() { return Exists() ? Instance().party.lock().get() : nullptr; }

  std::weak_ptr<PartyInstance> party;
};

}  // namespace social::party
