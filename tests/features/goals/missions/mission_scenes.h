// Prepares the local world for tests and pictures of missions.

#pragma once

#include "app/clock/app_date_time.h"
#include "engine/text/format.h"
#include "features/goals/missions/rules/mission_progress.h"
#include "proto/enum_battle.pb.h"
#include "support/journey.h"

namespace goals {

inline std::string HoursAgo(support::Journey& journey, int hours) {
  return app::AppDateTime::GetUtcHexText(app::AppDateTime::FromUnixTime(journey.world.UnixNow()).AddHours(-hours));
}

// Sets a counter as if the player had done all of it today.
inline void SetCounter(support::Journey& journey, proto::ConditionTypeID::Enum type, int count, uint32_t groupId = 0) {
  journey.world.Player().Merge(engine::Format(
      R"(proto.StoredData {{ condition_progress {{ list {{ key: {0} value {{ condition_type_id: {1}
           condition_group_id: {4} progress: {2} daily_progress: {2} weekly_progress: {2} last_update: "{3}" }} }} }} }})",
      MissionUserService::KeyOf(type, groupId), int(type), count, HoursAgo(journey, 0), groupId));
}

inline void JoinGuild(support::Journey& journey, int role) {
  journey.world.Player().Merge(
      engine::Format("proto.StoredData {{ guild_info {{ guild_id: 1 guild_member_role: {0} }} }}", role));
}

}  // namespace goals
