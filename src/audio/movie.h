// Finds, downloads and starts movies.

#pragma once

#include <filesystem>

#include "engine/rx/disposable.h"

namespace engine {
class MoviePlayer;
}

namespace audio {

struct Movie {
  static std::filesystem::path AbsPath(uint32_t resourceId);
  // Requests the download; wait for the loading manager afterwards.
  static void Load(uint32_t resourceId);

  static void PrepareFromPath(engine::MoviePlayer& player, const std::filesystem::path& path, bool loop = false,
                              int seek = 0);
  // With `isTutorial`, a movie that isn't downloaded yet comes from the client's package.
  static void Prepare(engine::MoviePlayer& player, uint32_t resourceId, bool loop = false, int seek = 0,
                      bool isTutorial = false);
  // False, and nothing changes, while the player is busy.
  static bool Play(engine::MoviePlayer& player, uint32_t resourceId, bool loop = false, int seek = 0,
                   bool isTutorial = false);
};

}  // namespace audio
