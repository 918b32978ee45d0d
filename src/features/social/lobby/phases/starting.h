// The battle is about to begin. All members report in the realtime room that they are ready; then the leader sends the
// entry, whose answer takes all of them into the battle.

#pragma once

#include "engine/task/task_owner.h"

namespace social {

struct Lobby;

class Starting : public engine::TaskOwner {
 public:
  // `isAutomatic` is for starts without a button.
  Starting(Lobby& lobby, bool isAutomatic);

 private:
  engine::Task<> KeepSendingReady();
  engine::Task<> Enter();

  Lobby& lobby;
  const bool isAutomatic;
};

}  // namespace social
