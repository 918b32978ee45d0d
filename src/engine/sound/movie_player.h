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
  // A relative path refers to the client's package.
  void SetFile(std::filesystem::path path) { file = std::move(path); }
  void SetLoop(bool value) { loop = value; }
  void SetSeekPosition(int64_t frame) { seek = frame; }  // the first frame to play
  void SetVolume(float value);
  float Volume() const { return volume; }

  // Reads the file. A missing or invalid one is logged, and the status becomes Error.
  void Prepare();
  void Start();  // calls Prepare() if necessary
  void Stop();
  void Pause(bool paused);
  void Fail(const std::string& problem);  // stops, logs the problem and sets the status to Error

  MovieStatus Status() const;
  const std::shared_ptr<const MovieFile>& Movie() const { return movie; }  // null before Prepare()
  int64_t Frame() const;

 private:
  double Position() const;  // in frames; exceeds the movie's length in a loop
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
  double shown = 0, since = 0;  // the position when playback started or continued, and that moment
};

}  // namespace engine
