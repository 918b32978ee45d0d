/*
 * Finds out whether the player is in a guild, then requests and keeps the guild's mission lists.
 * The list builders need `standing`, so each path checks the membership before it stores a list.
 * Lists come from the hub's reply, from a request or from the reply to an action, and a stored
 * list stops LoadAsync() from requesting its type again until it is erased.
 */
#include "features/goals/missions/requests/guild_missions.h"

#include "app/context/guild_context.h"
#include "app/stored_data/player_queries.h"
#include "master/summaries/player_summaries.h"
#include "net/api/guild_api.h"
#include "net/api/mission_api.h"
#include "net/cache_latest_api_result.h"
#include "net/errors/api_error_code.h"
#include "proto/field.pb.h"
#include "proto/guild_contents.pb.h"
#include "scene/navigation/scene_helper.h"

namespace goals {

using engine::Task;
using net::CacheLatestApiResult;

namespace {

constexpr net::RequestOption OptionOf(bool isQuiet) {
  return isQuiet ? net::RequestOption::InBackground : net::RequestOption::Std;
}

// Returns 0 if the guild has no such facility. The template accepts the facility lists of both
// replies.
template <class Facilities>
uint32_t CitadelLevel(const Facilities& facilities) {
  constexpr uint32_t kCitadel = 2;
  const auto found = std::ranges::find(facilities, kCitadel, &pmisc::GuildFacility::master_id);
  return found == facilities.end() ? 0 : found->level();
}

// Takes the records by value, so that they live in the coroutine while the request is running.
template <class Records>
Task<MemberNames> NamesOfOwners(Records records) {
  std::vector<uint64_t> ids;
  for (const auto& record : records.list()) {
    // Player id 0 means that no member has accepted the mission.
    if (record.player_id() != 0) ids.push_back(record.player_id());
  }
  MemberNames names;
  if (ids.empty()) co_return names;
  try {
    constexpr auto kOption = net::RequestOption::InBackground;
    const auto summaries = co_await master::DatabasePlayerSummary::GetAsync(ids, /*isForceUpdate=*/false, kOption);
    for (size_t i = 0; i < ids.size(); ++i) {
      if (summaries[i]->player) names[ids[i]] = summaries[i]->player->nickname();
    }
  } catch (const engine::Cancelled&) {
    // If the request fails, show the list without names.
  }
  co_return names;
}

}  // namespace

// Sets `standing` first, because the builders below read it. A guild id of 0 also counts as an
// answer: the player is in no guild.
void GuildMissions::Take(const proto::FieldTopResponse& top) {
  standing = {top.guild_id(), CitadelLevel(top.facility_list().list()), top.guild_member_role()};
  if (!IsInGuild()) return;
  if (top.has_personalmissionlist())
    lists[MissionType::GuildPersonal] = BuildGuildPersonalList(top.personalmissionlist(), *standing);
  if (top.has_sharedmissionlist()) {
    proto::GuildSharedMissionResult result;
    *result.mutable_list() = top.sharedmissionlist();
    lists[MissionType::GuildShared] = BuildGuildSharedList(result, *standing);
  }
}

// Returns at once if the answer is known or the stored data shows no guild. Otherwise callers wait
// for one common lookup.
Task<bool> GuildMissions::IsInGuildAsync(bool isQuiet) {
  if (standing || !app::IsInGuild(app::StoredContext::Instance())) co_return IsInGuild();
  const bool isShared = lookUp && !lookUp.IsDone();
  if (!isShared) lookUp = LookUpGuild(isQuiet);
  bool hasFailed = false;
  try {
    co_await lookUp;
  } catch (const engine::Cancelled&) {
    if (isQuiet || !isShared) throw;
    // C++ doesn't allow co_await in a catch block, so only note the failure here and ask again
    // below.
    hasFailed = true;
  }
  // A background request fails without a message. This caller needs one, so ask again.
  if (hasFailed) co_return co_await IsInGuildAsync();
  co_return IsInGuild();
}

Task<> GuildMissions::LookUpGuild(bool isQuiet) {
  const auto& latest = CacheLatestApiResult<proto::GuildFacilityList>::Instance();
  // The mission screen requests the facilities again on each visit.
  const bool isStale = scene::SceneHelper::IsInMission() && latest.GetLastSceneName() != "mission";
  auto list = latest.Value();
  if (!list || isStale) list = co_await net::GuildFacilityApi::ListAsync(true).With(OptionOf(isQuiet));
  facilityList = list;
  // Store an answer even without a guild. An empty `standing` would mean "not known yet" and cause
  // another lookup on the next call.
  standing = GuildStanding();
  if (list->error().code() == net::ApiErrorCode::NoGuildMemberError) co_return;
  standing = {list->member().guild_id(), CitadelLevel(list->facilities()), list->member().role()};
}

// Checks for the entry, not its content, so an empty list counts as loaded, too. Types other than
// GuildPersonal take the shared branch, so pass only the two guild types.
Task<> GuildMissions::LoadAsync(MissionType type, bool isQuiet) {
  if (!co_await IsInGuildAsync(isQuiet) || lists.contains(type)) co_return;
  if (type == MissionType::GuildPersonal) {
    const auto reply = co_await net::MissionApi::GuildPersonalMissionList().With(OptionOf(isQuiet));
    co_await SetPersonalAsync(reply->list(), !isQuiet);
  } else {
    const auto reply = co_await net::MissionApi::GuildSharedMissionList().With(OptionOf(isQuiet));
    co_await SetSharedAsync(*reply, !isQuiet);
  }
}

// First builds the list from the last reply, without a request. If the player holds an open
// mission there, its progress may be outdated, so the list is erased and LoadAsync() requests it.
// Otherwise LoadAsync() finds the list and returns. Without a last reply or a stored list, it
// sends the request as well.
Task<> GuildMissions::LoadIfHeldAsync(MissionType type) {
  if (!co_await IsInGuildAsync(true)) co_return;
  const auto personal = CacheLatestApiResult<proto::GuildPersonalMissionResult>::Instance().Value();
  const auto shared = CacheLatestApiResult<proto::GuildSharedMissionResult>::Instance().Value();
  if (type == MissionType::GuildPersonal && personal) co_await SetPersonalAsync(personal->list(), false);
  if (type == MissionType::GuildShared && shared) co_await SetSharedAsync(*shared, false);

  const auto isHeld = [](const MissionPtr& each) {
    return each->IsOwner() && each->GetStatus() != MissionStatus::Received;
  };
  if (std::ranges::any_of(List(type), isHeld)) lists.erase(type);
  co_await LoadAsync(type, true);
}

Task<> GuildMissions::SetPersonalAsync(pmisc::GuildPersonalMissionList records, bool withNames) {
  MemberNames names;
  if (withNames) names = co_await NamesOfOwners(records);
  // Check again after the wait for the names: Reset() may have cleared `standing` meanwhile, and
  // the next line dereferences it.
  if (!IsInGuild()) co_return;
  lists[MissionType::GuildPersonal] = BuildGuildPersonalList(records, *standing, names);
  // Updates the guild's badges, too.
  app::GuildContext::Instance().Edit([&records](auto& guild) { *guild.mutable_personalmissionlist() = records; });
}

// Works like SetPersonalAsync(), but also rebuilds the ranking, which comes only with this reply.
Task<> GuildMissions::SetSharedAsync(proto::GuildSharedMissionResult result, bool withNames) {
  MemberNames names;
  if (withNames) names = co_await NamesOfOwners(result.list());
  if (!IsInGuild()) co_return;
  lists[MissionType::GuildShared] = BuildGuildSharedList(result, *standing, names);
  app::GuildContext::Instance().Edit([&result](auto& guild) { *guild.mutable_sharedmissionlist() = result.list(); });
  ranking.clear();
  for (const auto& row : result.ranking().list()) {
    if (row.player_id() != 0) ranking.push_back({row.player_id(), row.count()});
  }
  // Members with equal counts keep the order of the reply: counts of 2, 5 and 2 become 5, 2 and 2,
  // with the first 2 still ahead.
  std::ranges::stable_sort(ranking, std::greater(), &Rank::count);
}

// The next IsInGuildAsync() can then look up the guild again, whereas ResetLists() alone keeps the
// known membership.
void GuildMissions::Reset() {
  ResetLists();
  standing.reset();
}

const pmisc::GuildMember* GuildMissions::Member() const {
  return facilityList && facilityList->has_member() ? &facilityList->member() : nullptr;
}

// Returns a copy, so the caller's list stays valid when this one is replaced. A type that hasn't
// loaded gives an empty list.
MissionList GuildMissions::List(MissionType type) const {
  const auto found = lists.find(type);
  return found == lists.end() ? MissionList() : found->second;
}

bool GuildMissions::CanAcceptPersonal() const {
  return std::ranges::any_of(List(MissionType::GuildPersonal), &MissionData::CanAccept);
}

}  // namespace goals
