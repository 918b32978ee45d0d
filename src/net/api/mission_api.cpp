/*
 * Builds mission and achievement requests and keeps the cached guild missions current. Requests
 * about personal and shared guild missions store their reply through Keep, so CacheLatestApiResult
 * holds the latest result of each kind. Those that change a mission go through PostPersonal or
 * PostShared, which also report that the guild has changed. Weekly missions, other missions and
 * achievements bypass this cache.
 */
#include "net/api/mission_api.h"

#include "net/api/guild_api.h"
#include "net/cache_latest_api_result.h"

namespace net {
namespace {

// Serves as a reply handler. T selects both the type read from the reply and the cache that
// receives it, so it must match the message the endpoint returns.
template <class T>
void Keep(const ProtoReply& reply) {
  CacheLatestApiResult<T>::Instance().Store(reply.As<T>());
}

// Returns the client rather than a finished Call, so that callers can still add options with With.
// The action completes the path: "accept" gives "/mission/guild/personal/accept".
ProtoHttpClient PostPersonal(const std::string& action, ApiParameter fields) {
  return Post("/mission/guild/personal/" + action, fields)
      .Do(Keep<proto::GuildPersonalMissionResult>)
      .Do(GuildHasChanged);
}

// Counterpart of PostPersonal for shared missions. It takes the mission id directly, because its
// actions need no other field.
ProtoHttpClient PostShared(const std::string& action, uint32_t missionId) {
  return Post("/mission/guild/shared/" + action, {{"mission_id", missionId}})
      .Do(Keep<proto::GuildSharedMissionResult>)
      .Do(GuildHasChanged);
}

}  // namespace

Call<proto::MissionResult> MissionApi::DailyMissionComplete(Ids missionIds) {
  return Post("/mission/daily/complete", ApiParameter().AddEach("mission_ids", missionIds));
}

Call<proto::MissionResult> MissionApi::DailyMissionReward(uint32_t rewardId) {
  return Post("/mission/daily/reward", {{"mission_reward_id", rewardId}});
}

Call<proto::Nocontent> MissionApi::EventMissionComplete(Ids missionIds) {
  // The options are spelled out because two are needed: no connection indicator, and errors thrown
  // to the caller.
  return Post("/mission/event/complete", ApiParameter().AddEach("mission_ids", missionIds))
      .With({.indicatorMask = app::ConnectIndicatorMask::None, .isThrowOnError = true});
}

Call<proto::Nocontent> MissionApi::EventMissionRewardReceive(uint32_t rewardId) {
  return Post("/mission/event/reward", {{"mission_reward_id", rewardId}});
}

Call<proto::MissionResult> MissionApi::ImportantMissionComplete(uint32_t missionId) {
  return Post("/mission/important/complete", {{"mission_id", missionId}});
}

Call<proto::Nocontent> MissionApi::ImportantMissionReward(uint32_t missionGroupId) {
  return Post("/mission/important/reward", {{"mission_group_id", missionGroupId}});
}

Call<proto::MissionResult> MissionApi::AdvertisingMissionComplete(uint32_t advertisingId) {
  return Post("/mission/advertising/complete", {{"advertising_id", advertisingId}});
}

Call<proto::GuildPersonalMissionResult> MissionApi::GuildPersonalMissionList() {
  // Listing replaces the cached result but changes no mission, so GuildHasChanged is not attached.
  return Get("/mission/guild/personal/list").Do(Keep<proto::GuildPersonalMissionResult>);
}

Call<proto::GuildPersonalMissionResult> MissionApi::GuildPersonalMissionAccept(uint32_t missionId) {
  return PostPersonal("accept", {{"mission_id", missionId}}).With(RequestOption::ThrowOnError);
}

Call<proto::GuildPersonalMissionResult> MissionApi::GuildPersonalMissionComplete(uint32_t missionId, bool skips) {
  // The extra "is_skip" field is why PostPersonal accepts a whole ApiParameter.
  return PostPersonal("complete", {{"mission_id", missionId}, {"is_skip", TrueOrFalse(skips)}});
}

Call<proto::GuildPersonalMissionResult> MissionApi::GuildPersonalMissionCancel(uint32_t missionId) {
  return PostPersonal("cancel", {{"mission_id", missionId}});
}

Call<proto::GuildSharedMissionResult> MissionApi::GuildSharedMissionList() {
  return Get("/mission/guild/shared/list").Do(Keep<proto::GuildSharedMissionResult>);
}

Call<proto::GuildSharedMissionResult> MissionApi::GuildSharedMissionAccept(uint32_t missionId) {
  return PostShared("accept", missionId).With(RequestOption::ThrowOnError);
}

Call<proto::GuildSharedMissionResult> MissionApi::GuildSharedMissionComplete(uint32_t missionId) {
  return PostShared("complete", missionId);
}

Call<proto::GuildSharedMissionResult> MissionApi::GuildSharedMissionCancel(uint32_t missionId) {
  return PostShared("cancel", missionId).With(RequestOption::ThrowOnError);
}

Call<proto::GuildSharedMissionResult> MissionApi::GuildSharedMissionFinisyByItem(uint32_t missionId) {
  // The path ends in "finishbyitem", so keep that spelling apart from the method's name.
  return PostShared("finishbyitem", missionId).With(RequestOption::ThrowOnError);
}

Call<proto::GuildWeeklyMissionResult> MissionApi::GuildWeeklyMissionList() { return Get("/mission/guild/weekly/list"); }

Call<proto::GuildWeeklyMissionResult> MissionApi::GuildWeeklyMissionComplete(Ids levelIds) {
  // The level ids are sent as "mission_ids". The guild is reported as changed, but the weekly
  // result is not cached.
  return Post("/mission/guild/weekly/complete", ApiParameter().AddEach("mission_ids", levelIds)).Do(GuildHasChanged);
}

Call<proto::Nocontent> AchievementApi::ReceiveReward(uint32_t achievementId) {
  return Post("/achievement/reward", {{"achievement_id", achievementId}});
}

Call<proto::Nocontent> AchievementApi::GainDailyBonus() { return Post("/achievement/daily"); }

}  // namespace net
