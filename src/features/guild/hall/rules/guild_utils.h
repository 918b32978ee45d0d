// What the guild screens share about guilds and their members.

#pragma once

#include <optional>
#include <string>

#include "engine/checked.h"
#include "engine/values/date_time.h"
#include "net/api/enumerations.h"
#include "scene/navigation/transition.h"

namespace proto {
class GuildDetail;
class GuildPenalty;
}  // namespace proto

namespace guild {

struct GuildUtils {
  static constexpr size_t kNameMaxLength = 12, kJoinRequestTextMaxLength = 40;

  // A leader or a deputy.
  static bool IsGuildAdmin(net::GuildMemberType type, bool isMasterOnly);
  static uint64_t OwnGuildId();  // 0: none
  static net::GuildMemberType OwnRole();
  // For screens of the own guild: who has none is told so and led home.
  static bool IsInGuildOrLeaves();
  // The same by the server's latest reply about the guild, such as after an expulsion.
  static bool IsInGuildOrLeaves(const proto::GuildDetail& reply);
  // As the server told it last; empty before that.
  static engine::CheckedShared<const proto::GuildDetail> OwnGuild();

  // To the top screen of a guild, the player's own or another. 0 leads nowhere.
  static void JumpGuild(uint64_t guildId);

  // Who has left a guild can't join or found another for a while: until when, or none if the time is over.
  static std::optional<engine::DateTime> WaitsUntil(const proto::GuildPenalty& penalty);
};

// "5 minutes ago", and from one day on the date. Empty when it can't be read.
std::string GetDateString(const std::string& serverDate);

// Why a player can't write this for others to read: a term, or null. Names are short and have no spaces.
const char* FindFaultInName(const std::string& name);
const char* FindFaultInText(const std::string& text, size_t maxLength);

// For the scene "ranking": it begins with the guilds.
scene::SceneArgPtr GuildRankingArg();

}  // namespace guild
