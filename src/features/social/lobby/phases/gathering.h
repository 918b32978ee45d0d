// Strangers whom the service has matched wait until they all stand in the lobby, and then start by themselves. The
// leader goes on without those who stay away.

#pragma once

#include "engine/task/task_owner.h"

namespace social {

struct Lobby;

class Gathering : public engine::TaskOwner {
 public:
  Gathering(Lobby& lobby, uint32_t stageId, int playerCount);

 private:
  engine::Task<> Start();
  engine::Task<bool> Gather();
  bool IsComplete() const;
  int ReasonNotToStart() const;  // the code that the player is told; 0 for none
  engine::Task<> KickMissing() const;
  void KickStrangers() const;  // who are in the realtime room without being members

  Lobby& lobby;
  const uint32_t stageId;
  const int playerCount;
};

}  // namespace social
