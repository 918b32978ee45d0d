#include "ui/movie_root_behaviour.h"

#include <cstdlib>

#include "app/settings/frame_rate.h"
#include "app/settings/screen_sleep.h"
#include "assets/loading/async_loading_manager.h"
#include "audio/bgm_helper.h"
#include "audio/movie.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/sound/movie_surface.h"
#include "engine/task/waits.h"
#include "engine/ui/button.h"
#include "scene/navigation/scene.h"
#include "ui/alerts/alert_dialog.h"

namespace ui {
namespace {

using Location = scene::MovieArgs::AssetLocation;

// The same piece as before goes on.
void PlayMusicOf(const scene::MovieArgs& args) {
  if (args.bgmCueName.empty()) return audio::BgmHelper::Stop();
  auto& sound = audio::Sound::Instance();
  if (args.bgmLocation == Location::BuiltIn)
    sound.InBuildBgmPlayer().Play(args.bgmCueName);
  else
    sound.PlayBGM(args.bgmCueName);
}

}  // namespace

MovieRootBehaviour::MovieRootBehaviour() = default;
MovieRootBehaviour::~MovieRootBehaviour() = default;

engine::Task<> MovieRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto args = scene.GetAnyArg<scene::MovieArgs>();
  if (!args) throw engine::InvalidOperation("The movie scene needs MovieArgs.");
  subscriptions << app::KeepScreenAwake();
  RunOn(closeButton->ObserveClick(), [this] { return AskToSkip(); });
  PlayMusicOf(*args);
  co_await LoadMovie(*args);
  scene.RunOrLeave(PlayAndLeave(scene, *args));
}

engine::Task<> MovieRootBehaviour::LoadMovie(scene::MovieArgs args) {
  if (args.movieLocation == Location::BuiltIn) {
    audio::Movie::PrepareFromPath(movieController->player, args.moviePath);
    co_return;
  }
  const auto id = static_cast<uint32_t>(std::strtoul(args.moviePath.c_str(), nullptr, 10));
  audio::Movie::Load(id);
  co_await assets::AsyncLoadingManager::Instance().IsFinishLoading();
  audio::Movie::Prepare(movieController->player, id);
}

engine::Task<> MovieRootBehaviour::PlayAndLeave(scene::Scene& scene, scene::MovieArgs args) {
  // Nothing is seen before that.
  co_await engine::FirstOf(scene::LifeCycle::ObserveStarted());
  const rx::Guard frameRate = app::RaiseFrameRate();
  const engine::Weak<engine::MovieSurface> surface(movieController.Get());
  if (surface->player.Status() == engine::MovieStatus::Ready) surface->player.Start();
  co_await engine::Until([surface] { return surface && surface->player.Status() != engine::MovieStatus::Playing; });
  if (surface->player.Status() == engine::MovieStatus::Error) {
    engine::LogError("Could not play movie: " + args.moviePath);
    co_await Inform(app::Term("Dialog/MoviePlaybackError"));
  }
  frameRate.Dispose();
  if (args.nextScenePath.empty())
    scene.Done();
  else
    scene::Transition::Next(args.nextScenePath, args.nextSceneArgs);
}

engine::Task<> MovieRootBehaviour::AskToSkip() {
  using app::Term;
  if (co_await Confirm(Term("Adventures/ConfirmToSkip_Message"), Term("Adventures/ConfirmToSkip_Yes"),
                       Term("Adventures/ConfirmToSkip_No")))
    movieController->player.Stop();
}

}  // namespace ui
