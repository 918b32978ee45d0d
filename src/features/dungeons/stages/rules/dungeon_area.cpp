/*
 * Joins an area's master row with its stages and the rules for when it is open. AreaAccess gathers
 * the lock, weekdays, hours and event once, and ConditionsOf hands the same set to each stage's
 * start check, so area and stages agree. DungeonArea then answers lookups over its stages, and
 * DungeonAreaList orders finished areas for display.
 */
#include "features/dungeons/stages/rules/dungeon_area.h"

#include "features/dungeons/stages/rules/dungeon_prefs.h"
#include "master/master_util.h"
#include "master/queries/contents.h"
#include "pmaster/area.pb.h"
#include "pmaster/stage.pb.h"
#include "schema/enumeration.h"

namespace dungeons {

namespace {

// Id 0 means the row has no such text, so it gives an empty string without a lookup.
std::string OptionalText(uint32_t textId) { return textId == 0 ? "" : master::MasterUtil::GetText(textId); }

}  // namespace

AreaAccess::AreaAccess(const pmaster::Area& area, AreaLockPtr lock)
    : AreaAccess(area, std::move(lock), DungeonLimitWeekday(area.weekday())) {}

// Lets the caller replace the weekdays of the row; the timer is built from the same replacement,
// so the two can't disagree.
AreaAccess::AreaAccess(const pmaster::Area& area, AreaLockPtr lock, const DungeonLimitWeekday& limitWeekday)
    : lock(std::move(lock)),
      limitWeekday(limitWeekday),
      timer(master::FindAllPlayableTime(area), limitWeekday),
      event(area) {}

// Without an area lock the stage lock is null as well; DungeonStage puts an EmptyLock in place of
// a null one.
StartConditions AreaAccess::ConditionsOf(const pmaster::Stage& stage, ChallengeRightsPtr rights) const {
  return {.rights = std::move(rights),
          .areaLock = lock,
          .stageLock = lock ? lock->FindChildByStageId(stage.id()) : nullptr,
          .partyType = schema::Known<PlayableStageType>(stage.party_type()),
          .playableTimer = timer,
          .limitWeekday = limitWeekday,
          .eventArea = event};
}

// Keeps a reference to the row, which must therefore outlive the area.
DungeonArea::DungeonArea(const pmaster::Area& row, std::vector<StagePtr> stages, AreaAccess access)
    : row(row), stages(std::move(stages)), access(std::move(access)) {}

uint32_t DungeonArea::Id() const { return row.id(); }
const std::string& DungeonArea::Name() const { return master::MasterUtil::GetText(row.text_name()); }
std::string DungeonArea::DescriptionSummary() const { return OptionalText(row.text_description1()); }
std::string DungeonArea::Description() const { return OptionalText(row.text_description2()); }
assets::AssetPath DungeonArea::SmallImageAssetPath() const { return PicturePath(row.resource_id_2()); }
assets::AssetPath DungeonArea::LargeImageAssetPath() const { return PicturePath(row.resource_id_1()); }

DungeonPlayableTimeList DungeonArea::PlayableTimeList() const {
  return MakePlayableTimeList(master::FindAllPlayableTime(row));
}

StagePtr DungeonArea::FindStage(uint32_t stageId) const {
  const auto found = std::ranges::find(stages, stageId, &DungeonStage::Id);
  return found == stages.end() ? nullptr : *found;
}

StagePtr DungeonArea::GetDefaultViewStage() const {
  // The saved stage wins even if it is locked now. An id of 0, or one that is no longer among the
  // stages, falls through to the search below.
  if (const auto saved = FindStage(DungeonSelectedStagePrefsUtil::GetSelectedStageId(Id()))) return saved;
  StagePtr hardest;
  for (const auto& stage : stages) {
    // The strict comparison keeps the earlier of two equally hard stages: open stages of
    // difficulty 1, 3 and 3 give the second one.
    if (stage->Lock()->AreConditionsMet() && (!hardest || stage->DifficultType() > hardest->DifficultType()))
      hardest = stage;
  }
  // With stages but none open, the first is shown; without stages, the null in hardest is
  // returned.
  return hardest || stages.empty() ? hardest : stages.front();
}

AreaPtr FindArea(std::span<const AreaPtr> areas, uint32_t areaId) {
  const auto found = std::ranges::find(areas, areaId, &DungeonArea::Id);
  return found == areas.end() ? nullptr : *found;
}

assets::AssetPath PicturePath(uint32_t resourceId) {
  return resourceId == 0 ? assets::AssetPath() : assets::AssetPath(std::to_string(resourceId));
}

DungeonAreaList::DungeonAreaList(std::vector<AreaPtr> areas) : details(std::move(areas)) {
  // Stable, so master order survives within both groups: A, B, C, D with B and D in an event
  // become B, D, A, C.
  std::ranges::stable_partition(details, [](const AreaPtr& area) { return area->Event().IsInEventArea(); });
}

}  // namespace dungeons
