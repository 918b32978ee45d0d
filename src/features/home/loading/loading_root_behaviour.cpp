#include "features/home/loading/loading_root_behaviour.h"

#include <algorithm>
#include <cmath>

#include "app/asset_names/resource_prefix.h"
#include "app/settings/frame_rate.h"
#include "app/settings/screen_sleep.h"
#include "app/stored_data/player_queries.h"
#include "assets/downloads/download_setting.h"
#include "assets/downloads/downloads.h"
#include "assets/downloads/storage.h"
#include "assets/loading/async_loading_manager.h"
#include "audio/movie.h"
#include "audio/sound.h"
#include "engine/device/device.h"
#include "engine/device/services.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/sound/movie_surface.h"
#include "engine/task/waits.h"
#include "features/home/loading/download_action_log.h"
#include "features/home/loading/tips_view.h"
#include "features/home/title/battle_resume_presenter.h"
#include "features/social/party/grpc_manager.h"
#include "features/social/party/rules/party_instance.h"
#include "features/story/tutorials/first_play_marquee.h"
#include "net/auth/player_login.h"
#include "net/errors/request_exceptions.h"
#include "puser/player.pb.h"
#include "realtime/service/multiplay_manager.h"
#include "scene/args/start_args.h"
#include "ui/alerts/alert_dialog.h"
#include "ui/indicators/loading_gauge_views.h"
#include "ui/indicators/loading_progress.h"
#include "ui/marquee/general_marquee.h"
#include "ui/resident_view.h"
#include "ui/sounds/in_build_music.h"
#include "ui/tweens/tween_invoker_for_window.h"

namespace home {
namespace {

using app::StoredContext;
using app::Term;
using assets::AsyncLoadingManager;
using assets::DownloadSetting;
using assets::Storage;
using engine::Task;
using Step = proto::ActionlogTutorialStep;

constexpr int64_t kReservedMegabytes = 32;

int64_t FreeMegabytes() { return engine::AppServices().device->FreeStorageMegabytes(); }
bool HasFreeSpace() { return FreeMegabytes() > kReservedMegabytes; }

// Raises the number of parallel downloads and shows a progress bar, until it is destroyed.
class BulkDownload {
 public:
  BulkDownload(uint64_t bytes, bool isUnderMovie) : isUnderMovie(isUnderMovie) {
    constexpr size_t kMoreLines = 6;
    assets::Downloads::Instance().ExtendDownloadLine(kMoreLines);
    assets::Downloads::Instance().StartDownload(bytes);
  }
  ~BulkDownload() {
    // The services are already destroyed after a soft reset and at the end of the process.
    if (isUnderMovie && ui::GeneralLoadingProgress::Exists()) ui::GeneralLoadingProgress::Instance().Hide();
    if (!isUnderMovie && ui::LoadingProgress::Exists() && ui::LoadingProgress::Instance().IsShow())
      ui::LoadingProgress::Instance().Hide();
    if (assets::Downloads::Exists()) assets::Downloads::Instance().ClearExtendDownloadLine();
  }
  BulkDownload(const BulkDownload&) = delete;
  BulkDownload& operator=(const BulkDownload&) = delete;

  void ShowGauge(size_t start, size_t max, size_t batch) const {
    const ui::GaugeOptions options{
        .autoClose = false, .start = int(start), .max = int(max), .batch = int(batch), .blocksTouches = false};
    if (!isUnderMovie) return ui::LoadingProgress::Instance().ShowBySize(options);
    if (DownloadSetting::Instance().useLoadingIndicatorForMovie)
      ui::GeneralLoadingProgress::Instance().ShowBySize(ui::ResidentView<ui::MovieSceneLoadingGaugeView>(), options);
  }

