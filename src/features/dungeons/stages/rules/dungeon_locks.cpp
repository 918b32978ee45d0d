/*
 * Builds the tree of locks from the bottom up: stage locks go into an area lock, and area locks
 * into the contents lock. Each level takes over its children when it is created, so they must be
 * complete first.
 */
#include "features/dungeons/stages/rules/dungeon_locks.h"

#include "app/stored_data/stored_context.h"
#include "features/dungeons/stages/rules/dungeon_type.h"
#include "features/dungeons/stages/rules/lock_by_tower_extra.h"
#include "master/queries/contents.h"

namespace dungeons {

AreaLockPtr MakeAreaLock(const pmaster::Contents& contents, const pmaster::Area& area) {
  const auto& stored = app::StoredContext::Instance();
  std::vector<common::StageLockPtr> stages;
  for (const auto* stage : master::FindStageList(area))
    stages.push_back(std::make_shared<common::ReadOnlyLockByStage>(stored, contents, *stage));

  const auto type = TypeOf(contents);
  // These two tower types get a lock class of their own, made from the same arguments and returned
  // through the same pointer type, so callers needn't tell them apart.
  if (type == DungeonType::TowerExtraAnother || type == DungeonType::TowerExtraTimeAttack)
    return std::make_shared<LockByTowerExtra>(stored, area, std::move(stages));
  return std::make_shared<common::LockByArea>(stored, area, std::move(stages));
}

// Covers exactly the areas passed in, in their order; the caller decides whether those out of
// period belong.
std::shared_ptr<common::LockByContents> MakeContentsLock(const pmaster::Contents& contents,
                                                         master::Rows<pmaster::Area> areas) {
  std::vector<AreaLockPtr> locks;
  for (const auto* area : areas) locks.push_back(MakeAreaLock(contents, *area));
  return std::make_shared<common::LockByContents>(contents, std::move(locks));
}

// Limits the tree to areas in period, whereas DungeonBaseFinder passes its own wider list.
std::shared_ptr<common::LockByContents> MakeContentsLock(const pmaster::Contents& contents) {
  return MakeContentsLock(contents, master::FindAllInPeriodArea(contents));
}

}  // namespace dungeons
