// Finds, downloads and plays movies.

#pragma once

#include <filesystem>

#include "engine/rx/disposable.h"
#include "engine/scene/weak.h"
#include "engine/task/task.h"

namespace engine {
class MoviePlayer;
class MovieSurface;
}  // namespace engine

namespace audio {

struct Movie {
  static std::filesystem::path AbsPath(uint32_t resourceId);
  // Requests the download; wait for the loading manager afterwards.
  static void Load(uint32_t resourceId);

  static void PrepareFromPath(engine::MoviePlayer& player, const std::filesystem::path& path, bool loop = false,
                              int seek = 0);
  // With `isTutorial`, a movie that isn't downloaded yet is read from the client's package.
  static void Prepare(engine::MoviePlayer& player, uint32_t resourceId, bool loop = false, int seek = 0,
                      bool isTutorial = false);
  // Returns false and does nothing while the player is busy.
  static bool Play(engine::MoviePlayer& player, uint32_t resourceId, bool loop = false, int seek = 0,
                   bool isTutorial = false);

  // Mutes movies until the guard is released, such as during an advertisement. Guards aren't counted.
  static rx::Guard Mute();
  // Applies later mutes to a playing movie. Ends with its surface.
  static engine::Task<> SyncMuteContinuously(engine::Weak<engine::MovieSurface> surface);
};

}  // namespace audio
