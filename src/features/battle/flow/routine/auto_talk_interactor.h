// Sends the player's automatic messages to the party chat.

#pragma once

#include "features/social/lobby/rules/chat_repository.h"

namespace battle {

class AutoTalkInteractor {
 public:
  explicit AutoTalkInteractor(social::IChatRepository& repository) : repository(repository) {}

  void Start();  // only posts once in a battle
  void Dead();
  void Win();

 private:
  social::IChatRepository& repository;
  bool startFirst = true;
};

}  // namespace battle
