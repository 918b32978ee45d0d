/*
 * Builds mission lists by matching rows of the master data with stored records and wrapping the
 * result in entries of a type that fits the kind of mission. Daily, important, advertising, season
 * and event missions take the player's records from StoredContext, where they need any, while the
 * guild functions receive their records as arguments. The public list functions all finish with
 * InDisplayOrder. Which missions a list contains depends on the clock and the records at the time
 * of the call, so a list has to be built again after a day change or a new record.
 */
#include "features/goals/missions/rules/mission_lists.h"

#include "app/clock/game_day.h"
#include "app/stored_data/stored_context.h"
#include "audio/voice_helper.h"
#include "engine/errors.h"
#include "engine/log.h"
#include "engine/text/format.h"
#include "engine/text/names.h"
#include "features/goals/missions/rules/guild_mission_data.h"
#include "features/goals/missions/rules/mission_kinds.h"
#include "master/look_up.h"
#include "master/queries/missions.h"
#include "pmaster/advertising.pb.h"
#include "pmaster/equipment.pb.h"
#include "pmaster/event.pb.h"
#include "pmaster/guild.pb.h"
#include "pmaster/mission.pb.h"
#include "proto/guild_contents.pb.h"
#include "schema/each_row.h"

namespace goals {

using app::AppDateTime;
using app::StoredContext;
using master::MissionMaster;

namespace {

// Sorts by Priority() first, so the two later keys only decide between missions of equal priority.
// Among those, shared guild missions that the player owns go after the others, because false sorts
// before true. The sort is stable, so complete ties keep the order in which the entries were
// created.
MissionList InDisplayOrder(MissionList list) {
  std::ranges::stable_sort(list, {}, [](const MissionPtr& mission) {
    const bool comesLater = mission->Type() == MissionType::GuildShared && mission->IsOwner();
    return std::tuple(mission->Priority(), comesLater, mission->DisplayPriority());
  });
  return list;
}

// Creates one entry per row. The extra arguments are shared by all rows, so they are passed on as
// constants and must not be moved, or the second entry would receive an empty value.
template <class Entry, class Rows, class... Arguments>
MissionList EntriesOf(const Rows& rows, const Arguments&... arguments) {
  return schema::MakeEach(rows,
                          [&](const auto* row) -> MissionPtr { return std::make_shared<Entry>(*row, arguments...); });
}

MissionList ImportantMissions() {
  const auto group = FindImportantGroupInProgress();
  // No group is in progress if each record is complete or unknown to the master data; the list is
  // then empty.
  if (!group) return {};
  return EntriesOf<ImportantMissionData>(MissionMaster::FindAllImportantMissionByGroupId(group->id()),
                                         ImportantMissionVoices::Of(*group).missionReceived);
}

// Starts from the records instead of the master rows, because the records determine which missions
// the player has. Those of another day and those without a master row are skipped.
MissionList SeasonDailyMissions() {
  MissionList list;
  schema::UseEach(StoredContext::Instance().Get<proto::StoredSeasonPassDailyMission>(), [&list](const auto& entry) {
    const auto& record = entry.second;
    const auto row = MissionMaster::FindSeasonDailyMissionById(record->season_pass_daily_mission_id());
    if (row && app::IsSameAppday(record->day(), AppDateTime::Now()))
      list.push_back(std::make_shared<SeasonPassMissionData>(*row, *record));
  });
  return list;
}

// Here the season pass decides: a record counts if its mission belongs to the pass whose period is
// running. Without such a pass there are no weekly missions, whatever is stored.
MissionList SeasonWeeklyMissions() {
  const auto pass = master::SeasonPassMaster::FindByPeriod();
  if (!pass) return {};
  MissionList list;
  schema::UseEach(StoredContext::Instance().Get<proto::StoredSeasonPassWeeklyMission>(), [&](const auto& entry) {
    const auto& record = entry.second;
    const auto row = MissionMaster::FindSeasonWeeklyMissionById(record->season_pass_weekly_mission_id());
    if (row && row->season_pass_id() == pass->id())
      list.push_back(std::make_shared<SeasonPassMissionData>(*row, *record));
  });
  return list;
}

// A mission without a record yields a default record, whose complete() is 0. The caller can
// therefore treat a mission that was never started like one that is unfinished.
puser::EventMission EventRecordOf(const pmaster::EventMission& mission) {
  const auto record = app::FindRecordIf(StoredContext::Instance().Get<proto::StoredEventMission>(),
                                        [&](const auto& each) { return each.mission_id() == mission.id(); });
  return record ? *record : puser::EventMission();
}

// Walks along the chain from its first step, where preview_mission_id() names the step before. It
// moves on only if the current step is complete and enough days have passed since `openDay`. On
// the opening day the first step stays current even when complete; two days later the third step
// is the furthest that can be reached.
MissionPtr CurrentStepOfChain(const pmaster::EventMission& start, engine::DateTime openDay,
                              const pmisc::GuildMember* guildMember) {
  const auto missions = MissionMaster::FindAllEventMissionByEventMissionGroupId(start.event_mission_group_id());
  const pmaster::EventMission* current = &start;
  uint32_t totalPoint = 0;
  for (int day = 1; EventRecordOf(*current).complete() != 0 && openDay.AddDays(day) <= AppDateTime::Now(); ++day) {
    const auto next =
        master::First(missions, [&](const auto& row) { return row.preview_mission_id() == current->id(); });
    // A finished chain stays on its last step. Leaving before the addition keeps that step's
    // points out of `totalPoint`, which covers earlier steps only: after steps worth 10 and 20
    // points, the third step gets 30.
    if (!next) break;
    totalPoint += current->point();
    current = &*next;
  }
  return std::make_shared<EventMissionData>(*current, totalPoint, EventRecordOf(*current), guildMember);
}

// The result is a sort key for OpenEventMissionGroups. A missing event gives the latest possible
// date, which puts its groups first in the descending order; an unreadable date gives a default
// DateTime.
engine::DateTime EventOpenDate(const pmaster::EventMissionGroup& group) {
  if (const auto event = master::Find<pmaster::Event>(group.event_id()))
    return AppDateTime::TryParseDateTime(event->open_date()).value_or(engine::DateTime());
  engine::LogError(engine::Format("master event(id ={0}) not found.", group.event_id()));
  return engine::DateTime::Max();
}

// A player_id() of 0 means that nobody holds the record. Personal missions are valid for one day,
// shared ones (below) for the week that day_monday() belongs to.
bool IsCurrentRecord(const pmisc::GuildPersonalMission& record) {
  return record.player_id() != 0 && app::IsSameAppday(record.day(), AppDateTime::Now());
}

bool IsCurrentRecord(const pmisc::GuildSharedMission& record) {
  return record.player_id() != 0 && app::IsSameWeekday(record.day_monday(), AppDateTime::Now());
}

// Must stay below both overloads of IsCurrentRecord; the type of the record selects the daily or
// the weekly check.
template <class Record>
bool IsOwnRecord(const Record& record) {
  return IsCurrentRecord(record) && record.player_id() == StoredContext::Instance().Get<puser::Player>()->id();
}

// Returns the missions for the citadel's level, each with the record of the member who has accepted it.
template <class Entry, class Rows, class Records, class Standing>
MissionList GuildEntriesOf(const Rows& rows, const Records& records, uint32_t facilityLevel, const Standing& standing,
                           const MemberNames& names) {
  MissionList list;
  schema::UseEach(rows, [&](const auto* row) {
    if (row->lv() > facilityLevel) return;
    // Records of an earlier period are passed over, so a mission that was accepted only back then
    // gets a null record, as if nobody had taken it.
    const auto found = std::ranges::find_if(
        records, [row](const auto& record) { return record.mission_id() == row->id() && IsCurrentRecord(record); });
    const auto* const record = found == records.end() ? nullptr : &*found;
    // The names may be incomplete or left out altogether. An entry whose holder isn't in the map
    // gets an empty name.
    const bool hasName = record && names.contains(record->player_id());
    list.push_back(std::make_shared<Entry>(*row, record, standing, hasName ? names.at(record->player_id()) : ""));
  });
  return InDisplayOrder(std::move(list));
}

}  // namespace

MissionList BuildMissionList(MissionType type) {
  switch (type) {
    case MissionType::Daily:
      return InDisplayOrder(EntriesOf<DailyMissionData>(MissionMaster::FindAllDailyMission()));
    case MissionType::Important:
      return InDisplayOrder(ImportantMissions());
    case MissionType::Advertising:
      return InDisplayOrder(EntriesOf<AdvertisingMissionData>(MissionMaster::FindAllAdvertisingMission()));
    case MissionType::SeasonDaily:
      return InDisplayOrder(SeasonDailyMissions());
    case MissionType::SeasonWeekly:
      return InDisplayOrder(SeasonWeeklyMissions());
    default:
      throw engine::ArgumentError(engine::Format("Undefined type ({0}).", engine::EnumName(type)), "type");
  }
}

master::RowPtr<pmaster::ImportantMissionGroup> FindImportantGroupInProgress() {
  using Row = pmaster::ImportantMissionGroup;
  // The master row is looked up inside the condition too, so that a record with an unknown group
  // doesn't end the search before a usable one.
  const auto rowOf = [](const auto& record) { return master::FirstWith<&Row::id>(record.group_id()); };
  const auto record = app::FindRecordIf(StoredContext::Instance().Get<proto::StoredImportantMissionGroup>(),
                                        [&](const auto& each) { return each.complete() == 0 && rowOf(each); });
  return record ? rowOf(*record) : nullptr;
}

// The guide is the member of the group's equipment. An equipment_id() of 0 or an unknown id leaves
// all three cues empty. For member 7 and voice number 3, `tab` is "V007_3".
ImportantMissionVoices ImportantMissionVoices::Of(const pmaster::ImportantMissionGroup& group) {
  using audio::VoiceCategory;
  using audio::VoiceHelper;
  const auto guide = group.equipment_id() != 0 ? master::Find<pmaster::Equipment>(group.equipment_id()) : nullptr;
  if (!guide) return {};
  const uint32_t member = guide->member_id(), index = VoiceHelper::GetVoiceIndex(*guide);
  return {.tab = engine::Format("V{0:000}_{1}", member, group.voice_num()),
          .missionReceived = VoiceHelper::CueFormat({member, VoiceCategory::OutGame, index, 22}),
          .groupReceived = VoiceHelper::CueFormat({member, VoiceCategory::Adv, index, 20})};
}

MissionList BuildEventMissionList(uint32_t groupId, const pmisc::GuildMember* guildMember) {
  const auto group = master::Find<pmaster::EventMissionGroup>(groupId);
  if (!group || !master::IsInPeriod(*group)) return {};
  MissionList list;
  schema::UseEach(MissionMaster::FindAllEventMissionByEventMissionGroupId(groupId), [&](const auto* row) {
    // Rows without a predecessor start a chain. Each contributes one entry, and the later steps
    // are reached only through CurrentStepOfChain.
    if (row->preview_mission_id() == 0)
      list.push_back(CurrentStepOfChain(*row, app::Appdate(group->open_date()), guildMember));
  });
  return InDisplayOrder(std::move(list));
}

master::List<pmaster::EventMissionGroup> OpenEventMissionGroups() {
  auto groups = MissionMaster::FindAllEventMissionGroupListInPeriod(AppDateTime::Now());
  // Groups of the same event stay together, at the position of the first.
  std::map<uint32_t, std::pair<engine::DateTime, int>> rankOfEvent;
  for (const auto* group : groups) {
    // The place falls with each new event (0, -1, -2), because the sort is descending: of two
    // events with the same open date, the one found first has the greater pair. try_emplace
    // ignores further groups of a known event, so they share its rank and the stable sort keeps
    // them in their order.
    const int place = -static_cast<int>(rankOfEvent.size());
    rankOfEvent.try_emplace(group->event_id(), EventOpenDate(*group), place);
  }
  std::ranges::stable_sort(groups, std::greater(), [&](const auto* group) { return rankOfEvent[group->event_id()]; });
  return groups;
}

EventMissionPage EventMissionPage::Of(const pmaster::EventMission& mission) {
  using Row = pmaster::EventMission;
  // All steps of a chain have the same name.
  const auto steps = master::AllWith<&Row::event_mission_group_id, &Row::text_name>(mission.event_mission_group_id(),
                                                                                    mission.text_name());
  // Only the first step has no predecessor, so the total is the followers plus one. In a chain of
  // three rows there are two followers, and the mission in the second row is page 2 of 3. Pages
  // follow the order of the rows, not the links between them.
  const auto followers = std::ranges::count_if(steps, [](const Row* row) { return row->preview_mission_id() != 0; });
  if (followers == 0) return {1, 1};
  const auto position = std::ranges::find(steps, mission.id(), &Row::id) - steps.begin();
  return {static_cast<uint32_t>(position + 1), static_cast<uint32_t>(followers + 1)};
}

MissionList BuildGuildPersonalList(const pmisc::GuildPersonalMissionList& records, const GuildStanding& guild,
                                   const MemberNames& names) {
  // Any record the player holds today blocks another personal mission, even a completed one.
  const bool canAccept = std::ranges::none_of(records.list(), IsOwnRecord<pmisc::GuildPersonalMission>);
  return GuildEntriesOf<GuildPersonMissionData>(MissionMaster::FindAllGuildPersonalMission(), records.list(),
                                                guild.facilityLevel, canAccept, names);
}

MissionList BuildGuildSharedList(const proto::GuildSharedMissionResult& result, const GuildStanding& guild,
                                 const MemberNames& names) {
  const auto& records = result.list().list();
  // Unlike with personal missions, completed records don't count here, so finishing a shared
  // mission lowers the number of accepted ones.
  const auto accepted =
      std::ranges::count_if(records, [](const auto& record) { return IsOwnRecord(record) && record.complete() == 0; });
  const GuildSharedMissionData::Member member{static_cast<int>(accepted), guild.role, result.guild().star()};
  return GuildEntriesOf<GuildSharedMissionData>(MissionMaster::FindAllGuildSharedMission(), records,
                                                guild.facilityLevel, member, names);
}

}  // namespace goals
