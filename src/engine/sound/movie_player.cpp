/*
 * Plays a movie by the clock instead of counting pictures. Start and Pause store a position in
 * `shown` and its moment in `since`; Position adds the time elapsed, and Status and Frame derive
 * from that. The sound runs separately, as a cue of its own.
 */
#include "engine/sound/movie_player.h"

#include <cmath>

#include "engine/errors.h"
#include "engine/io/file_in_use.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"
#include "engine/sound/movie_file.h"

namespace engine {
namespace {

// Movies don't follow the game's own clock.
double Now() { return FrameLoop::Current().Time().unscaled; }

}  // namespace

void MoviePlayer::SetVolume(float value) {
  volume = value;
  playback.SetVolume(value);
}

void MoviePlayer::Prepare() {
  movie.reset();
  try {
    const FileInUse mark(AppFolders().Package() / file);
    const auto content = ReadFile(AppFolders().Package() / file);
    if (!content) throw FormatError("there is no such file.");
    movie = MovieFile::Parse(*content);
    status = MovieStatus::Ready;
  } catch (const std::exception& problem) {
    Fail(problem.what());
  }
}

void MoviePlayer::Fail(const std::string& problem) {
  // Stop must come first, as it overwrites the status.
  Stop();
  LogError("The movie " + file.string() + " can't be played: " + problem);
  status = MovieStatus::Error;
}

void MoviePlayer::Start() {
  // Stop clears Ready, so a restart reads the file again.
  if (status != MovieStatus::Ready) Prepare();
  if (status != MovieStatus::Ready) return;
  status = MovieStatus::Playing;
  paused = false;
  shown = static_cast<double>(seek);
  since = Now();
  if (!movie->sound.empty()) StartSound();
}

void MoviePlayer::StartSound() {
  constexpr int kMilliseconds = 1000, kFade = 300;
  Cue cue{.id = 1, .name = file.stem().string(), .release = kFade};
  // 250 pictures at 25 per second give 10,000 ms.
  cue.length = loop ? Cue::kLooping : std::llround(double(Frames()) / movie->frameRate * kMilliseconds);
  // Shares ownership of the movie, which a worker may still decode after the player drops it.
  cue.recording = [recorded = movie] { return DecodeSound(*recorded); };
  sound.emplace(std::make_shared<CueSheet>(CueSheet{{std::move(cue)}}));
  sound->volume = volume;
  playback = sound->Start(1);
}

void MoviePlayer::Stop() {
  playback.Stop();
  status = MovieStatus::Stop;
}

void MoviePlayer::Pause(bool value) {
  // The position must be taken before `since` and `paused` change, as it depends on both.
  shown = Position();
  since = Now();
  paused = value;
  value ? playback.Pause() : playback.Resume();
}

int64_t MoviePlayer::Frames() const { return movie ? static_cast<int64_t>(movie->pictures.size()) : 0; }

double MoviePlayer::Position() const {
  return status != MovieStatus::Playing || paused ? shown : shown + (Now() - since) * movie->frameRate;
}

MovieStatus MoviePlayer::Status() const {
  // The end is only derived; the stored status remains Playing.
  const bool over = status == MovieStatus::Playing && !loop && Position() >= static_cast<double>(Frames());
  return over ? MovieStatus::PlayEnd : status;
}

int64_t MoviePlayer::Frame() const {
  const auto frame = static_cast<int64_t>(Position());
  if (!movie) return frame;
  // At position 260 of 250 frames, a loop shows frame 10; otherwise the result stays at 250, one
  // past the last.
  return loop ? frame % Frames() : std::min(frame, Frames());
}

}  // namespace engine
