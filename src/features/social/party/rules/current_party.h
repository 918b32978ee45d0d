// The player's party, for everybody who only asks about it. Screens that open it have GrpcManager, which owns it.

#pragma once

#include <memory>

#include "app/singleton.h"

namespace social::party {

class PartyInstance;

class CurrentParty : public app::Singleton<CurrentParty> {
 public:
  CurrentParty();
  ~CurrentParty();

  // Before the login an offline one, in which the player is alone.
  static PartyInstance& Get();

  std::weak_ptr<PartyInstance> party;

 private:
  const std::unique_ptr<PartyInstance> offline;
};

}  // namespace social::party
