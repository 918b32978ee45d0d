#include "ui/sounds/in_build_se.h"

#include <utility>

namespace ui {
namespace {

std::function<void(InBuildSe)>& InBuildSePlayer() {
  static std::function<void(InBuildSe)> player;
  return player;
}

}  // namespace

void Play(InBuildSe cue) {
  if (InBuildSePlayer()) InBuildSePlayer()(cue);
}

void UseInBuildSe(std::function<void(InBuildSe)> player) { InBuildSePlayer() = std::move(player); }

}  // namespace ui
