#include "features/guild/hall/rules/guild_badge.h"

#include <algorithm>

#include "app/clock/app_date_time.h"
#include "features/goals/missions/rules/mission_lists.h"
#include "features/guild/weekly_missions/rules/weekly_missions.h"
#include "proto/guild.pb.h"
#include "proto/guild_contents.pb.h"

namespace guild {
namespace {

bool CallsFor(const goals::MissionPtr& mission) {
  return mission->CanAccept() || (mission->IsOwner() && mission->IsComplete());
}

bool HasMission(const proto::GuildDetail& detail, uint32_t citadelLevel) {
  if (!detail.has_personalmissionlist() || !detail.has_sharedmissionlist()) return false;
  const goals::GuildStanding standing{detail.guild().id(), citadelLevel, detail.role()};
  if (std::ranges::any_of(goals::BuildGuildPersonalList(detail.personalmissionlist(), standing), CallsFor)) return true;
  proto::GuildSharedMissionResult shared;
  *shared.mutable_list() = detail.sharedmissionlist();
  // That there are some to accept is nothing new.
  return std::ranges::any_of(goals::BuildGuildSharedList(shared, standing), [](const goals::MissionPtr& mission) {
    return mission->IsOwner() && mission->IsComplete();
  });
}

}  // namespace

GuildBadge GuildBadge::Of(const proto::GuildDetail& detail, uint32_t citadelLevel) {
  GuildBadge badge;
  badge.isLogin = detail.login_badge() != 0;
  badge.isMember = detail.member_badge() != 0;
  badge.isDonate = detail.donate_badge() != 0;
  badge.isCastle = detail.facility_badge() != 0;
  badge.isMission = HasMission(detail, citadelLevel);
  badge.isWeeklyMission = GuildWeeklyMissions(detail).CanBeRewarded(app::AppDateTime::Now());
  return badge;
}

}  // namespace guild
