// Plays a stage's short story lines over the running battle, one after another. The master data says what triggers
// each group of lines; a group plays at most once each time it is armed.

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

  // Tell the triggers which deck their NPC or monster is.
  void AddNpcId(int16_t id, uint32_t masterId);
  void SetEnemyId(uint32_t stageSequenceId, int16_t id, uint32_t dataId, float startHpRate);

  // Each of these four drops the timed groups whose time has not come.
  void StanbyWaveStart(uint32_t stageSequenceId);
  void StanbyBattleStart(uint32_t stageSequenceId, const std::vector<ControllerPtr>& allies,
                         const std::vector<ControllerPtr>& enemies);
  void StanbyBossEntry(uint32_t stageSequenceId);
  void StanbyBattleEnd(uint32_t stageSequenceId);
  void RequestTrigger(uint32_t stageSequenceId);  // for tutorials

  rx::Observable<bool> ObservePlaying() const { return playing; }   // true at each line's start, false at its end
  rx::Observable<rx::Unit> ObserveEndAdv() const { return ended; }  // no more lines wait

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
