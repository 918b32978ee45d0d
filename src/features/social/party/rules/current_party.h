// The player's party, for code that only reads it. Screens that change the party use GrpcManager, which owns it.

#pragma once

#include <memory>

#include "app/singleton.h"

namespace social::party {

class PartyInstance;

class CurrentParty : public app::Singleton<CurrentParty> {
 public:
  CurrentParty();
  ~CurrentParty();

  // Before the login this is an offline party with the player alone.
  static PartyInstance& Get();

  std::weak_ptr<PartyInstance> party;

 private:
  const std::unique_ptr<PartyInstance> offline;
};

}  // namespace social::party
