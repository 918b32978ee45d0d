// The music that comes with the client.

#pragma once

#include <functional>

namespace ui {

// By their numbers in the built-in cue sheet.
enum class InBuildBgm { Title = 1, Loading = 100, Hometown = 103 };

void Play(InBuildBgm cue);  // in place of what plays
void StopBgm();

// Whoever has the sounds plays them from now on. Until then it is quiet.
struct InBuildMusic {
  std::function<void(InBuildBgm)> play = [](InBuildBgm) {};
  std::function<void()> stop = [] {};
};
void UseInBuildMusic(InBuildMusic player);

}  // namespace ui
