#include "ui/confirmations/own_video.h"

#include <cmath>

#include "app/text/localized_format_string.h"
#include "assets/downloads/storage.h"
#include "audio/movie.h"
#include "engine/scene/build.h"
#include "engine/sound/movie_file.h"
#include "engine/sound/movie_surface.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "master/queries/presentation.h"
#include "pmaster/system.pb.h"
#include "scene/back_key_event.h"

namespace ui {
namespace {

// The next one that is on this device. The opening ships with the client.
std::filesystem::path NextFilm() {
  static size_t shown = 0;
  std::vector<std::filesystem::path> films = {"opening.usm"};
  for (const auto* row : master::MovieMaster::FindAll()) {
    if (assets::Storage::Instance().IsExistCache(row->resource_id()))
      films.push_back(audio::Movie::AbsPath(row->resource_id()));
  }
  return films[shown++ % films.size()];
}

}  // namespace

OwnVideoView::OwnVideoView() = default;
OwnVideoView::~OwnVideoView() = default;

void OwnVideoView::Created() {
  subscriptions << closeButton->ObserveClick().Subscribe([this](auto) { Leave(End::Closed); })
                << scene::BackKeyEvent::RedirectTo(*closeButton);
  audio::Movie::PrepareFromPath(movie->player, NextFilm());
  if (movie->player.Status() == engine::MovieStatus::Ready) movie->player.Start();
}

void OwnVideoView::Update() {
  const engine::MoviePlayer& player = movie->player;
  if (player.Status() == engine::MovieStatus::Error) return Leave(End::Failed);
  if (player.Status() == engine::MovieStatus::PlayEnd) return Leave(End::Watched);
  const auto frames = static_cast<double>(player.Movie()->pictures.size()) - static_cast<double>(player.Frame());
  remainingText->SetText(app::Term("Dialog/WatchAdsRemaining", std::ceil(frames / player.Movie()->frameRate)));
}

void OwnVideoView::Leave(End how) {
  movie->player.Stop();
  Object().Destroy();
  end.OnNext(how);
}

void OwnVideo::Show() {
  watching.Clear();
  watching << engine::Build<OwnVideoView>().ObserveEnd().Subscribe([this](OwnVideoView::End how) {
    if (how == OwnVideoView::End::Failed) return failedToShow.OnNext("BrokenFilm");
    if (how == OwnVideoView::End::Watched) completed.OnNext({});
    closed.OnNext({});
  });
}

}  // namespace ui
