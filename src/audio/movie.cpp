#include "audio/movie.h"

#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "audio/sound.h"
#include "engine/device/device.h"
#include "engine/sound/movie_surface.h"
#include "engine/task/waits.h"

namespace audio {
namespace {

bool isMuted = false;

}  // namespace

std::filesystem::path Movie::AbsPath(uint32_t resourceId) { return assets::Storage::Instance().FileOf(resourceId); }

void Movie::Load(uint32_t resourceId) {
  using enum assets::Option;
  assets::AsyncLoadingManager::Instance().Request({.dataPath = std::to_string(resourceId),
                                                   .cacheLevel = assets::CacheLevel::System,
                                                   .option = OnlyGetServer | ReadFromShareFolder | AddLoadIndicator});
}

void Movie::PrepareFromPath(engine::MoviePlayer& player, const std::filesystem::path& path, bool loop, int seek) {
  player.SetFile(path);
  player.SetLoop(loop);
  player.SetSeekPosition(seek);
  player.SetVolume(Sound::Instance().Volume(SoundType::Bgm));
  player.Prepare();
}

void Movie::Prepare(engine::MoviePlayer& player, uint32_t resourceId, bool loop, int seek, bool isTutorial) {
  const bool isThere = std::filesystem::exists(AbsPath(resourceId));
  const auto inPackage = std::filesystem::path(engine::PlatformName) / std::to_string(resourceId);
  PrepareFromPath(player, isTutorial && !isThere ? inPackage : AbsPath(resourceId), loop, seek);
}

bool Movie::Play(engine::MoviePlayer& player, uint32_t resourceId, bool loop, int seek, bool isTutorial) {
  if (player.Status() != engine::MovieStatus::Stop) return false;
  Prepare(player, resourceId, loop, seek, isTutorial);
  if (player.Status() == engine::MovieStatus::Ready) player.Start();
  return true;
}

rx::Guard Movie::Mute() {
  isMuted = true;
  return rx::Guard([] { isMuted = false; });
}

engine::Task<> Movie::SyncMuteContinuously(engine::Weak<engine::MovieSurface> surface) {
  for (bool wasMuted = isMuted; surface; co_await engine::NextFrame()) {
    if (std::exchange(wasMuted, isMuted) != isMuted)
      surface->player.SetVolume(isMuted ? 0 : Sound::Instance().Volume(SoundType::Bgm));
  }
}

}  // namespace audio
