/*
 * Brings the different kinds of missions together for lists, badges and notices. List() takes
 * guild missions from the kept lists and builds the other kinds anew, and the counting methods
 * work on its result. Guild missions therefore count as none until they have loaded.
 * TakeNewlyCompleteAsync() loads them itself before it looks for news.
 */
#include "features/goals/missions/requests/mission.h"

#include "app/stored_data/stored_context.h"
#include "engine/errors.h"
#include "features/goals/missions/rules/mission_kinds.h"
#include "features/goals/missions/rules/mission_notify_manager.h"
#include "master/queries/missions.h"
#include "pmaster/event.pb.h"
#include "pmaster/mission.pb.h"
#include "proto/stored_data.pb.h"

namespace goals {
namespace {

// Returns false if the player has received all rewards of the season pass.
bool CanReceiveSeasonPass() {
  const auto pass = master::SeasonPassMaster::FindByPeriod();
  if (!pass) return false;
  const auto record = app::FindRecordIf(app::StoredContext::Instance().Get<proto::StoredSeasonPass>(),
                                        [&](const auto& each) { return each.season_pass_id() == pass->id(); });
  // A player without the premium pass gets true even at the highest level. With it, and a highest
  // level of 50, a received level of 49 gives true and 50 gives false.
  return !record || record->is_purchsed_premium() == 0 ||
         record->received_normal_level() != master::SeasonPassLevelMaster::FindMaxLevel(pass->id());
}

// The cast isn't checked, so pass only missions of type Advertising. The reference is valid as
// long as the mission lives.
const economy::Advertisement& AdvertisementOf(const MissionPtr& mission) {
  return static_cast<const AdvertisingMissionData&>(*mission).GetAdvertisement();
}

bool WantsAttention(const MissionPtr& mission) {
  // Advertisements come first because they are complete while views remain, which alone shouldn't
  // show a badge.
  if (mission->Type() == MissionType::Advertising) return AdvertisementOf(mission).IsShowBadge();
  // Some events are only for players who were in a guild when the event began.
  const auto* const ofEvent = dynamic_cast<const EventMissionData*>(mission.get());
  if (ofEvent && !ofEvent->SatisfiedGuildMissionCondition()) return false;
  return mission->IsComplete() && mission->IsOwner();
}

}  // namespace

engine::Task<> Mission::LoadGuildListsAsync(bool isQuiet) {
  co_await guild.LoadAsync(MissionType::GuildPersonal, isQuiet);
  co_await guild.LoadAsync(MissionType::GuildShared, isQuiet);
}

// For events without a group id, calls itself once for each open group and joins the results.
MissionList Mission::List(MissionType type, uint32_t eventGroupId) const {
  if (IsGuildMission(type)) return guild.List(type);
  if (type != MissionType::Event) return BuildMissionList(type);
  if (eventGroupId != 0) return BuildEventMissionList(eventGroupId, guild.Member());

  MissionList all;
  for (const auto* group : OpenEventMissionGroups())
    std::ranges::copy(List(type, group->id()), std::back_inserter(all));
  return all;
}

int Mission::CountUnreceived(MissionType type, uint32_t eventGroupId) const {
  if (IsSeasonMission(type) || type == MissionType::Random || type == MissionType::None) return 0;
  // Count each event group on its own, because the rewards below are created for a single group.
  if (type == MissionType::Event && eventGroupId == 0) {
    int sum = 0;
    for (const auto* group : OpenEventMissionGroups()) sum += CountUnreceived(type, group->id());
    return sum;
  }
  const MissionList list = List(type, eventGroupId);
  // The next line reads the group id from the first mission, so the list must not be empty.
  if (list.empty()) return 0;
  const auto rewards = MissionRewardDataFactory::Create(type, list, list.front()->GetGroupId());
  // Missions and point rewards add up: three complete missions and one completed reward give 4.
  return static_cast<int>(std::ranges::count_if(list, WantsAttention) +
                          std::ranges::count_if(rewards.list, &MissionRewardData::IsCompleted));
}

int Mission::CountAllUnreceived() const {
  using enum MissionType;
  int sum = 0;
  for (const auto type : {Daily, GuildPersonal, GuildShared, Event, Important, Advertising})
    sum += CountUnreceived(type);
  return sum;
}

bool Mission::IsUnreceivedSeasonPass() const {
  return CanReceiveSeasonPass() && (std::ranges::any_of(List(MissionType::SeasonDaily), &MissionData::IsComplete) ||
                                    std::ranges::any_of(List(MissionType::SeasonWeekly), &MissionData::IsComplete));
}

// An acceptable guild mission doesn't add to the count: 0 becomes 1, but 4 stays 4.
int Mission::BadgeState() const { return std::max(CountAllUnreceived(), guild.CanAcceptPersonal() ? 1 : 0); }

void Mission::ShowedAdvertisingBadge() const {
  for (const auto& mission : List(MissionType::Advertising)) {
    if (WantsAttention(mission)) AdvertisementOf(mission).ShowedBadge();
  }
}

// Loads the guild lists, then collects complete missions that the record doesn't contain. Event
// missions and advertisements aren't announced.
engine::Task<MissionList> Mission::TakeNewlyCompleteAsync() {
  using enum MissionType;
  for (const auto type : {GuildPersonal, GuildShared}) {
    // Each type has its own try block, so that a failure of the personal list doesn't prevent
    // loading the shared one.
    try {
      co_await guild.LoadIfHeldAsync(type);
    } catch (const engine::Cancelled&) {
      // The request was refused, for example because the player was expelled. Continue with the other kinds.
    }
  }

  MissionNotifyManager record(app::StoredContext::Instance().Get<puser::Player>()->id());
  MissionList news;
  for (const auto type : {Daily, GuildPersonal, GuildShared, Important, SeasonDaily, SeasonWeekly}) {
    // Skip the season's missions if there is no current pass or nothing left to receive from it.
    if (IsSeasonMission(type) && !CanReceiveSeasonPass()) continue;
    for (const auto& mission : List(type)) {
      if (!mission->IsComplete() || record.IsNotified(type, mission->GetMasterID())) continue;
      record.AddNotifiedMission(type, mission->GetMasterID(), mission->GetGroupId());
      news.push_back(mission);
    }
  }
  // Saved before the caller shows anything, so a notice that gets interrupted isn't repeated.
  record.Save();
  co_return news;
}

// Important missions use the voice of the group in progress; without such a group, the cue is
// empty.
std::string Mission::GetTabVoiceCue(MissionType type) {
  if (type == MissionType::Daily) return "V900_0009";
  if (type != MissionType::Important) return {};
  const auto group = FindImportantGroupInProgress();
  return group ? ImportantMissionVoices::Of(*group).tab : "";
}

}  // namespace goals
