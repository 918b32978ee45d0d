#include "ui/sounds/in_build_se.h"

#include <utility>

namespace ui {
namespace {

std::function<void(InBuildSe)>& Player() {
  static std::function<void(InBuildSe)> player;
  return player;
}

}  // namespace

void Play(InBuildSe cue) {
  if (Player()) Player()(cue);
}

void UseInBuildSe(std::function<void(InBuildSe)> player) { Player() = std::move(player); }

}  // namespace ui
