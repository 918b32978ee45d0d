#include "ui/sounds/in_build_music.h"

#include <utility>

namespace ui {
namespace {

InBuildMusic& Player() {
  static InBuildMusic player;
  return player;
}

}  // namespace

void Play(InBuildBgm cue) { Player().play(cue); }
void StopBgm() { Player().stop(); }
void UseInBuildMusic(InBuildMusic player) { Player() = std::move(player); }

}  // namespace ui
