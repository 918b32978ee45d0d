// Plays a movie file. It keeps the time and plays the sound; a MovieSurface shows the pictures.

#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>

#include "engine/sound/sound_device.h"

namespace engine {

struct MovieFile;

enum class MovieStatus { Stop = 0, Ready = 4, Playing = 5, PlayEnd = 6, Error = 7 };

class MoviePlayer {
 public:
  // A path that isn't whole is looked for in the client's package.
  void SetFile(std::filesystem::path path) { file = std::move(path); }
  void SetLoop(bool value) { loop = value; }
  void SetSeekPosition(int64_t frame) { seek = frame; }  // where it starts
  void SetVolume(float value);
  float Volume() const { return volume; }

  // Reads the file; a missing or unreadable one is logged and becomes the status.
  void Prepare();
  void Start();  // prepares it if need be
  void Stop();
  void Pause(bool paused);
  void Fail(const std::string& problem);  // pictures turned out to be damaged

  MovieStatus Status() const;
  const std::shared_ptr<const MovieFile>& Movie() const { return movie; }  // once it is prepared
  int64_t Frame() const;

 private:
  double Position() const;  // in frames, as if it never ended
  int64_t Frames() const;
  void StartSound();

  std::filesystem::path file;
  std::shared_ptr<const MovieFile> movie;
  std::optional<SoundSource> sound;
  Playback playback;
  MovieStatus status = MovieStatus::Stop;
  bool loop = false, paused = false;
  int64_t seek = 0;
  float volume = 1;
  double shown = 0, since = 0;  // frames up to a moment, and that moment
};

}  // namespace engine
