/*
 * Decides which floor a tower's result may offer next, and whether it may offer the same one
 * again. NextTowerStage first checks the tries that the kind of tower requires, then finds the
 * floor above. The ordinary tower is searched by floor number, the extra towers by their position
 * in a list. A missing try, floor or stage gives an empty EntryStage.
 */
#include "features/battle/results/rules/tower_stages.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "features/battle/results/rules/battle_result_model.h"
#include "features/dungeons/stages/rules/start/dungeon_challenge_rights.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/missions.h"
#include "pmaster/all.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/stored_data.pb.h"

namespace battle {
namespace {

using pmaster::AncientTowerConfig;

// The result holds a pointer to the stage, not a copy, and null for an unknown id.
EntryStage EntryStageOf(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  return {stage ? &*stage : nullptr};
}

EntryStage NextStageTower(uint32_t stageId) {
  const auto floor = master::FirstWith<&AncientTowerConfig::stage_id>(stageId);
  if (!floor) return {};
  // Floor numbers must have no gaps: after floor 10 only number 11 is accepted. The top floor
  // finds nothing and ends the climb.
  const auto above = master::FirstWith<&AncientTowerConfig::floor_no>(floor->floor_no() + 1);
  return above ? EntryStageOf(above->stage_id()) : EntryStage{};
}

EntryStage NextStageTowerEx(uint32_t contentsId, uint32_t stageId) {
  const auto floors = master::MasterCache::GetAncientTowerExConfigByContentsId(contentsId);
  const auto floor = std::ranges::find(floors, stageId, &pmaster::AncientTowerExConfig::stage_id);
  // The next floor is the next element, whatever its number, so the list's order matters. With the
  // stages 101, 102 and 103, stage 102 leads to 103, and 103 leads nowhere. The first test must
  // come first, because `floor + 1` is invalid at the end.
  if (floor == floors.end() || floor + 1 == floors.end()) return {};
  return EntryStageOf(floor[1]->stage_id());
}

// Returns whether a try is left, free or bought.
bool HasTry(uint32_t contentsId) {
  // The row is used without a check. This relies on the model, which sets a tower type only after
  // it has found the contents and stored their id.
  const auto contents = master::Find<pmaster::Contents>(contentsId);
  return dungeons::DungeonChallengeRights(app::StoredContext::Instance(), *contents).CurrentCount() > 0;
}

// Returns whether a free try is left, according to the counter in `delta`. Without a counter, returns false.
bool HasFreeChallenge(uint32_t contentsId, const proto::StoredData& delta) {
  const auto contents = master::Find<pmaster::Contents>(contentsId);
  const auto vip = master::VipMaster::FindByCurrentRank(app::StoredContext::Instance());
  // With 3 free tries and 2 more from the VIP rank, 5 are allowed: a counter of 4 leaves one, a
  // counter of 5 none. The sum is 64 bits wide so that it can't wrap.
  const int64_t allowed = int64_t(contents->free_count()) + (vip ? vip->ancient_tower_limit() : 0);
  for (const auto& [id, used] : delta.contents_condition().add()) {
    // The counter must match the contents and their challenge unit, and have target id 0. Counters
    // for other targets are passed over, and the first match decides.
    if (used.contents_id() == contentsId && used.target_type() == contents->challenge_unit() && used.target_id() == 0)
      return used.free_count() < allowed;
  }
  return false;
}

}  // namespace

EntryStage NextTowerStage(const BattleResultModel& model) {
  const uint32_t stageId = model.clear.stage_id();
  switch (model.battleType) {
    case proto::ContentsType::Tower:
      // A bought try is enough here, unlike in the two extra towers below.
      return HasTry(model.contentsId) ? NextStageTower(stageId) : EntryStage{};
    case proto::ContentsType::TowerEx:
    case proto::ContentsType::TowerExAnother:
      if (!HasFreeChallenge(model.contentsId, model.clear.stored_data())) return {};
      return NextStageTowerEx(model.contentsId, stageId);
    case proto::ContentsType::TowerExTimeAttack:
      // A time attack needs no try, so neither this nor RetryTowerStage looks at a counter.
      return NextStageTowerEx(model.contentsId, stageId);
    default:
      return {};
  }
}

EntryStage RetryTowerStage(const BattleResultModel& model) {
  if (model.battleType != proto::ContentsType::TowerExTimeAttack) return {};
  return EntryStageOf(model.clear.stage_id());
}

}  // namespace battle
