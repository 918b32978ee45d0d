// The built-in music.

#pragma once

namespace ui {

// The numbers are those of the built-in cue sheet.
enum class InBuildBgm {
  Title = 1,
  BattleResult = 49,
  Dungeon = 67,
  Gacha = 88,
  GachaSummon = 90,
  GachaResult = 92,
  Shop = 96,
  Loading = 100,
  Hometown = 103
};

void Play(InBuildBgm cue);  // replaces the current music
void StopBgm();

}  // namespace ui
