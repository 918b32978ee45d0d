#include "world/handlers/social/player_summaries.h"

#include <algorithm>

#include "proto/player.pb.h"
#include "world/database.h"
#include "world/people.h"
#include "world/referee/roster.h"

namespace world {
namespace {

// Returns when a player was last online. For a bot that hasn't chatted or joined a party that is up to six hours ago,
// and always at least a minute, so that lists show the players who are online first.
std::string LastSeen(Request& request, uint64_t playerId) {
  constexpr int64_t kMinute = 60, kHour = 3600;
  const auto& seen = request.World().database.lastSeen;
  const auto found = seen.find(playerId);
  const int64_t fromNow = found == seen.end() ? INT64_MIN : found->second - request.World().unixNow;
  const int64_t usual = -static_cast<int64_t>(playerId % 7) * kHour - kMinute;
  if (IsBot(request, playerId)) return request.Date(std::max(fromNow, usual));
  return found == seen.end() ? request.DataOf(playerId).player().last_login_at() : request.Date(fromNow);
}

}  // namespace

// The calculation reads the player's whole deck. Its result is kept until their data or their guild's castle changes.
uint32_t PowerOf(Request& request, uint64_t playerId) {
  auto& database = request.World().database;
  if (IsBot(request, playerId)) return database.FindPlayer(playerId)->Read<proto::PlayerSummary>().power();
  const auto& data = request.DataOf(playerId);
  const auto castle = CastleOf(request, data);
  auto stored = database.FindPlayer(playerId)->Snapshot<proto::StoredData>();
  if (&data != stored.get()) return JobSummaryOf(data, castle).power();  // this request has changed it

  auto& known = database.powers[playerId];
  auto facilities = castle.SerializeAsString();
  if (known.player != stored || known.castle != facilities)
    known = {std::move(stored), std::move(facilities), JobSummaryOf(data, castle).power()};
  return known.power;
}

proto::PlayerSummary SummaryOf(Request& request, uint64_t playerId) {
  const auto& data = request.DataOf(playerId);
  proto::PlayerSummary summary;
  summary.set_player_id(playerId);
  summary.set_nickname(data.player().nickname());
  summary.set_job_id(data.player().job_id());
  summary.set_job_level(CurrentJobLevel(data));
  summary.set_max_job_level(HighestJobLevel(data));
  summary.set_power(PowerOf(request, playerId));
  summary.set_favorite_equipment(FavoriteEquipment(data));
  summary.set_comment(data.player().comment());
  summary.set_login_at(LastSeen(request, playerId));
  summary.set_guild_id(data.guild_info().guild_id());
  summary.set_guild_member_type(data.guild_info().guild_member_role());
  return summary;
}

}  // namespace world
