// Logs a character in and opens what a player needs: the realtime service, the party and chat connections, the save
// file.

#pragma once

#include <functional>
#include <memory>

#include "app/singleton.h"
#include "engine/task/task.h"
#include "net/chat/realtime_context.h"

namespace puser {
class Player;
}

namespace net {

// What a login needs of the modules above this one. Set at boot; each may be left out.
struct LoginServices : app::Singleton<LoginServices, app::Lifetime::Process> {
  std::function<int32_t()> maxRealtimePlayers = {};  // none beyond that many; 0 sets no limit
  std::function<engine::Task<>()> connectParty = {};
  ChatChoices chat = {};
  std::function<void()> prepareChats = {};  // those of wars and parties
};

struct PlayerLogin {
  // Fails with the first step that does; what was opened until then stays open.
  static engine::Task<> PlayerLoginAsync(uint64_t playerId);
  // The character played last, else the first of the account. Throws InvalidOperation when there is none.
  static std::shared_ptr<const puser::Player> GetLoginPlayer();
};

}  // namespace net
