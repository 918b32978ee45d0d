// An automatically matched party: it waits until all members are in the lobby and starts without a button. The leader
// removes members who don't come.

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
  void GiveUp();
  bool IsTooSmall() const;
  int ReasonNotToStart() const;  // the error code for the player; 0 if the party can start
  engine::Task<> KickMissing() const;
  void KickStrangers() const;  // removes players in the realtime room who aren't members of the party

  Lobby& lobby;
  const uint32_t stageId;
  const int playerCount;
};

}  // namespace social
