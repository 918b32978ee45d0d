// The scene between the title and the game: downloads missing files, logs the player in, and opens the hub, the first
// tutorials or an interrupted battle.

#pragma once

#include "features/home/loading/download_list.h"
#include "features/home/loading/download_list_table.h"
#include "scene/args/start_args.h"
#include "scene/navigation/root_behaviour.h"

namespace engine {
class MovieSurface;
}
namespace puser {
class Player;
}

namespace ui {
class TweenInvokerForWindow;
}

namespace home {

class DownloadActionLog;
class TipsView;

class LoadingRootBehaviour : public scene::RootBehaviour {
 public:
  LoadingRootBehaviour();
  ~LoadingRootBehaviour() override;

  // Returns at once, so that the player sees the progress.
  engine::Task<> StartAsync(scene::Scene& scene) override;

 protected:
  void Disabled() override;

 private:
  using PlayerPtr = std::shared_ptr<const puser::Player>;

  engine::Task<> LoadAsync(scene::Scene& scene, bool isDownloadOnly);

  // ---- the files
  DownloadList FindMissing() const;
  engine::Task<> BringFiles(bool playsMovie);
  engine::Task<> WaitForSpace(uint64_t bytes);
  engine::Task<bool> ConfirmDownload(uint64_t bytes);
  engine::Task<> Download(bool playsMovie);
  void ShowTips();
  void ShowPage(bool isMovie);
  void Suspend(std::string_view reason);

  // ---- the opening film
  void PrepareMovie();
  engine::Task<> PlayMovie();
  void HandleMovieEnded();

  // ---- the login
  engine::Task<> LoginAsync(PlayerPtr player);
  engine::Task<> EnterGame(PlayerPtr player);

  engine::Ref<engine::SceneObject> movieRoot{this, "movieRoot"};
  engine::Ref<engine::MovieSurface> movieController{this, "movieController", engine::Under{"movieRoot"}};
  engine::Ref<engine::SceneObject> normalRoot{this, "normalRoot"};
  engine::Ref<ui::TweenInvokerForWindow> tipsAnimations{this, "tipsAnimations", engine::Under{"normalRoot"}};
  engine::Ref<TipsView> tipsRoot{this, "tipsRoot", engine::Under{"tipsAnimations"}};
  engine::Nested<DownloadListTable> tutorialDownloadList{this, "tutorialDownloadList"};  // for the first tutorials

  std::unique_ptr<DownloadActionLog> actionLog;
  bool isFinishDownload = false;
  bool isFinishMovieOnce = false;
  bool isCancelled = false;
};

}  // namespace home
