// Logs a character in, and opens its save file and its connections: the realtime service, the party and the chat.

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

// The functions of higher modules that a login calls. They are set when the client starts; any of them may be missing.
struct LoginServices : app::Singleton<LoginServices, app::Lifetime::Process> {
  std::function<int32_t()> maxRealtimePlayers = {};  // none beyond that many; 0 sets no limit
  std::function<engine::Task<>()> connectParty = {};
  ChatChoices chat = {};
  std::function<void()> prepareChats = {};                      // those of wars and parties
  std::function<rx::Observable<uint32_t>()> observePower = {};  // the player's combat power, for analytics
};

struct PlayerLogin {
  // Throws the error of the first step that fails; connections that are already open stay open.
  static engine::Task<> PlayerLoginAsync(uint64_t playerId);
  // Returns the character that was played last, or else the account's first one. Throws InvalidOperation if there is
  // none.
  static std::shared_ptr<const puser::Player> GetLoginPlayer();
};

}  // namespace net
