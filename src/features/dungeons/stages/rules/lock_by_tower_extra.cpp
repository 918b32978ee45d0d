#include "features/dungeons/stages/rules/lock_by_tower_extra.h"

#include "app/text/localized_format_string.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/queries/contents.h"
#include "master/queries/owned.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/dungeon.pb.h"

namespace dungeons {

LockByTowerExtra::LockByTowerExtra(const app::StoredContext& stored, const pmaster::Area& area,
                                   std::vector<common::StageLockPtr> children)
    : ReadOnlyLockByArea(stored, area, std::move(children), /*ignoreStage=*/true) {
  if (const auto terms = master::MasterCache::GetContentsAncientTowerExByContentsId(area.contents_id())) {
    unlockStageId = terms->unlock_stage_id();
    if (const uint32_t id = terms->contents_ranking_id()) timeAttack = master::Find<pmaster::ContentsRanking>(id);
  }
  for (const auto& stage : Children()) {
    stageWatches << stage->ObserveUnlocked().Subscribe([this](auto) {
      if (IsUnlocked()) unlocked.OnNext({});
    });
  }
}

bool LockByTowerExtra::IsUnlocked() const {
  if (common::UnlockPrefsUtil::HasAreaUnlock(AreaId())) return true;
  if (!HasClimbedEnough() || !IsRunning() || std::ranges::none_of(Children(), &common::ILock::IsUnlocked)) return false;
  unlocked.OnNext({});
  return true;
}

std::string LockByTowerExtra::GetConditionText() const {
  if (!HasClimbedEnough()) return common::ClearStageConditionText(unlockStageId);
  return IsRunning() ? "" : app::Term("Dungeon/NotPlayableTime").ToString();
}

bool LockByTowerExtra::IsRunning() const { return !timeAttack || master::IsInPeriod(*timeAttack); }

bool LockByTowerExtra::HasClimbedEnough() const {
  const auto running = master::ContentsMaster::FindInPeriodByType(uint32_t(DungeonType::TowerExtra));
  return (running ? master::LastClearedStageId(stored, running->id()) : 0) >= unlockStageId;
}

}  // namespace dungeons
