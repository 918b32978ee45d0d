#include "ui/sounds/test_sounds.h"

#include <utility>

namespace ui {
namespace {

std::function<void(TestSound)>& TestSoundPlayer() {
  static std::function<void(TestSound)> player;
  return player;
}

}  // namespace

void Play(TestSound sound) {
  if (TestSoundPlayer()) TestSoundPlayer()(sound);
}

void UseTestSounds(std::function<void(TestSound)> player) { TestSoundPlayer() = std::move(player); }

}  // namespace ui
