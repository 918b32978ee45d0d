/*
 * Starts the result screen: it plays the music, requests the other players, builds the view and
 * connects its closing to the scene. The order matters, since the sequence is created from the
 * model after the request, and its pages decide the layout.
 */
#include "features/battle/results/battle_result_root_behaviour.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "engine/scene/build.h"
#include "features/battle/results/battle_result_view.h"
#include "puser/player.pb.h"
#include "scene/args/battle_args.h"
#include "scene/navigation/scene.h"
#include "ui/sounds/in_build_music.h"

namespace battle {

engine::Task<> BattleResultRootBehaviour::StartAsync(scene::Scene& scene) {
  const engine::CheckedShared<scene::BattleResultArgs> args = scene.GetAnyArg<scene::BattleResultArgs>();
  if (scene.Name() == "tutorial_battle_result") args->isAutoResult = false;  // this scene continues with a scenario

  ui::Play(ui::InBuildBgm::BattleResult);  // after the fanfare of the victory

  const auto player = app::StoredContext::Instance().Get<puser::Player>();
  BattleResultModel model(*args->battleClear, player->job_id());
  try {
    // Only Cancelled is caught below; another exception would leave StartAsync before the view is
    // built.
    co_await model.RequestPlayers(player->id());
  } catch (const engine::Cancelled&) {
    // If the request fails, the rewards are shown without the other players.
  }

  const auto sequence = BattleResultSequence::Create(model);
  auto& resultView =
      engine::Build<BattleResultView>({.parent = &Object(), .layout = BattleResultView::LayoutFor(sequence.pages)});
  scene.Subscriptions() << resultView.ObserveClose().Subscribe([&scene](auto) { scene.Done(); });
  // The view may be destroyed before the scene's subscriptions end, so it is held weakly and
  // EndEntry is skipped if it is gone.
  scene.Subscriptions() << [view = engine::Weak(resultView)] {
    if (view) view->EndEntry();
  };
  // Comes after the close subscription, so a close during Setup is not missed. The model is moved
  // away here and must not be used afterwards.
  resultView.Setup(*args, std::move(model), sequence);
}

}  // namespace battle
