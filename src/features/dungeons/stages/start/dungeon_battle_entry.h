// A stage screen's way into battle: alone, again and again, or through the party's lobby. It belongs to the scene, so
// that it is destroyed before the scene's assets are released. The screen outlives it until the next scene has loaded:
//
//   const std::weak_ptr<DungeonBattleEntry> entry = DungeonBattleEntry::For(scene);
//   if (const auto open = entry.lock()) open->Start();

#pragma once

#include "features/battle/entry/battle_entry_interactor.h"
#include "features/battle/entry/rules/repeat_settings.h"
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

  static std::weak_ptr<DungeonBattleEntry> For(scene::Scene& scene, Kind kind = Kind::Alone);

  // Uses the default entry presenter if none is given.
  explicit DungeonBattleEntry(Kind kind = Kind::Alone, battle::EntryPresenterPtr presenter = {});
  ~DungeonBattleEntry() { subscriptions.Dispose(); }

  void SelectStage(StagePtr value);  // preloads it
  void Start();                      // or begins the run of repeat battles, if one is set up
  void Intrude();                    // joins somebody's battle of the stage, or else starts an open one

  // ---- repeat battles, for at most as many as the tries or items allow
  void OpenRepeatSettings();  // the dialog begins the run
  void SetUpRun();            // the next start begins it; another stage or a party drops it
  bool IsRunSetUp() const { return setUp != nullptr; }
  int32_t BattlesToStart() const;  // 1, or the number of battles of the run that is set up
  // When the screen opens, with its stage selected: enters the next battle of a run, if there is one.
  void ContinueRun();

 private:
  battle::EntryPresenterPtr MakePresenter(Kind kind);
  std::optional<int32_t> RepeatLimit() const;
  engine::Task<> BeginRun(battle::RepeatSettingsPtr run);
  bool CanRepeat(uint32_t stageId) const;
  void Enter();

  StagePtr stage;
  battle::RepeatSettingsPtr setUp;  // the run that the next start begins; null without one
  DungeonBattleFailureDialog failureDialog{[this] { ContinueRun(); }};
  // Only one of these is set, by the kind.
  std::optional<battle::PvESingleBattleEntryInteractor> single;
  std::optional<battle::RaidBattleEntryInteractor> raid;
  rx::SerialDisposable dialog;
};

// Goes to the party's lobby; a leader first makes it the party's stage.
void JumpLobby(uint32_t stageId);

}  // namespace dungeons
