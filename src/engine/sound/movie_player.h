// Plays a movie file. No video is decoded: it has a still, and takes as long as the movie does.

#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>

namespace engine {

enum class MovieStatus { Stop = 0, Ready = 4, Playing = 5, PlayEnd = 6, Error = 7 };

struct MovieInfo {
  int64_t frames = 0;
  double frameRate = 30;  // a second
  std::string still;      // the picture that is shown meanwhile, if any

  // {"frames": 450, "frameRate": 30, "still": "Pictures/opening"}
  static MovieInfo Parse(std::string_view json);
};

class MoviePlayer {
 public:
  // A path that isn't whole is looked for in the client's package.
  void SetFile(std::filesystem::path path) { file = std::move(path); }
  void SetLoop(bool value) { loop = value; }
  void SetSeekPosition(int64_t frame) { seek = frame; }  // where it starts
  void SetVolume(float value) { volume = value; }
  float Volume() const { return volume; }

  // Reads the file; a missing or unreadable one is logged and becomes the status.
  void Prepare();
  void Start();  // prepares it if need be
  void Stop();
  void Pause(bool paused);

  MovieStatus Status() const;
  const std::optional<MovieInfo>& Info() const { return info; }  // once it is prepared
  int64_t Frame() const;

 private:
  double Position() const;  // in frames, as if it never ended

  std::filesystem::path file;
  std::optional<MovieInfo> info;
  MovieStatus status = MovieStatus::Stop;
  bool loop = false, paused = false;
  int64_t seek = 0;
  float volume = 1;
  double shown = 0, since = 0;  // frames up to a moment, and that moment
};

}  // namespace engine
