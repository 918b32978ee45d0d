// Waits until strangers whom the service has matched stand in the lobby together.

#pragma once

#include "engine/task/task.h"

namespace social {

class LobbyBattle;

namespace party {
class PartyInstance;
}

class MatchedParty {
 public:
  MatchedParty(party::PartyInstance& party, const LobbyBattle& battle) : party(party), battle(battle) {}

  // False if they don't come together. Its leader goes on without those who stay away.
  engine::Task<bool> Gather(uint32_t stageId, int playerCount) const;

 private:
  bool IsComplete(uint32_t stageId) const;
  engine::Task<> KickMissing(uint32_t stageId) const;
  void KickStrangers() const;  // who are in the realtime room without being members

  party::PartyInstance& party;
  const LobbyBattle& battle;
};

}  // namespace social
