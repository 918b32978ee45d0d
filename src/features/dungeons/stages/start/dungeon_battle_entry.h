// A stage screen's way into battle: alone, again and again, or through the party's lobby. Give it to the scene, so that
// it is destroyed before the scene's assets are released:
//
//   const auto entry = DungeonBattleEntry::For(scene);

#pragma once

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "features/dungeons/stages/start/dungeon_battle_failure_dialog.h"

namespace scene {
class Scene;
}

namespace dungeons {

class DungeonBattleEntry : public engine::TaskOwner {
 public:
  // Lives as long as the scene.
  static DungeonBattleEntry& For(scene::Scene& scene);

  DungeonBattleEntry();
  ~DungeonBattleEntry() { subscriptions.Dispose(); }

  void SelectStage(StagePtr value);  // preloads it
  void Start();
  void OpenRepeatSettings();  // for at most the tries that are left
  // When the screen opens, with its stage selected: enters the next battle of a run, if there is one.
  void ContinueRun();

 private:
  engine::Task<> EnterWhenReady();

  StagePtr stage;
  DungeonBattleFailureDialog failureDialog{[this] { Run(EnterWhenReady()); }};
  battle::SingleBattleEntryModel model;
  battle::BattleEntryPresenter presenter;
  battle::PvESingleBattleEntryInteractor interactor{model, presenter};
  rx::SerialDisposable dialog;
};

// Alone, enters a battle that others may join. Otherwise goes to the lobby; a leader first makes it the party's stage.
void JumpLobby(uint32_t stageId, bool isSolo);

}  // namespace dungeons
