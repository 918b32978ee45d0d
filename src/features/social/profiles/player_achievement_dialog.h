// Shows a player's achievements: jobs, tower, arena, elixirs, battles and guild.

#pragma once

#include <string>

#include "engine/rx/disposable.h"

namespace proto {
class PlayerDetail;
}

namespace social {

struct PlayerAchievementDialog {
  // Disposing the result closes the dialog.
  static rx::Disposable Open(const proto::PlayerDetail& detail);
};

// Returns a text only for high ranks.
std::string ArenaPlace(uint32_t ranking);

}  // namespace social
