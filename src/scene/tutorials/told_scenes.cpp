/*
 * Adapts the transitions of two tutorial scenes: one holds a request back until the stage-clear
 * call has answered, the other turns whatever is requested into a return to the previous scene.
 */
#include "scene/tutorials/told_scenes.h"

#include "audio/bgm_helper.h"
#include "engine/rx/sources.h"
#include "master/queries/presentation.h"
#include "net/api/battle_api.h"
#include "scene/args/story_args.h"
#include "scene/back_key_event.h"

namespace scene {

rx::Observable<TransitionArg> TutorialAdventure::ObserveTransition() {
  const auto arg = GetAnyArg<AdventureArg>();
  const uint32_t stage = arg ? arg->stageMasterId : 0;
  return Scene::ObserveTransition().SelectMany([stage](const TransitionArg& asked) {
    // Without an argument, or with stage 0, there is nothing to clear and the request passes at
    // once.
    if (stage == 0) return rx::Return(asked);
    return net::BattleApi::ScenarioClear(stage).Observe().Select([asked](auto&) { return asked; });
  });
}

engine::Task<> MovieHometown::PrepareAsync(RootBehaviour&) {
  const auto arg = std::make_shared<MovieArgs>();
  arg->moviePath = master::MovieMaster::FindByViewTypeToResourceId(master::MovieMaster::ViewType::Tutorial1);
  arg->movieLocation = arg->bgmLocation = MovieArgs::AssetLocation::AssetBundle;
  arg->bgmCueName = audio::BgmHelper::kHometownCueName;
  SetArg(arg);
  // Held by the scene's subscriptions, so the back key works again once they are disposed.
  Subscriptions() << BackKeyEvent::DisableUntilDisposed();
  return engine::Finished();
}

rx::Observable<TransitionArg> MovieHometown::ObserveTransition() {
  // The requested scene and its argument are dropped.
  return Scene::ObserveTransition().Select([](auto&) { return TransitionArg{State::Back}; });
}

}  // namespace scene
