// How far a new player has come in the introduction: a first battle, the avatar, and the stories around them.

#pragma once

#include <cstdint>

namespace puser {
class Player;
}

namespace scene {

struct AccountIntro {
  enum class Progress : uint8_t { None, Battle, Prologue1, Create, Prologue2 };  // the last step that is done

  // Of another player than before: a new start.
  static Progress GetProgress(uint64_t playerId);
  static Progress GetProgress(const puser::Player& player);
  static void MakeProgress(Progress progress);
  static void ResetProgress(uint64_t playerId);
};

}  // namespace scene
