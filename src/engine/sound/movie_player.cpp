#include "engine/sound/movie_player.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/errors.h"
#include "engine/io/files.h"
#include "engine/io/folders.h"
#include "engine/log.h"
#include "engine/loop/frame_loop.h"

namespace engine {
namespace {

// Movies don't follow the game's own clock.
double Now() { return FrameLoop::Current().Time().unscaled; }

}  // namespace

MovieInfo MovieInfo::Parse(std::string_view text) {
  const auto json = nlohmann::json::parse(text);
  const MovieInfo info{json.at("frames"), json.value("frameRate", 30.0), json.value("still", "")};
  if (info.frames <= 0 || info.frameRate <= 0) throw FormatError("A movie needs frames and a frame rate above 0.");
  return info;
}

void MoviePlayer::Prepare() {
  info.reset();
  try {
    const auto content = ReadFile(AppFolders().Package() / file);
    if (!content) throw FormatError("there is no such file.");
    info = MovieInfo::Parse(*content);
    status = MovieStatus::Ready;
  } catch (const std::exception& problem) {
    LogError("The movie " + file.string() + " can't be played: " + problem.what());
    status = MovieStatus::Error;
  }
}

void MoviePlayer::Start() {
  if (status != MovieStatus::Ready) Prepare();
  if (status != MovieStatus::Ready) return;
  status = MovieStatus::Playing;
  paused = false;
  shown = static_cast<double>(seek);
  since = Now();
}

void MoviePlayer::Stop() { status = MovieStatus::Stop; }

void MoviePlayer::Pause(bool value) {
  shown = Position();
  since = Now();
  paused = value;
}

double MoviePlayer::Position() const {
  return status != MovieStatus::Playing || paused ? shown : shown + (Now() - since) * info->frameRate;
}

MovieStatus MoviePlayer::Status() const {
  const bool over = status == MovieStatus::Playing && !loop && Position() >= static_cast<double>(info->frames);
  return over ? MovieStatus::PlayEnd : status;
}

int64_t MoviePlayer::Frame() const {
  const auto frame = static_cast<int64_t>(Position());
  if (!info) return frame;
  return loop ? frame % info->frames : std::min(frame, info->frames);
}

}  // namespace engine
