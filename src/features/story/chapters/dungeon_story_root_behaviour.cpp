#include "features/story/chapters/dungeon_story_root_behaviour.h"

#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "features/battle/entry/repeat/repeat_run.h"
#include "features/common/header/header_menu_presenter.h"
#include "features/common/unlocks/dialog_launcher.h"
#include "features/dungeons/modes/mode_screen.h"
#include "features/economy/offers/special_sales.h"
#include "features/story/chapters/reading_rewards.h"
#include "features/story/chapters/screen/dungeon_story_presenter.h"
#include "features/story/chapters/screen/dungeon_story_view.h"
#include "scene/tutorials/tutorial_context.h"
#include "ui/tutorial_targets/tutorial_event_system.h"

namespace story {
namespace {

// Returns the one parameter object that the scene history keeps, so that the screen finds its selection again after a
// battle.
std::shared_ptr<scene::DungeonStorySceneParameter> KeepParameter(scene::Scene& scene) {
  auto parameter = std::dynamic_pointer_cast<scene::DungeonStorySceneParameter>(scene.GetAnyArg<scene::SceneArg>());
  if (!parameter) parameter = std::make_shared<scene::DungeonStorySceneParameter>();
  scene.SetArg(parameter);
  return parameter;
}

// Shows the last scenario's rewards, then sales, and last newly opened features, which lead to another scene. Between
// two repeat battles nothing is shown: it would close after a moment and not come again.
engine::Task<> ShowNews(scene::SceneNavigator navigator) {
  using common::UnlockDialogLauncher;
  co_await ShowReadingRewards();
  co_await battle::RepeatRun::UntilOver();
  co_await economy::OfferUnlockedSales(std::move(navigator));
  if (const auto unlocked = scene::TutorialContext::TryGetUnlocked(&UnlockDialogLauncher::HasDestination))
    co_await UnlockDialogLauncher::Launch(*unlocked);
}

}  // namespace

DungeonStoryRootBehaviour::DungeonStoryRootBehaviour() = default;
DungeonStoryRootBehaviour::~DungeonStoryRootBehaviour() = default;

void DungeonStoryRootBehaviour::SetBattleEntryPresenter(std::shared_ptr<battle::IBattleEntryPresenter> value) {
  if (!value) throw engine::ArgumentNull("battleEntryPresenter");
  battleEntryPresenter = std::move(value);
}

engine::Task<> DungeonStoryRootBehaviour::StartAsync(scene::Scene& scene) {
  common::HeaderMenuPresenter::Connect(
      scene, view->Header(), {.title = app::Term("Dungeon/Story"), .help = proto::FunctionalTutorialID::Story});
  const auto parameter = KeepParameter(scene);

  const DungeonStoryModel model(DungeonStoryFinder::Find(), parameter);
  story = model.Dungeon();
  if (story->AllStages().empty()) {
    scene.Run(dungeons::LeaveClosed(scene));
    return engine::Finished();
  }
  auto presenter = std::make_shared<DungeonStoryPresenter>(*view, model, battleEntryPresenter);
  scene.Subscriptions() << [presenter]() mutable { presenter.reset(); };

  scene.Run(ShowNews(scene::SceneNavigator(scene)));
  ui::TutorialEventSystem::GetGuide(std::exchange(parameter->guide, ui::TutorialEvCode::None)).Play();
  return engine::Finished();
}

}  // namespace story
