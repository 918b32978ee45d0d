// A new player's progress in the introduction: a first battle, the creation of the avatar, and the stories in between.

#pragma once

#include <cstdint>

namespace puser {
class Player;
}

namespace scene {

struct AccountIntro {
  enum class Progress : uint8_t { None, Battle, Prologue1, Create, Prologue2 };  // the last completed step

  // Returns None if the saved progress belongs to another player.
  static Progress GetProgress(uint64_t playerId);
  static Progress GetProgress(const puser::Player& player);
  static void MakeProgress(Progress progress);
  static void ResetProgress(uint64_t playerId);
};

}  // namespace scene
