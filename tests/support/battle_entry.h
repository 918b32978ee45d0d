// Takes the logged-in sample player into a battle of the local world, without the screens that lead there.

#pragma once

#include "engine/scene/scene_world.h"
#include "engine/task/waits.h"
#include "features/battle/sequence/battle_controller_base.h"
#include "features/battle/sequence/scenes/battle_root_behaviour.h"
#include "realtime/events/raise_event.h"
#include "realtime/service/party_service.h"
#include "realtime/service/realtime_client.h"
#include "support/journey.h"
#include "support/sample_ids.h"

namespace support {

inline engine::Task<std::shared_ptr<scene::BattleSceneArgs>> EnterBattleRoom(int32_t stageId) {
  using realtime::RaiseEvent;
  co_await realtime::PartyService::Prepare(false);
  co_await realtime::PartyService::Create();
  const auto send = [stageId](auto code) { return RaiseEvent::SendAll(code, realtime::Table{{"stage_id", stageId}}); };
  const auto answer = co_await engine::FirstOf(RaiseEvent::SendAsObservable(realtime::EvCode::BattleEnter, send));
  co_return std::make_shared<scene::BattleSceneArgs>(
      scene::BattlePlayer{realtime::RealtimeClient::Current().LocalPlayer().actorNr},
      answer.Cast<realtime::messages::BattleEnterResponse>());
}

// Returns the controller of the battle that is shown; null outside a battle and while it loads.
inline battle::BattleControllerBase* RunningBattle() {
  for (const auto& root : engine::SceneWorld::Current().roots) {
    if (const auto* scene = root->Get<battle::BattleRootBehaviour>()) return scene->Controller();
  }
  return nullptr;
}

// Enters a stage and waits until the battle is built. `edit` may change the scene's argument.
inline void OpenBattle(Journey& journey, int32_t stageId = sample::kBossStage,
                       const std::function<void(scene::BattleSceneArgs&)>& edit = {}) {
  const auto entering = EnterBattleRoom(stageId);
  journey.player.WaitUntil([&] { return entering.IsDone(); }, "the entry");
  if (edit) edit(*entering.Get());
  scene::Transition::Jump("battle", entering.Get());
  journey.player.WaitUntil([] { return RunningBattle() != nullptr; }, "the battle");
}

inline void WaitForWave(Journey& journey, int wave) {
  journey.player.WaitUntil(
      [wave] {
        const auto* const running = RunningBattle();
        return running && running->Parts().field.CurrentWaveNumber() == wave &&
               running->Parts().field.Status() == battle::BattleStatus::Battle;
      },
      "wave " + std::to_string(wave));
}

}  // namespace support
