// Opens a player's profile on any screen:
//
//   RunOn(thumbnail->ObserveOnTapButton(), [this] { return social::PlayerProfileDialogLauncher::Launch(playerId); });
//
// The profile is requested from the server; disposing the task before the answer cancels it. Only one profile is open
// at a time.

#pragma once

#include <memory>

#include "engine/task/task.h"

namespace proto {
class BattlePlayer;
}

namespace social {

struct PlayerProfileDialogLauncher {
  static engine::Task<> Launch(uint64_t playerId);  // also works for the player's own profile
  static engine::Task<> LaunchOwn();
  // Shows the deck and the equipment that were recorded in a battle.
  static engine::Task<> LaunchSnapshot(std::shared_ptr<const proto::BattlePlayer> player);
  // Shows the arena's made-up opponent at this rank.
  static engine::Task<> LaunchArena(uint32_t rank);
};

}  // namespace social
