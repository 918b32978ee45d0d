// What a player has reached: jobs, tower, arena, elixirs, battles and guild.

#pragma once

#include <string>

#include "engine/rx/disposable.h"

namespace proto {
class PlayerDetail;
}

namespace social {

struct PlayerAchievementDialog {
  // Disposing the result closes it early.
  static rx::Disposable Open(const proto::PlayerDetail& detail);
};

// Only places near the top are told.
std::string ArenaPlace(uint32_t ranking);

}  // namespace social
