#include "ui/sounds/test_sounds.h"

#include <utility>

namespace ui {
namespace {

std::function<void(TestSound)>& Player() {
  static std::function<void(TestSound)> player;
  return player;
}

}  // namespace

void Play(TestSound sound) {
  if (Player()) Player()(sound);
}

void UseTestSounds(std::function<void(TestSound)> player) { Player() = std::move(player); }

}  // namespace ui