 private:
  const bool isUnderMovie;
};

void RequestFile(uint32_t id) {
  using enum assets::Option;
  const bool isShared =
      app::IsResourceType(id, app::ResourcePrefix::Sound) || app::IsResourceType(id, app::ResourcePrefix::Movie);
  AsyncLoadingManager::Instance().Request(
      {.dataPath = std::to_string(id),
       .option = Async | OnlyGetServer | AddLoadIndicator | (isShared ? ReadFromShareFolder : None)});
}

}  // namespace

LoadingRootBehaviour::LoadingRootBehaviour() = default;
LoadingRootBehaviour::~LoadingRootBehaviour() = default;

Task<> LoadingRootBehaviour::StartAsync(scene::Scene& scene) {
  const auto arg = scene.GetArg<scene::LoadingArg>();
  auto& life = engine::AppServices().life;
  subscriptions << app::KeepScreenAwake()
                << life.ObservePause().Subscribe([this](bool isPaused) { Suspend(isPaused ? "pause" : "resume"); })
                << life.ObserveQuit().Subscribe([this](auto) {
                     Disabled();
                     Suspend("quit");
                   });
  scene.RunOrLeave(LoadAsync(scene, arg && arg->type == scene::LoadingArg::LoadingType::DownloadOnly));
  return engine::Finished();
}

void LoadingRootBehaviour::Disabled() {
  if (HasFreeSpace()) Storage::Instance().Save();
}

void LoadingRootBehaviour::Suspend(std::string_view reason) {
  if (actionLog) actionLog->Suspend(reason);
}

Task<> LoadingRootBehaviour::LoadAsync(scene::Scene& scene, bool isDownloadOnly) {
  ui::StopBgm();
  const auto& stored = StoredContext::Instance();
  if (app::InitPlayer(stored)) {
    engine::LogError("Player is not initialized.");
    co_return scene::SoftReset::Exec();
  }
  const auto player = isDownloadOnly ? stored.Get<puser::Player>() : net::PlayerLogin::GetLoginPlayer();
  if (!player) throw engine::InvalidOperation("Nobody is logged in.");
  if (app::IsTutorialDone(*player)) {
    if (isDownloadOnly) {
      PrepareMovie();
    } else {
      ui::Play(ui::InBuildBgm::Loading);
      isFinishMovieOnce = true;
    }
    co_await BringFiles(isDownloadOnly);
  }
  co_await audio::Sound::Instance().Preload();
  if (isDownloadOnly && app::IsTutorialDone(*player)) co_return scene.Done();
  co_await LoginAsync(player);
}

void LoadingRootBehaviour::ShowPage(bool isMovie) {
  movieRoot->SetActive(isMovie);
  normalRoot->SetActive(!isMovie);
}

// ---- the files

DownloadList LoadingRootBehaviour::FindMissing() const {
  const auto& storage = Storage::Instance();
  std::vector<uint32_t> wanted = ResourcesOfTutorials();
  const auto listed = tutorialDownloadList->CreateList(storage.Files());
  wanted.insert(wanted.end(), listed.begin(), listed.end());
  return CreateDownloadList(storage.Files(), wanted, [&storage](uint32_t id) { return storage.IsDownloaded(id); });
}

Task<> LoadingRootBehaviour::BringFiles(bool playsMovie) {
  actionLog = std::make_unique<DownloadActionLog>();
  const auto list = FindMissing();
  if (list.missing.empty()) co_return;
  co_await WaitForSpace(list.missingBytes);
  if (DownloadSetting::Instance().isConfirmStartDownload) {
    const bool isConfirmed = co_await ConfirmDownload(list.missingBytes);
    if (!isConfirmed) {
      Storage::Instance().Save();
      scene::Transition::Next("title");
      co_await engine::Never();
    }
  } else if (!playsMovie) {
    co_return ShowTips();
  }
  co_await Download(playsMovie);
  isFinishDownload = true;
  co_await engine::Until([this] { return isFinishMovieOnce; });
}

Task<> LoadingRootBehaviour::WaitForSpace(uint64_t bytes) {
  constexpr uint64_t kMegabyte = 1 << 20;
  const auto needed = static_cast<int64_t>((bytes + kMegabyte - 1) / kMegabyte) + kReservedMegabytes;
  while (FreeMegabytes() < needed) {
    actionLog->SendStep(Step::DownloadDiskFull);
    co_await ui::Inform(Term("Dialog/FileDLInsufficientSpace", needed), Term("Retry"));
  }
}

Task<bool> LoadingRootBehaviour::ConfirmDownload(uint64_t bytes) {
  const bool isConfirmed = co_await ui::Confirm(Term("Dialog/FileDLMessage", ConvertToHumanSize(bytes)));
  if (isConfirmed) actionLog->SendStep(Step::DownloadConfirmed);
  co_return isConfirmed;
}

Task<> LoadingRootBehaviour::Download(bool playsMovie) {
  constexpr size_t kBatch = 128;
  if (playsMovie)
    subscriptions << PlayMovie().Owned();
  else
    ShowTips();

  const auto list = FindMissing();
  const BulkDownload bulk(list.missingBytes, playsMovie);
  actionLog->Start(list.missingBytes, list.presentBytes);
  const size_t count = list.missing.size();
  for (size_t start = 0; start < count && !isCancelled; start += kBatch) {
    for (size_t i = start; i < std::min(start + kBatch, count); ++i) {
      // After a failed download, a new resource list may no longer contain the file.
      if (Storage::Instance().IsExistResourceList(list.missing[i])) RequestFile(list.missing[i]);
    }
    bulk.ShowGauge(start, count, kBatch);
    while (AsyncLoadingManager::Instance().GetRequestListNum() > 0) {
      actionLog->Update();
      co_await engine::NextFrame();
    }
    if (HasFreeSpace()) co_await Storage::Instance().SaveAsync();
  }
  actionLog->End();
  actionLog->SendStep(Step::Download);
  if (!playsMovie) tipsAnimations->PlayAnimationForExit().Forget();
}

void LoadingRootBehaviour::ShowTips() {
  tipsRoot->Setup();
  tipsAnimations->PlayAnimationForEnter().Forget();
}

// ---- the opening film

void LoadingRootBehaviour::PrepareMovie() { audio::Movie::PrepareFromPath(movieController->player, "opening.usm"); }

Task<> LoadingRootBehaviour::PlayMovie() {
  const rx::Guard frameRate = app::RaiseFrameRate(), quiet = ui::GeneralMarquee::Instance().Suspend();
  ShowPage(true);
  movieController->player.Start();
  co_await engine::Until([this] {
    const auto status = movieController->player.Status();
    return status == engine::MovieStatus::PlayEnd || status == engine::MovieStatus::Error;
  });
  HandleMovieEnded();
}

void LoadingRootBehaviour::HandleMovieEnded() {
  isFinishMovieOnce = true;
  if (isFinishDownload) return;
  if (!DownloadSetting::Instance().isConfirmStartDownload) {
    // Only in reviews of the client: the download stops when the movie ends.
    isCancelled = true;
    return AsyncLoadingManager::Instance().ClearAllRequest();
  }
  ShowPage(false);
  ui::Play(ui::InBuildBgm::Title);
  ShowTips();
}

// ---- the login

Task<> LoadingRootBehaviour::LoginAsync(PlayerPtr player) {
  bool isRefused = false;
  try {
    co_await net::PlayerLogin::PlayerLoginAsync(player->id());
  } catch (const net::ProtoRequestException&) {
    engine::LogException(std::current_exception());
    isRefused = true;
  }
  // The player has seen the error message.
  if (isRefused) co_return scene::Transition::Next("title");
  co_await EnterGame(player);
}

Task<> LoadingRootBehaviour::EnterGame(PlayerPtr player) {
  const bool isResumed = co_await BattleResumePresenter::ResumeAsync();
  if (isResumed) co_return;
  co_await social::party::GrpcManager::Instance().Party().RepairAsync();
  co_await realtime::MultiplayManager::Disconnect();

  if (app::IsTutorialDone(*player)) co_return scene::Transition::Next("homebranch");
  story::SuspendMarqueeUntilTutorialIsDone();
  scene::Transition::Next("tutorial_sequence", std::make_shared<scene::TutorialSequenceArg>(player->tutorial_step()));
}

}  // namespace home
