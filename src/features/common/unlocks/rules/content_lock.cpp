#include "features/common/unlocks/rules/content_lock.h"

#include "app/stored_data/player_queries.h"
#include "engine/errors.h"
#include "features/common/unlocks/rules/dungeon_names.h"
#include "master/look_up.h"
#include "master/queries/owned.h"
#include "pmaster/condition.pb.h"
#include "pmaster/contents.pb.h"
#include "proto/enum_battle.pb.h"
#include "scene/links/link_arguments.h"
#include "schema/each_row.h"

namespace common {
namespace {

// Whether the player has yet to clear the row's stage or a later one. An unknown stage locks nothing, since every menu
// asks.
bool IsLockedByStage(const pmaster::FunctionalUnlock& row) {
  if (row.stage_id() == 0) return false;
  try {
    return !master::IsStageCleared(app::StoredContext::Instance(), row.stage_id());
  } catch (const engine::ArgumentError&) {
    schema::LogLeftOut(&row);
    return false;
  }
}

}  // namespace

bool ContentLock::IsLock(ContentType::Enum type) {
  const auto row = master::Find<pmaster::FunctionalUnlock>(type);
  if (!row) return false;
  return app::MaxJobLv(app::StoredContext::Instance()) < row->job_lv() || IsLockedByStage(*row);
}

bool ContentLock::IsLinkLocked(const std::string& text) {
  const auto link = scene::Link::Read(text);
  return link && IsLock(scene::GetLockContentType(link->name, scene::CreateArgs(*link)));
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
