// Assigns the lobby's chat lines to their senders, and posts the player's automatic lines.

#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "engine/rx/subject.h"
#include "features/social/lobby/rules/chat_repository.h"

namespace social {

class AutoTalkInteractor {
 public:
  explicit AutoTalkInteractor(IChatRepository& repository);

  // Emits earlier lines, too, because a member may write before their character has loaded.
  rx::Observable<std::string> ObserveMessage(uint64_t playerId) { return linesByPlayer[playerId].Observe(); }
  void Remove(uint64_t playerId) { linesByPlayer.erase(playerId); }
  void SendReady();

 private:
  IChatRepository& repository;
  std::map<uint64_t, rx::ReplaySubject<std::string>> linesByPlayer;
  rx::CompositeDisposable subscriptions;
};

}  // namespace social
