// Opens the profile of any player, from any screen:
//
//   RunOn(thumbnail->ObserveOnTapButton(), [this] { return social::PlayerProfileDialogLauncher::Launch(playerId); });
//
// The server is asked first; whoever drops the task before the answer gets no dialog. One profile is shown at a time.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace proto {
class BattlePlayer;
}

namespace social {

struct PlayerProfileDialogLauncher {
  static engine::Task<> Launch(uint64_t playerId);  // the player's own, too
  static engine::Task<> LaunchOwn();
  // With the deck and the equipment that a battle has recorded.
  static engine::Task<> LaunchSnapshot(std::shared_ptr<const proto::BattlePlayer> player);
  // The arena's own opponent at that rank.
  static engine::Task<> LaunchArena(uint32_t rank);
};

}  // namespace social
