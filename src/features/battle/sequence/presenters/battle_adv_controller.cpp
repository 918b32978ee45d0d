#include "features/battle/sequence/presenters/battle_adv_controller.h"

#include "assets/cache/cache_context.h"
#include "assets/loading/async_loading_request.h"
#include "engine/task/contained.h"
#include "engine/task/waits.h"
#include "features/battle/characters/battle_character_controller.h"
#include "features/battle/hud/notices/battle_adv_view.h"
#include "features/battle/hud/status/player_status_view.h"
#include "features/battle/state/rules/battle_field_data.h"
#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "master/queries/stages.h"
#include "pmaster/stage.pb.h"
#include "pmaster/system.pb.h"

namespace battle {

BattleAdvController::BattleAdvController(const BattleFieldData& field, BattleAdvView& view,
                                         PlayerStatusView& playerStatusView, std::string_view playerName)
    : field(field), view(view), playerStatusView(playerStatusView) {
  if (dungeons::DungeonAdvSkipUtil::IsHeroAdvSkip(field.Stage().areaId)) return;  // the player skips the story
  for (const auto* sequence : field.Stage().sequences) {
    for (const auto* group : master::PopupScenarioGroupMaster::FindAllStageSequenceId(sequence->id()))
      stageAdvData.emplace_back(*group, playerName);
  }
}

engine::Task<> BattleAdvController::LoadTextures() {
  for (const BattleAdvData& group : stageAdvData) {
    for (const BattleAdvDialogueData& line : group.battleAdvDialogueDatas) pictures[line.pictureId] = nullptr;
  }
  for (auto& [id, picture] : pictures) {
    if (id == 0) continue;
    const auto request = assets::GetAdvIconRequest(id);
    co_await *request;
    picture = request->GetData<engine::Texture>();
  }
}

// ---- Targets

void BattleAdvController::AddNpcId(int16_t id, uint32_t masterId) {
  for (BattleAdvData& group : stageAdvData) {
    if (group.execitetype == Trigger::TargetNpcHP && group.masterId == masterId) group.targetId = id;
  }
}

void BattleAdvController::SetEnemyId(uint32_t stageSequenceId, int16_t id, uint32_t dataId, float startHpRate) {
  const auto isAboutIt = [&](const BattleAdvData& group) {
    return group.stageSequenceId == stageSequenceId && group.masterId == dataId &&
           group.execitetype >= Trigger::TargetEnemyHP && group.execitetype <= Trigger::TargetEnemySkill;
  };
  // Removes groups whose HP rate the enemy has already passed when it enters.
  std::erase_if(stageAdvData, [&](const BattleAdvData& group) {
    return isAboutIt(group) && group.execitetype == Trigger::TargetEnemyHP && group.hpRate > startHpRate;
  });
  for (BattleAdvData& group : stageAdvData) {
    if (isAboutIt(group)) group.targetId = id;
  }
}

void BattleAdvController::WatchTarget(const BattleAdvData& group, BattleCharacterController& target) {
  const auto isItsSkill = [id = static_cast<int>(group.activeSkillId)](int skillId) { return skillId == id; };
  rx::Observable<rx::Unit> trigger;
  if (group.execitetype == Trigger::TargetEnemySkillCast) {
    trigger = target.ObserveSkillCastStart()
                  .Where([isItsSkill](const CastSkill& cast) { return isItsSkill(cast.data->id); })
                  .AsUnit();
  } else if (group.execitetype == Trigger::TargetEnemySkill) {
    trigger = target.ObserveSkillSuccess().Where(isItsSkill).AsUnit();
  } else {
    const LifeHp& hp = target.Data().hp;
    trigger = hp.ObserveCurrentChanged()
                  .Where([&hp, rate = group.hpRate](auto) { return hp.DisplayRatio() <= rate; })
                  .AsUnit();
  }
  target.GetModelDisposer() << trigger.Take(1).Subscribe(
      [this, lines = group.battleAdvDialogueDatas](auto) { Enqueue(lines); });
}

// ---- Arming

void BattleAdvController::StanbyWaveStart(uint32_t stageSequenceId) {
  timedGroups.Clear();
  for (const auto* group : GroupsOf(stageSequenceId, Trigger::WaveStart)) {
    const auto isDue = [this, time = group->executionWaitTime] { return field.moveTime >= time; };
    timedGroups << EnqueueWhen(isDue, group->battleAdvDialogueDatas).Owned();
  }
}

void BattleAdvController::StanbyBattleStart(uint32_t stageSequenceId, const std::vector<ControllerPtr>& allies,
                                            const std::vector<ControllerPtr>& enemies) {
  timedGroups.Clear();
  for (const auto* group : GroupsOf(stageSequenceId, Trigger::BattleStart)) {
    // Checks the status, because the battle time is only reset when the wave starts.
    const auto isDue = [this, time = group->executionWaitTime] {
      return field.Status() == BattleStatus::Battle && field.battleTime > time;
    };
    timedGroups << EnqueueWhen(isDue, group->battleAdvDialogueDatas).Owned();
  }

  using enum BattleAdvData::ExecutionType;
  for (const Trigger trigger : {TargetEnemyHP, TargetEnemySkillCast, TargetEnemySkill, TargetNpcHP}) {
    for (const auto* group : GroupsOf(stageSequenceId, trigger)) {
      const auto& side = trigger == TargetNpcHP ? allies : enemies;
      const auto target = std::ranges::find(side, group->targetId, &BattleCharacterController::GetId);
      if (target != side.end()) WatchTarget(*group, **target);
    }
  }
}

void BattleAdvController::StanbyBossEntry(uint32_t stageSequenceId) {
  timedGroups.Clear();
  EnqueueAll(stageSequenceId, Trigger::BossEntry);
}

void BattleAdvController::StanbyBattleEnd(uint32_t stageSequenceId) {
  timedGroups.Clear();
  EnqueueAll(stageSequenceId, Trigger::BattleEnd);
}

void BattleAdvController::RequestTrigger(uint32_t stageSequenceId) {
  EnqueueAll(stageSequenceId, Trigger::TriggerRequest);
}

std::vector<const BattleAdvData*> BattleAdvController::GroupsOf(uint32_t stageSequenceId, Trigger trigger) const {
  std::vector<const BattleAdvData*> groups;
  for (const BattleAdvData& group : stageAdvData) {
    if (group.stageSequenceId == stageSequenceId && group.execitetype == trigger) groups.push_back(&group);
  }
  return groups;
}

// ---- Playing

void BattleAdvController::EnqueueAll(uint32_t stageSequenceId, Trigger trigger) {
  for (const auto* group : GroupsOf(stageSequenceId, trigger)) Enqueue(group->battleAdvDialogueDatas);
}

engine::Task<> BattleAdvController::EnqueueWhen(std::function<bool()> isDue, std::vector<BattleAdvDialogueData> lines) {
  co_await engine::Until(std::move(isDue));
  Enqueue(lines);
}

void BattleAdvController::Enqueue(const std::vector<BattleAdvDialogueData>& lines) {
  waitAdvData.insert(waitAdvData.end(), lines.begin(), lines.end());
  if (!isPlaying && !waitAdvData.empty()) Run(PlayQueue());
}

engine::Task<> BattleAdvController::PlayQueue() {
  isPlaying = true;
  playerStatusView.SetPassiveSkillNotificationThinner(true);
  for (; !waitAdvData.empty(); waitAdvData.pop_front()) {
    playing.OnNext(true);
    co_await engine::Contained(
        [this] { return view.Play(waitAdvData.front(), pictures[waitAdvData.front().pictureId]); });
    playing.OnNext(false);
  }
  playerStatusView.SetPassiveSkillNotificationThinner(false);
  isPlaying = false;
  ended.OnNext({});
}

}  // namespace battle
