#include "features/common/unlocks/rules/content_lock.h"

#include "app/stored_data/contents_queries.h"
#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "master/look_up.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/condition.pb.h"
#include "pmaster/contents.pb.h"
#include "pmaster/stage.pb.h"
#include "proto/enum_battle.pb.h"
#include "puser/contents.pb.h"

namespace common {
namespace {

// Also by a later stage of its content. Never when the master data lacks it.
bool IsCleared(uint32_t stageId) {
  const auto stage = master::Find<pmaster::Stage>(stageId);
  const auto area = stage ? master::FindArea(*stage) : nullptr;
  const auto progress = area ? app::FindContents(app::StoredContext::Instance(), area->contents_id()) : nullptr;
  return progress && progress->stage_id() >= stageId;
}

}  // namespace

bool ContentLock::IsLock(ContentType::Enum type) {
  const auto row = master::Find<pmaster::FunctionalUnlock>(type);
  if (!row) return false;
  if (app::MaxJobLv(app::StoredContext::Instance()) < row->job_lv()) return true;
  return row->stage_id() != 0 && !IsCleared(row->stage_id());
}

app::LocalizedFormatString ContentLock::GetUnlockConditionText(ContentType::Enum type) {
  const auto row = master::Find<pmaster::FunctionalUnlock>(type);
  if (!row) throw engine::Error("Pmaster.FunctionalUnlock null");
  return GetUnlockConditionText(*row);
}

app::LocalizedFormatString ContentLock::GetUnlockConditionText(const pmaster::FunctionalUnlock& row) {
  if (row.job_lv() == 0 && row.stage_id() == 0) return {};
  if (row.stage_id() == 0) return app::Term("Lock/MenuUnlockCondition1", row.job_lv());

  const std::string stage = GetContentCondition(DungeonNames(row.stage_id(), /*isForceGetContent=*/true));
  if (row.job_lv() == 0) return app::Term("Lock/MenuUnlockCondition2", stage);
  return app::Term("Lock/MenuUnlockCondition3", row.job_lv(), stage);
}

std::string ContentLock::GetContentCondition(const DungeonNames& names) {
  const bool isStory = names.contents && names.contents->type() == proto::ContentsType::Story;
  const std::string place =
      isStory ? app::Term("StoryMode/ChapterEpisode", names.chapterNo, names.storyNo).ToString() : names.areaName;
  return engine::Format("{0} {1} {2}", names.contentsName, place, names.stageName);
}

}  // namespace common
