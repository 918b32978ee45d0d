#include "features/common/unlocks/rules/lock_by_stage.h"

#include "app/stored_data/player_queries.h"
#include "app/text/localized_format_string.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "features/common/unlocks/rules/unlock_prefs_util.h"
#include "master/enumeration_texts.h"
#include "master/look_up.h"
#include "master/queries/contents.h"
#include "master/queries/owned.h"
#include "master/queries/stages.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"

namespace common {

ReadOnlyLockByStage::ReadOnlyLockByStage(const app::StoredContext& stored, const pmaster::Contents& contents,
                                         const pmaster::Stage& stage)
    : stored(stored), contents(contents), stage(stage) {}

uint32_t ReadOnlyLockByStage::StageId() const { return stage.id(); }

bool ReadOnlyLockByStage::IsUnlocked() const {
  return UnlockPrefsUtil::HasStageUnlock(stage.id()) || CheckLockCondition() == CheckResult::Success;
}

std::string ReadOnlyLockByStage::GetConditionText() const {
  const CheckResult result = CheckLockCondition();
  if (result == CheckResult::NotClearStageFailure) return ClearStageConditionText(stage.previous_stage_id());
  if (result == CheckResult::MinJobLvFailure) return app::Term("Lock/ConditionJobLv", stage.min_job_lv());
  return {};
}

ReadOnlyLockByStage::CheckResult ReadOnlyLockByStage::CheckLockCondition() const {
  if (master::LastClearedStageId(stored, contents.id()) < stage.previous_stage_id())
    return CheckResult::NotClearStageFailure;
  if (app::MaxJobLv(stored) < stage.min_job_lv()) return CheckResult::MinJobLvFailure;
  DoUnlock();
  return CheckResult::Success;
}

void LockByStage::DoUnlock() const {
  UnlockPrefsUtil::SetStageUnlock(StageId());
  onUnlocked.OnNext({});
}

std::string ClearStageConditionText(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  const auto contents = stage ? master::FindContents(*stage) : nullptr;
  if (!contents) {
    engine::LogError(engine::Format("A lock names stage {0}, which is missing or belongs to no content.", stageId));
    return {};
  }
  std::string place = master::Name(*contents);
  if (master::IsStoryContent(*stage)) place += " " + master::ChapterName(*stage);
  std::string name = master::Name(*stage);
  // The stages of an area may have the same name, and their buttons show only the difficulty.
  if (stage->difficulty() != 0) name += ", " + master::Localize(master::GetDifficulty(*stage));
  return app::Term("Lock/ConditionPreviousStage", place, name);
}

}  // namespace common
