// The music that comes with the client.

#pragma once

namespace ui {

// By their numbers in the built-in cue sheet.
enum class InBuildBgm {
  Title = 1,
  Dungeon = 67,
  Gacha = 88,
  GachaSummon = 90,
  GachaResult = 92,
  Shop = 96,
  Loading = 100,
  Hometown = 103
};

void Play(InBuildBgm cue);  // in place of what plays
void StopBgm();

}  // namespace ui
