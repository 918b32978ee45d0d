// A stage screen's way into battle: alone, again and again, or through the party's lobby. Give it to the scene, so that
// it is destroyed before the scene's assets are released:
//
//   auto& entry = DungeonBattleEntry::For(scene);

#pragma once

#include <variant>

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/rules/battle_around_setting_model.h"
#include "features/dungeons/stages/rules/dungeon_stage.h"
#include "features/dungeons/stages/start/dungeon_battle_failure_dialog.h"

namespace scene {
class Scene;
}

namespace dungeons {

class DungeonBattleEntry : public engine::TaskOwner {
 public:
  enum class Kind {
    Alone,
    Open,  // others may join while the battle runs
    Raid,  // joins a running raid of the stage, or else opens one
  };

  // Lives as long as the scene.
  static DungeonBattleEntry& For(scene::Scene& scene, Kind kind = Kind::Alone);

  explicit DungeonBattleEntry(Kind kind = Kind::Alone);
  ~DungeonBattleEntry() { subscriptions.Dispose(); }

  void SelectStage(StagePtr value);  // preloads it
  void Start();
  void Intrude();             // joins somebody's battle of the stage, or else starts an open one
  void OpenRepeatSettings();  // for at most the tries that are left
  // When the screen opens, with its stage selected: enters the next battle of a run, if there is one.
  void ContinueRun();

 private:
  engine::Task<> EnterWhenReady();
  engine::Task<> BeginRun(battle::AroundModelPtr settings);

  StagePtr stage;
  DungeonBattleFailureDialog failureDialog{[this] { Run(EnterWhenReady()); }};
  battle::SingleBattleEntryModel model;
  battle::RaidBattleEntryModel raid;
  battle::BattleEntryPresenter presenter;
  std::variant<std::monostate, battle::PvESingleBattleEntryInteractor, battle::RaidBattleEntryInteractor> interactor;
  rx::SerialDisposable dialog;
};

// Goes to the party's lobby; a leader first makes it the party's stage.
void JumpLobby(uint32_t stageId);

}  // namespace dungeons
