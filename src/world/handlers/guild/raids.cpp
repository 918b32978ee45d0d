#include "world/handlers/guild/raids.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "app/clock/app_date_time.h"
#include "pmisc/raid.pb.h"
#include "proto/guild.pb.h"
#include "proto/social.pb.h"
#include "world/database.h"
#include "world/handlers/guild/guild_dungeons.h"

namespace world {
namespace {

bool IsOver(const Request& request, const std::string& end) { return app::AppDateTime::IsAfterEq(request.Now(), end); }

// Returns the raid for which a post calls for help; 0 for other posts.
uint32_t RaidToHelpWith(const proto::ChatPost& post) {
  const auto json = nlohmann::json::parse(post.message().attachment(), nullptr, /*allow_exceptions=*/false);
  const auto raid = json.is_object() ? json.find("RaidId") : json.end();
  return raid != json.end() && raid->is_number_unsigned() ? raid->get<uint32_t>() : 0;
}

}  // namespace

uint64_t GuildOfRaid(Request& request, uint32_t raidId) {
  for (const auto& dungeon : request.Shared<pmisc::GuildDungeonList>().list())
    if (dungeon.raid_id() == raidId) return dungeon.guild_id();
  for (const auto& beast : request.Shared<pmisc::HolybeastRaidList>().list())
    if (beast.raid_id() == raidId) return beast.guild_id();
  return 0;
}

// A call also counts for the dungeon's next bosses.
bool HasCalledForHelp(Request& request, uint64_t guildId) {
  const auto& posts = request.World().database.Shared().Read<proto::ChatMessageListResponse>().messages();
  return std::ranges::any_of(posts, [&](const proto::ChatPost& post) {
    const uint32_t raidId = RaidToHelpWith(post);
    if (raidId == 0 || !request.World().database.FindPlayer(post.message().uid())) return false;
    return request.DataOf(post.message().uid()).guild_info().guild_id() == guildId &&
           (GuildOfRaid(request, raidId) == guildId || GuildOfFelledBoss(request, raidId) == guildId);
  });
}

bool HasRaidPassed(Request& request, uint32_t raidId) {
  for (const auto& dungeon : request.Shared<pmisc::GuildDungeonList>().list())
    if (dungeon.raid_id() == raidId) return IsOver(request, dungeon.raid_end_at());
  for (const auto& beast : request.Shared<pmisc::HolybeastRaidList>().list())
    if (beast.raid_id() == raidId) return IsOver(request, beast.summary());
  return false;
}

void ShowRaids(Request& request, proto::GuildDetail& detail) {
  for (const auto& record : request.Shared<pmisc::GuildDungeonList>().list()) {
    if (record.guild_id() == detail.guild().id() && record.raid_id() != 0 && !IsOver(request, record.raid_end_at()))
      detail.set_guild_dungeon_raid_end_at(record.raid_end_at());
  }
  for (const auto& raid : request.Shared<pmisc::HolybeastRaidList>().list()) {
    if (raid.guild_id() == detail.guild().id() && !IsOver(request, raid.summary()))
      detail.set_holybeast_raid_end_at(raid.summary());
  }
}

}  // namespace world
