/*
 * Answers queries on contents, areas, costs and opening hours. Most select rows by a key column;
 * those that depend on time then filter them with IsOpen. The free functions at the end take an id
 * or group id from a given row and pass it on, mostly to the structs above them, so both ways
 * follow the same rules.
 */
#include "master/queries/contents.h"

#include "master/look_up.h"
#include "master/master_cache.h"
#include "master/master_util.h"
#include "master/queries/stages.h"
#include "pmaster/area.pb.h"
#include "pmaster/contents.pb.h"

namespace master {

using namespace pmaster;
using app::AppDateTime;

namespace {

// Captures the time by value, as the lambda outlives this call. All rows of one query are thus
// judged at the same instant. The row type is generic because contents and areas share the test.
auto IsOpen(engine::DateTime now) {
  return [now](const auto& row) { return IsInPeriod(row, now); };
}

}  // namespace

List<Contents> ContentsMaster::FindAllInPeriod() {
  return Where(MasterRepository::Get<Contents>(), IsOpen(AppDateTime::Now()));
}
RowPtr<Contents> ContentsMaster::FindInPeriodByType(uint32_t type) {
  return First(AllWith<&Contents::type>(type), IsOpen(AppDateTime::Now()));
}
List<Contents> ContentsMaster::FindAllByType(uint32_t type) {
  return Where(AllWith<&Contents::type>(type), IsOpen(AppDateTime::Now()));
}

Rows<ContentsCost> ContentsCostMaster::FindAllByGroupId(uint32_t groupId) {
  return AllWith<&ContentsCost::group_id>(groupId);
}
// The count must equal `num` exactly; a count without its own row does not fall back to a lower
// one.
RowPtr<ContentsCost> ContentsCostMaster::FindByGroupIdByChallengeCount(uint32_t groupId, uint32_t challengeCount) {
  return FirstWith<&ContentsCost::group_id, &ContentsCost::num>(groupId, challengeCount);
}

Rows<ContentsResource> ContentsResourceMaster::FindAll() { return MasterRepository::Get<ContentsResource>(); }
Rows<ContentsResource> ContentsResourceMaster::FindAllById(uint32_t id) { return AllWith<&ContentsResource::id>(id); }

// For group 0 the empty result means no limit on the hours, not that it is closed.
Rows<PlayableTime> PlayableTimeMaster::FindAllByGroupId(uint32_t groupId) {
  if (groupId == 0) return {};  // open all day
  return AllWith<&PlayableTime::group_id>(groupId);
}

Rows<Area> AreaMaster::FindAllByContentsId(uint32_t contentsId) { return MasterCache::GetAreaByContentsId(contentsId); }
List<Area> AreaMaster::FindAllInPeriodByContentsId(uint32_t contentsId) {
  return Where(FindAllByContentsId(contentsId), IsOpen(AppDateTime::Now()));
}
RowPtr<Area> AreaMaster::FindInPeriodByContentsId(uint32_t contentsId) {
  return First(FindAllByContentsId(contentsId), IsOpen(AppDateTime::Now()));
}

// The reference points into the master data, so copy the text to keep it beyond the life of those
// tables.
const std::string& Name(const Contents& contents) { return MasterUtil::GetText(contents.text_name()); }
Rows<Area> FindAllArea(const Contents& contents) { return AreaMaster::FindAllByContentsId(contents.id()); }
List<Area> FindAllInPeriodArea(const Contents& contents) {
  return AreaMaster::FindAllInPeriodByContentsId(contents.id());
}
RowPtr<Area> FindArea(const Contents& contents) { return AreaMaster::FindInPeriodByContentsId(contents.id()); }
Rows<ContentsCost> FindAllContentsCost(const Contents& contents) {
  return ContentsCostMaster::FindAllByGroupId(contents.cost_group_id());
}
// Special costs are in the same table as the normal ones and differ only in their group id.
Rows<ContentsCost> FindAllContentsSpecialCost(const Contents& contents) {
  return ContentsCostMaster::FindAllByGroupId(contents.special_cost_group_id());
}
Rows<PlayableTime> FindAllPlayableTime(const Contents& contents) {
  return PlayableTimeMaster::FindAllByGroupId(contents.playable_time_group_id());
}

// Does not check the period, so an area of closed contents still leads to them.
RowPtr<Contents> FindContents(const Area& area) { return Find<pmaster::Contents>(area.contents_id()); }
List<Stage> FindStageList(const Area& area) { return StageMaster::FindAllInPeriodByAreaId(area.id()); }
// Looks only at the area's own hours; those of its contents are a separate group.
Rows<PlayableTime> FindAllPlayableTime(const Area& area) {
  return PlayableTimeMaster::FindAllByGroupId(area.playable_time_group_id());
}

}  // namespace master
