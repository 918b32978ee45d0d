#include "features/common/unlocks/rules/lock_by_area.h"

#include <algorithm>

#include "app/stored_data/stored_context.h"
#include "app/text/localized_format_string.h"
#include "engine/errors.h"
#include "engine/text/format.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "master/queries/contents.h"
#include "master/queries/owned.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"

namespace common {

ReadOnlyLockByArea::ReadOnlyLockByArea(const app::StoredContext& stored, const pmaster::Area& area,
                                       std::vector<StageLockPtr> stages, bool ignoreStage)
    : stored(stored), area(area), children(std::move(stages)), ignoreStage(ignoreStage) {
  if (ignoreStage) return;
  for (const auto& child : children) {
    subscriptions << child->ObserveUnlocked().Subscribe([this](auto) {
      if (IsUnlocked()) onUnlocked.OnNext({});
    });
  }
}

uint32_t ReadOnlyLockByArea::AreaId() const { return area.id(); }

StageLockPtr ReadOnlyLockByArea::FindChildByStageId(uint32_t stageId) const {
  const auto found = std::ranges::find(children, stageId, &ReadOnlyLockByStage::StageId);
  return found == children.end() ? nullptr : *found;
}

StageLockPtr ReadOnlyLockByArea::GetLockByStage(uint32_t stageId) const {
  if (auto child = FindChildByStageId(stageId)) return child;
  throw engine::InvalidOperation(engine::Format("Area {0} has no lock for stage {1}.", area.id(), stageId));
}

bool ReadOnlyLockByArea::IsUnlocked() const {
  return UnlockPrefsUtil::HasAreaUnlock(area.id()) || CheckLockCondition() == CheckResult::Success;
}

std::string ReadOnlyLockByArea::GetConditionText() const {
  std::string text;
  if (CheckLockCondition() == CheckResult::NotClearStageFailure) {
    text = ClearStageConditionText(area.unlock_story_stage_id());
  }
  if (ignoreStage || children.empty()) return text;

  const auto& first = *std::ranges::min_element(children, {}, &ReadOnlyLockByStage::StageId);
  if (first->IsUnlocked()) return text;
  return text + (text.empty() ? "" : "\n") + first->GetConditionText();
}

ReadOnlyLockByArea::CheckResult ReadOnlyLockByArea::CheckLockCondition() const {
  if (master::LastClearedStoryStageId(stored) < area.unlock_story_stage_id()) return CheckResult::NotClearStageFailure;
  if (!ignoreStage && std::ranges::none_of(children, &ILock::IsUnlocked)) return CheckResult::LockAllStageFailure;
  Remember();
  onUnlocked.OnNext({});
  return CheckResult::Success;
}

std::shared_ptr<LockByArea> LockByArea::WithStages(const app::StoredContext& stored, const pmaster::Contents& contents,
                                                   const pmaster::Area& area) {
  std::vector<StageLockPtr> stages;
  for (const auto* const stage : master::FindStageList(area)) {
    stages.push_back(std::make_shared<LockByStage>(stored, contents, *stage));
  }
  return std::make_shared<LockByArea>(stored, area, std::move(stages));
}

void LockByArea::Remember() const { UnlockPrefsUtil::SetAreaUnlock(AreaId()); }

}  // namespace common
