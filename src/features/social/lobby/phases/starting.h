// The battle is about to begin. Everybody says in the realtime room that they are ready, and then the leader sends the
// entry, whose answer takes them all into the battle.

#pragma once

#include "engine/task/task_owner.h"

namespace social {

struct Lobby;

class Starting : public engine::TaskOwner {
 public:
  // `isAutomatic`: nobody has pressed a button for it.
  Starting(Lobby& lobby, bool isAutomatic);

 private:
  engine::Task<> KeepSendingReady();
  engine::Task<> Enter();

  Lobby& lobby;
  const bool isAutomatic;
};

}  // namespace social
