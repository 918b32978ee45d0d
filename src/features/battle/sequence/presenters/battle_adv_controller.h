// Plays short story lines during a battle, one after another. The master data defines their triggers. A group of lines
// plays at most once after each call of a Stanby function.

#pragma once

#include <deque>
#include <map>

#include "engine/graphics/texture.h"
#include "engine/rx/subject.h"
#include "engine/task/task_owner.h"
#include "features/battle/characters/character_supplier.h"
#include "features/battle/state/rules/stage/battle_adv_data.h"

namespace battle {

class BattleAdvView;
class PlayerStatusView;

class BattleAdvController : private engine::TaskOwner {
 public:
  BattleAdvController(const BattleFieldData& field, BattleAdvView& view, PlayerStatusView& playerStatusView,
                      std::string_view playerName);

  engine::Task<> LoadTextures();

  // Tell the controller which decks the NPCs and monsters of the triggers have.
  void AddNpcId(int16_t id, uint32_t masterId);
  void SetEnemyId(uint32_t stageSequenceId, int16_t id, uint32_t dataId, float startHpRate);

  // Each of these functions removes the timed groups that haven't been triggered yet.
  void StanbyWaveStart(uint32_t stageSequenceId);
  void StanbyBattleStart(uint32_t stageSequenceId, const std::vector<ControllerPtr>& allies,
                         const std::vector<ControllerPtr>& enemies);
  void StanbyBossEntry(uint32_t stageSequenceId);
  void StanbyBattleEnd(uint32_t stageSequenceId);
  void RequestTrigger(uint32_t stageSequenceId);  // for tutorials

  // Emits true at the start of each line, and false at its end.
  rx::Observable<bool> ObservePlaying() const { return playing; }
  rx::Observable<rx::Unit> ObserveEndAdv() const { return ended; }  // emits when no lines are left

 private:
  using Trigger = BattleAdvData::ExecutionType;

  std::vector<const BattleAdvData*> GroupsOf(uint32_t stageSequenceId, Trigger trigger) const;
  void EnqueueAll(uint32_t stageSequenceId, Trigger trigger);
  void Enqueue(const std::vector<BattleAdvDialogueData>& lines);
  engine::Task<> EnqueueWhen(std::function<bool()> isDue, std::vector<BattleAdvDialogueData> lines);
  void WatchTarget(const BattleAdvData& group, BattleCharacterController& target);
  engine::Task<> PlayQueue();

  const BattleFieldData& field;
  BattleAdvView& view;
  PlayerStatusView& playerStatusView;
  std::vector<BattleAdvData> stageAdvData;
  std::map<uint32_t, engine::TexturePtr> pictures;
  std::deque<BattleAdvDialogueData> waitAdvData;
  bool isPlaying = false;
  rx::Subject<bool> playing;
  rx::Subject<rx::Unit> ended;
  rx::CompositeDisposable timedGroups;
};

}  // namespace battle
