#include "features/common/unlocks/rules/unlock_providers.h"

#include <algorithm>

#include "app/stored_data/contents_queries.h"
#include "features/common/unlocks/rules/lock_by_contents.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "master/look_up.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "puser/contents.pb.h"

namespace common {

StageUnlockProvider::StageUnlockProvider(uint32_t stageId) : stageId(stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  if (!stage) throw engine::ArgumentError(engine::Format("Stage not found. stage id:{0}", stageId), "stageId");
  const auto area = master::Find<pmaster::Area>(stage->area_id());
  if (!area) {
    throw engine::ArgumentError(engine::Format("Area not found. area id:{0} stage id:{1}", stage->area_id(), stageId),
                                "stageId");
  }
  contentsId = area->contents_id();
}

bool StageUnlockProvider::CheckUnlockable() const {
  const auto progress = app::FindContents(app::StoredContext::Instance(), contentsId);
  return progress && progress->stage_id() >= stageId;
}

bool DungeonUnlockProvider::CheckUnlockable() const {
  if (UnlockPrefsUtil::IsContentsUnlockable(contentId)) return true;
  const auto contents = master::Find<pmaster::Contents>(contentId);
  if (!contents) return false;

  const auto lock = LockByContents::WithAreas(stored, *contents);
  return lock->CheckUnlockable() || std::ranges::any_of(lock->Children(), &ILock::IsUnlocked);
}

}  // namespace common
