// Missions and achievements. CacheLatestApiResult keeps the latest replies about guild missions.

#pragma once

#include <span>

#include "net/call.h"

namespace proto {
class GuildPersonalMissionResult;
class GuildSharedMissionResult;
class GuildWeeklyMissionResult;
class MissionResult;
class Nocontent;
}  // namespace proto

namespace net {

// Methods that take Ids accept several missions in one request. A span doesn't own its elements,
// so the caller's array must exist at least until the method returns.
struct MissionApi {
  using Ids = std::span<const uint32_t>;

  static Call<proto::MissionResult> DailyMissionComplete(Ids missionIds);
  static Call<proto::MissionResult> DailyMissionReward(uint32_t rewardId);
  static Call<proto::Nocontent> EventMissionComplete(Ids missionIds);  // the caller receives failures
  static Call<proto::Nocontent> EventMissionRewardReceive(uint32_t rewardId);
  // Completing takes a mission id, but ImportantMissionReward below takes the id of a mission
  // group.
  static Call<proto::MissionResult> ImportantMissionComplete(uint32_t missionId);
  static Call<proto::Nocontent> ImportantMissionReward(uint32_t missionGroupId);
  static Call<proto::MissionResult> AdvertisingMissionComplete(uint32_t advertisingId);

  // ---- Guild missions for each member alone.
  static Call<proto::GuildPersonalMissionResult> GuildPersonalMissionList();
  // Requests an error by exception, as do the shared accept, cancel and finish by item.
  static Call<proto::GuildPersonalMissionResult> GuildPersonalMissionAccept(uint32_t missionId);
  // `skips` is sent along with the mission and asks to complete it by skipping.
  static Call<proto::GuildPersonalMissionResult> GuildPersonalMissionComplete(uint32_t missionId, bool skips);
  static Call<proto::GuildPersonalMissionResult> GuildPersonalMissionCancel(uint32_t missionId);

  // ---- Guild missions for all members together.
  static Call<proto::GuildSharedMissionResult> GuildSharedMissionList();
  // The reply replaces the cached shared missions, as with the other requests of this group, so
  // readers of the cache need no new listing after it.
  static Call<proto::GuildSharedMissionResult> GuildSharedMissionAccept(uint32_t missionId);
  static Call<proto::GuildSharedMissionResult> GuildSharedMissionComplete(uint32_t missionId);
  static Call<proto::GuildSharedMissionResult> GuildSharedMissionCancel(uint32_t missionId);
  static Call<proto::GuildSharedMissionResult> GuildSharedMissionFinisyByItem(uint32_t missionId);

  // ---- Weekly missions for the whole guild.
  static Call<proto::GuildWeeklyMissionResult> GuildWeeklyMissionList();
  // Takes level ids, not the mission ids used by the personal and shared requests.
  static Call<proto::GuildWeeklyMissionResult> GuildWeeklyMissionComplete(Ids levelIds);
};

struct AchievementApi {
  static Call<proto::Nocontent> ReceiveReward(uint32_t achievementId);
  static Call<proto::Nocontent> GainDailyBonus();
};

}  // namespace net
